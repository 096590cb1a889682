using actor;
using core;
using economy;
using item;
using journeys;
using tovarine.util;

namespace phone.tests;

public sealed class DailyRewardSystemTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    private static DailyRewardSystem Rewards => SystemLocator.Get<DailyRewardSystem>()!;

    [Theory]
    [InlineData("false", 0, "40 coins")]
    [InlineData("false", 1, "2 Apel")]
    [InlineData("false", 6, "2 tickets")]
    [InlineData("false", 7, "80 coins")] // the other list begins
    [InlineData("true", 2, "2 Kopi Susu")]
    [InlineData("true", 7, "40 coins")]
    public void Each_day_gives_the_next_daily_reward_once(string special, int taken, string expected)
    {
        Rewards.Load($$"""{"special":{{special}},"taken":{{taken}},"lastDate":"2026-02-14"}""");
        Dictionary<string, int> before = CountOwned();

        Assert.True(ResultOf(Rewards.RequestRewards()).success);
        Assert.True(ResultOf(Rewards.Take()).success);

        Assert.Equal([expected],
            from owned in CountOwned()
            let gained = owned.Value - before.GetValueOrDefault(owned.Key)
            where gained > 0
            select $"{gained} {owned.Key}");
        Assert.NotEqual("", Rewards.Note);
        Assert.False(ResultOf(Rewards.Take()).success);
        Assert.True(ResultOf(Rewards.RequestRewards()).success);
        Assert.False(Rewards.CanTake);
    }

    [Fact]
    public void Daily_reward_that_arrives_after_a_new_game_has_begun_is_not_given()
    {
        Assert.True(ResultOf(Rewards.RequestRewards()).success);
        Dictionary<string, int> before = CountOwned();

        Task<Result> takeRequest = Rewards.Take();
        Rewards.NewGame();

        Assert.False(ResultOf(takeRequest).success);
        Assert.Equal(before, CountOwned());
    }

    private Result ResultOf(Task<Result> request)
    {
        _driver.WaitUntil(() => request.IsCompleted);
        return request.ToWait().Result;
    }

    private static Dictionary<string, int> CountOwned() =>
        SystemLocator.InventorySystem.BagSlots.Where(static slot => slot.Count > 0)
            .GroupBy(static slot => slot.Items[0].Data.name, static slot => slot.Count)
            .Select(static counts => KeyValuePair.Create(counts.Key, counts.Sum()))
            .Append(KeyValuePair.Create("coins", GLOBAL.Player.GetCurrency(Currency.Money)))
            .Append(KeyValuePair.Create("tickets", GLOBAL.Player.GetCurrency(Currency.Ticket)))
            .ToDictionary();
}
