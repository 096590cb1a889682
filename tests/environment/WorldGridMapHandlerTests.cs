/*
 * Plays in a running game to check that placed objects can be used, walked over or bumped into.
 * The driver walks, taps and waits like a player, while the tests put objects straight into _home,
 * the grid of the home scene. Results are read from the global player, the game date, the bell or
 * a path grid. Since that state is global, the game has to be running before anything else is set
 * up.
 */
using System.Numerics;
using actor;
using core;
using gameEvent;
using item;
using time;

namespace environment.tests;

/// <summary>Using placed objects and walking around them. A bell counts how often it is used.</summary>
public sealed class WorldGridMapHandlerTests : IDisposable
{
    private const int Bed = 140;
    private const int Chest = 148;
    private const int Carpet = 153;

    /// <summary>
    /// Field initializers run from top to bottom, and this one has to stay first: the grid and the
    /// picture of the bell below are taken from the game that it begins.
    /// </summary>
    private readonly GameDriver _driver = new GameDriver().BeginGame();
    private readonly WorldGrid _home = SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.MotherHouseScene)!;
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
        GridPoint bellCell = new(column, 3);
        _home.Place(_bell, bellCell);
        // From column 18, a bell in column 20 is within reach, while one in column 25 is not.
        _driver.WalkTo(CenterOf(new(18, 3)));
        Vector2 start = GLOBAL.Player.Position;

        _driver.TapWorld(CenterOf(bellCell));
        // No time has passed since the tap, so a use counted here cannot come from walking. The
        // later count of 1 also shows that a near bell is not used a second time.
        Assert.Equal(isNear ? 1 : 0, _bell.TimesUsed);
        _driver.WaitUntilStanding();
        Assert.Equal(1, _bell.TimesUsed);
        Assert.Equal(isNear, Vector2.Distance(GLOBAL.Player.Position, start) < 0.1f);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(5)]     // the sign above the bed
    public void Bed_placed_by_the_player_can_be_used_for_sleeping(float tapHeight)
    {
        Place(Bed, new(17, 3));
        SystemLocator.EnvironmentSystem.MapHandler!.SoftLoad();
        Vector2 bedFoot = _home.area[new(19, 3)].position; // the middle of the front edge
        _driver.WalkTo(bedFoot - new Vector2(3, 0)).TapWorld(bedFoot + new Vector2(0, tapHeight)).WaitUntilStanding();

        // Sleep, save, or both.
        Assert.All(["Tidur", "Simpan", "Simpan & Tidur"], choice => Assert.True(_driver.CanUse(choice)));
        // The date has to be read before sleeping, because afterwards Date.Tomorrow would be one
        // day further on.
        Date tomorrow = Date.Tomorrow;
        _driver.ConfirmSleep();
        Assert.Equal(tomorrow, Date.Now);
    }

    [Fact]
    public void Tap_on_a_carpet_moves_the_player_character_there()
    {
        Place(Carpet, new(17, 3));
        Vector2 rightEnd = CenterOf(new(20, 4));
        // The walk starts on the carpet and the tap hits it two columns further right, so an
        // object that caught the tap would keep the player character away from that spot.
        _driver.WalkTo(CenterOf(new(18, 4))).TapWorld(rightEnd).WaitUntilStanding();

        Assert.InRange(Vector2.Distance(GLOBAL.Player.Position, rightEnd), 0, 0.1f);
    }

    [Fact]
    public void Each_cell_that_the_player_character_enters_is_reported_once()
    {
        List<GridPoint> cells = [];
        _driver.WalkTo(CenterOf(new(22, 3)));
        // The handler is registered only after the first walk, so the cells on the way to column
        // 22 are not counted. The starting cell is not reported either, as nobody enters it.
        EVENT.Register<PlayerCellChangedEvent>(change => cells.Add(new(change.x, change.y)));
        _driver.WalkTo(CenterOf(new(20, 3)));
        Assert.Equal([new(21, 3), new(20, 3)], cells);
    }

    [Fact]
    public void Standing_still_allocates_almost_no_memory()
    {
        SystemLocator.GameClock.Stop();
        // This wait lets the game settle, so that work left over from starting up is not measured.
        _driver.Wait(seconds: 2);
        long before = GC.GetAllocatedBytesForCurrentThread();
        _driver.Wait(seconds: 10);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // one object a frame would be 14,400
    }

    [Fact]
    public void Placed_object_blocks_paths_and_bodies()
    {
        // The path grid starts with a single node, so Nodes[22, 3] exists below only because the
        // added handler has filled the grid from _home.
        var paths = new PathGrid(new PathNode[1, 1], default, 1);
        SceneObject grid = _driver.Stage.ActiveScene.Add("grid");
        var handler = grid.Add(new WorldGridMapHandler(grid.Add(new GridObjectMapHandler(_home)), paths));
        GridPoint chestCell = new(22, 3);
        Assert.True(paths.Nodes[chestCell.x, chestCell.y].IsWalkable);

        Place(Chest, chestCell);
        handler.SoftLoad();
        Assert.False(paths.Nodes[chestCell.x, chestCell.y].IsWalkable);

        SceneObject goose = _driver.Stage.ActiveScene.Add("goose");
        goose.Position = new Vector3(CenterOf(new(20, 3)), 0);
        goose.Add(new Body(new Shape.Circle(0.25f)) { Velocity = new(2, 0) }); // runs towards the chest
        // Without the chest, two seconds at speed 2 would carry the goose four units. It has to
        // stop in column 21, right before the chest in column 22.
        _driver.Wait(seconds: 2);
        Assert.Equal(new GridPoint(21, 3), _home.area.WorldToCell(goose.Position2D));
    }

    private void Place(int id, GridPoint cell) => _home.Place((GridObjectItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!, cell);
    private Vector2 CenterOf(GridPoint cell) => _home.CenterOf(cell);

    private sealed class BellData : GridObjectData;

    private sealed class Bell : GridObjectItem, IInteractable
    {
        public override GridLayer Layer => GridLayer.Property;
        public int TimesUsed { get; private set; }

        public void Interact() => TimesUsed++;
    }
}
