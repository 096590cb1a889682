/*
 * Draws many random catches from a water and checks which items and qualities occur among them.
 * The constructor loads the content without starting the program, and Dispose checks for errors.
 * Draw makes the catches, and CatchInEstuary reduces them to the set of different items for one
 * rod. Since a missing item counts as impossible, the results depend on enough draws being made.
 */
using flows;
using item;

namespace minigame.tests;

/// <summary>What the player can catch, by the water, the fishing rod and the fishing level.</summary>
public sealed class CatchTests : IDisposable
{
    // Waters for the first days, and for a player with a better rod.
    private const string Pond = "Kolam", Estuary = "Muara";

    // Enough for every kind of catch to occur.
    private const int Draws = 400;

    private readonly TestStage _testStage = new();

    public CatchTests()
    {
        Task reading = _testStage.Stage.Content.AddKinds().Load();
        // A constructor can't await, so the stage is stepped until the content has been read.
        _testStage.StepUntil(() => reading.IsCompleted);
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// The larger fish that one rod can't catch becomes possible with the next. Each possible name
    /// must occur at least once in the draws, and no impossible one may.
    /// </summary>
    [Theory]
    [InlineData("Joran Bambu", "Rebon, Sandal Sebelah", "Bandeng, Ban Bekas")]
    [InlineData("Joran Kayu", "Bandeng, Ban Bekas", "Kakap")]
    [InlineData("Joran Fiber", "Kakap, Ban Bekas", "Lobster")]
    [InlineData("Joran Pusaka", "Lobster, Ban Bekas", "Wader")] // lives in another water
    public void Better_rod_catches_larger_fish(string rod, string possible, string impossible)
    {
        HashSet<ItemData> caughtItems = CatchInEstuary((ToolData)_testStage.Stage.Content.Get<ItemData>(rod));
        Assert.All(possible.Split(", "), name => Assert.Contains(caughtItems, itemData => itemData.name == name));
        Assert.All(impossible.Split(", "), name => Assert.DoesNotContain(caughtItems, itemData => itemData.name == name));
    }

    [Theory]
    [InlineData("Joran Bambu")]
    [InlineData("Joran Kayu")]
    [InlineData("Joran Fiber")]
    [InlineData("Joran Pusaka")]
    public void CanCatch_predicts_what_a_rod_can_catch(string rod)
    {
        var tool = (ToolData)_testStage.Stage.Content.Get<ItemData>(rod);
        FishListContainer estuary = _testStage.Stage.Content.Get<FishListContainer>(Estuary);
        IEnumerable<ItemData> predictedItems = _testStage.Stage.Content.All<ItemData>().Where(itemData => estuary.CanCatch(itemData, tool));
        // Comparing sets checks both directions: an item predicted but not drawn fails just like
        // one drawn but not predicted.
        Assert.Equal(predictedItems.ToHashSet(), CatchInEstuary(tool));
    }

    [Theory]
    [InlineData(0, ItemQuality.Biasa)]
    [InlineData(1, ItemQuality.Bagus)]
    [InlineData(3, ItemQuality.Superior)]
    [InlineData(5, ItemQuality.Premium)]
    public void Higher_fishing_level_improves_the_quality_of_fish_but_not_of_junk(int level, ItemQuality best)
    {
        Catch[] catches = Draw(_testStage.Stage.Content.Get<FishListContainer>(Pond), rodQuality: 0, level);

        // The maximum follows the numeric order of the qualities. It matches only if the best
        // quality occurs and no better one does.
        Assert.Equal(best, catches.Max(static drawn => drawn.Quality));
        // Junk keeps the usual quality at each level, including level 5.
        Assert.All(catches.Where(static drawn => !drawn.IsFish), static drawn => Assert.Equal(ItemQuality.Biasa, drawn.Quality));
    }

    private HashSet<ItemData> CatchInEstuary(ToolData rod)
    {
        FishListContainer estuary = _testStage.Stage.Content.Get<FishListContainer>(Estuary);
        // The quality of the rod, as a number, is what limits the catch; the level stays 0 so that
        // only the rod varies.
        return [.. Draw(estuary, (int)rod.quality, level: 0).Select(static drawn => drawn.Item)];
    }

    /// <summary>
    /// Junk is allowed, since some tests expect it. All draws continue the same random sequence of
    /// the stage.
    /// </summary>
    private Catch[] Draw(FishListContainer water, int rodQuality, int level) =>
        [.. Enumerable.Range(0, Draws).Select(_ => Catch.PickRandom(water, rodQuality, level, mustBeFish: false, _testStage.Stage.Random))];
}
