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

    private static DailyRewardSystem Presents => SystemLocator.Get<DailyRewardSystem>()!;

    [Theory]
    [InlineData("false", 0, "40 coins")]
    [InlineData("false", 1, "2 Apel")]
    [InlineData("false", 6, "2 tickets")]
    [InlineData("false", 7, "80 coins")] // the other list begins
    [InlineData("true", 2, "2 Kopi Susu")]
    [InlineData("true", 7, "40 coins")]
    public void The_next_present_comes_on_the_next_day_that_she_asks(string special, int taken, string gets)
    {
        Presents.Load($$"""{"special":{{special}},"taken":{{taken}},"lastDate":"2026-02-14"}""");
        Dictionary<string, int> before = Hers();

        Assert.True(Ask(Presents.Open()).success);
        Assert.True(Ask(Presents.Take()).success);

        Assert.Equal([gets],
            from thing in Hers()
            let more = thing.Value - before.GetValueOrDefault(thing.Key)
            where more > 0
            select $"{more} {thing.Key}");
        Assert.NotEqual("", Presents.Note);
        Assert.False(Ask(Presents.Take()).success);
        Assert.True(Ask(Presents.Open()).success);
        Assert.False(Presents.CanTake);
    }

    [Fact]
    public void An_answer_that_comes_in_another_game_gives_nothing()
    {
        Assert.True(Ask(Presents.Open()).success);
        Dictionary<string, int> before = Hers();

        Task<Result> taking = Presents.Take();
        Presents.NewGame();

        Assert.False(Ask(taking).success);
        Assert.Equal(before, Hers());
    }

    private Result Ask(Task<Result> answer)
    {
        _play.WaitUntil(() => answer.IsCompleted);
        return answer.ToWait().Result;
    }

    private static Dictionary<string, int> Hers() =>
        SystemLocator.InventorySystem.BagSlots.Where(static slot => slot.Count > 0)
            .GroupBy(static slot => slot.Items[0].Data.name, static slot => slot.Count)
            .Select(static things => KeyValuePair.Create(things.Key, things.Sum()))
            .Append(KeyValuePair.Create("coins", GLOBAL.Player.GetCurrency(Currency.Money)))
            .Append(KeyValuePair.Create("tickets", GLOBAL.Player.GetCurrency(Currency.Ticket)))
            .ToDictionary();
}
