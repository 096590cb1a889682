using actor;
using core;
using economy;
using item;
using journeys;
using tovarine.util;

namespace phone.tests;

public sealed class DailyRewardSystemTests : IDisposable
{
    private readonly Play _play = new Play().BeginGame();

    public void Dispose() => _play.Dispose();

    private static DailyRewardSystem Rewards => SystemLocator.Get<DailyRewardSystem>()!;

    [Theory]
    [InlineData("false", 0, "40 coins")]
    [InlineData("false", 1, "2 Apel")]
    [InlineData("false", 6, "2 tickets")]
    [InlineData("false", 7, "80 coins")] // the other list begins
    [InlineData("true", 2, "2 Kopi Susu")]
    [InlineData("true", 7, "40 coins")]
    public void Each_day_gives_the_next_daily_reward_once(string special, int taken, string gets)
    {
        Rewards.Load($$"""{"special":{{special}},"taken":{{taken}},"lastDate":"2026-02-14"}""");
        Dictionary<string, int> before = CountOwned();

        Assert.True(ResultOf(Rewards.Open()).success);
        Assert.True(ResultOf(Rewards.Take()).success);

        Assert.Equal([gets],
            from thing in CountOwned()
            let more = thing.Value - before.GetValueOrDefault(thing.Key)
            where more > 0
            select $"{more} {thing.Key}");
        Assert.NotEqual("", Rewards.Note);
        Assert.False(ResultOf(Rewards.Take()).success);
        Assert.True(ResultOf(Rewards.Open()).success);
        Assert.False(Rewards.CanTake);
    }

    [Fact]
    public void Daily_reward_that_arrives_after_a_new_game_has_begun_is_not_given()
    {
        Assert.True(ResultOf(Rewards.Open()).success);
        Dictionary<string, int> before = CountOwned();

        Task<Result> taking = Rewards.Take();
        Rewards.NewGame();

        Assert.False(ResultOf(taking).success);
        Assert.Equal(before, CountOwned());
    }

    private Result ResultOf(Task<Result> answer)
    {
        _play.WaitUntil(() => answer.IsCompleted);
        return answer.ToWait().Result;
    }

    private static Dictionary<string, int> CountOwned() =>
        SystemLocator.InventorySystem.BagSlots.Where(static slot => slot.Count > 0)
            .GroupBy(static slot => slot.Items[0].Data.name, static slot => slot.Count)
            .Select(static things => KeyValuePair.Create(things.Key, things.Sum()))
            .Append(KeyValuePair.Create("coins", GLOBAL.Player.GetCurrency(Currency.Money)))
            .Append(KeyValuePair.Create("tickets", GLOBAL.Player.GetCurrency(Currency.Ticket)))
            .ToDictionary();
}
