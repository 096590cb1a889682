using System.Numerics;
using actor;
using core;
using gameEvent;
using item;
using journeys;
using time;

namespace environment.tests;

/// <summary>Using placed objects and walking around them. A bell counts how often it is used.</summary>
public sealed class WorldGridMapHandlerTests : IDisposable
{
    private const int Bed = 140;
    private const int Chest = 148;
    private const int Carpet = 153;

    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly WorldGrid _home = SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.MotherHouseScene)!;
    private readonly Bell _bell = (Bell)new ItemFactory<Bell>().CreateItem(new BellData
    {
        name = "bell",
        id = -1,
        itemName = default,
        itemDescription = default,
        icon = Stage.Current.Pictures.Get("ui/missing"),
    }, ItemQuality.Biasa);

    public void Dispose() => _driver.Dispose();

    [Theory]
    [InlineData(20, true)]
    [InlineData(25, false)]
    public void Near_object_is_used_at_once_and_far_one_after_walking_there(int column, bool isNear)
    {
        _home.Place(_bell, new(column, 3));
        _driver.WalkTo(CenterOf(18, 3));
        Vector2 start = GLOBAL.Player.Position;

        _driver.TapWorld(CenterOf(column, 3));
        Assert.Equal(isNear ? 1 : 0, _bell.TimesUsed);
        _driver.WaitUntilStanding();
        Assert.Equal(1, _bell.TimesUsed);
        Assert.Equal(isNear, Vector2.Distance(GLOBAL.Player.Position, start) < 0.1f);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(5)]     // the sign above the bed
    public void Bed_placed_by_the_player_can_be_used_for_sleeping(float height)
    {
        _home.Place((GridObjectItem)ItemDatabase.CreateItem(Bed, ItemQuality.Biasa)!, new(17, 3));
        SystemLocator.EnvironmentSystem.MapHandler!.SoftLoad();
        Vector2 bedPosition = new Vector2(19, 3) * 0.64f;
        _driver.WalkTo(bedPosition - new Vector2(3, 0)).TapWorld(bedPosition + new Vector2(0, height)).WaitUntilStanding();

        Assert.All(["Tidur", "Simpan", "Simpan & Tidur"], choice => Assert.True(_driver.CanUse(choice)));
        Date tomorrow = Date.Tomorrow;
        _driver.ConfirmSleep();
        Assert.Equal(tomorrow, Date.Now);
    }

    [Fact]
    public void Tap_on_a_carpet_moves_the_player_character_there()
    {
        _home.Place((GridObjectItem)ItemDatabase.CreateItem(Carpet, ItemQuality.Biasa)!, new(17, 3));
        _driver.WalkTo(CenterOf(18, 4)).TapWorld(CenterOf(20, 4)).WaitUntilStanding();

        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, CenterOf(20, 4)), 0, 0.1f);
    }

    [Fact]
    public void Cell_change_is_reported_once_and_standing_still_allocates_almost_no_memory()
    {
        List<GridPoint> cells = [];
        _driver.WalkTo(CenterOf(22, 3));
        EVENT.Register<PlayerCellChangedEvent>(change => cells.Add(new(change.x, change.y)));
        _driver.WalkTo(CenterOf(20, 3));
        Assert.Equal([new(21, 3), new(20, 3)], cells);

        SystemLocator.GameClock.Stop();
        _driver.Wait(seconds: 2);
        long before = GC.GetAllocatedBytesForCurrentThread();
        _driver.Wait(seconds: 10);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,400
    }

    [Fact]
    public void Placed_object_blocks_paths_and_bodies()
    {
        var paths = new PathGrid(new PathNode[1, 1], default, 1);
        SceneObject grid = _driver.Stage.ActiveScene.Add("grid");
        var handler = grid.Add(new WorldGridMapHandler(grid.Add(new GridObjectMapHandler(_home)), paths));
        Assert.True(paths.Nodes[22, 3].IsWalkable);

        _home.Place((GridObjectItem)ItemDatabase.CreateItem(Chest, ItemQuality.Biasa)!, new(22, 3));
        handler.SoftLoad();
        SceneObject goose = _driver.Stage.ActiveScene.Add("goose");
        goose.Position = new Vector3(CenterOf(20, 3), 0);
        goose.Add(new Body(new Shape.Circle(0.25f)) { Velocity = new(2, 0) });
        _driver.Wait(seconds: 2);

        Assert.False(paths.Nodes[22, 3].IsWalkable);
        Assert.InRange(goose.Position.X, 21 * 0.64f, 22 * 0.64f);
    }

    private static Vector2 CenterOf(int column, int row) => new Vector2(column + 0.5f, row + 0.5f) * 0.64f;

    private sealed class BellData : GridObjectData;

    private sealed class Bell : GridObjectItem, IInteractable
    {
        public override GridLayer Layer => GridLayer.Property;
        public int TimesUsed { get; private set; }

        public void Interact() => TimesUsed++;
    }
}
