/*
 * Checks the rules by which a world grid places, finds, replaces and removes objects, as well as
 * the path costs derived from it and the reuse of pooled items. Each test gets a room of six
 * columns and four rows, and builds its items with Furniture and Floor. The constructor subscribes
 * to the grid, so that _events shows additions and removals in their order. Column reads a value
 * for each row from y = 0 upwards, which lets a test compare a whole column at once.
 */
using actor;
using item;

namespace environment.tests;

public sealed class WorldGridTests : IDisposable
{
    private readonly TestStage _testStage = new();

    // Ids of the items that were added (+) and removed (-).
    private readonly List<string> _events = [];

    // Walls at the left, otherwise free.
    private readonly WorldGrid _room = new(0, GridArea.FromPlan(["#.....", "#.....", "#.....", "#....."], default, 1));

    public WorldGridTests()
    {
        _room.ObjectAdded += gridObject => _events.Add($"+{gridObject.DataId}");
        _room.ObjectRemoved += gridObject => _events.Add($"-{gridObject.DataId}");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Tall_object_hides_the_rows_behind_it_and_blocks_only_its_own()
    {
        // A size is width, depth and height. The cupboard of 2x1x2 at (1, 0) thus stands in
        // columns 1 and 2 of row 0 and hides 2 more rows, which makes three cells a column.
        PropertyItem cupboard = Furniture("2x1x2"), stool = Furniture("1x1x0");
        _room.Place(cupboard, new(1, 0));
        _room.Place(stool, new(2, 2));

        Assert.Equal([cupboard, cupboard, cupboard, null], Column(1, _room.GetObjectAt));
        Assert.Equal([cupboard, cupboard, cupboard, null], Column(2, _room.GetObjectAt)); // the cupboard hides the stool
        Assert.Equal([true, false, false, false], Column(1, at => _room.IsOccupiedBy(at, GridLayer.Property)));
        Assert.False(_room.IsOccupiedBy(new(1, 0), GridLayer.Wall, GridLayer.Plant));

        Assert.True(_room.Remove(cupboard, processRelease: true));
        Assert.Equal([null, null, stool, null], Column(2, _room.GetObjectAt));

        // In row 3 the cupboard covers y = 3 to 5, although the room ends at 3, so GetObjectAt has
        // to accept points outside the plan.
        _room.Place(cupboard, new(1, 3));
        Assert.Equal([cupboard, null], [_room.GetObjectAt(new(1, 5)), _room.GetObjectAt(new(1, 6))]); // rises above the last row
    }

    [Fact]
    public void New_floor_replaces_the_old_one_and_the_same_floor_changes_nothing()
    {
        FloorItem oldFloor = Floor(1), newFloor = Floor(2);
        _room.Place(oldFloor, new(3, 3));
        // This is another object with the same id. The grid compares ids, so it ignores the object
        // and raises no event.
        _room.Place(Floor(1), new(3, 3));
        _room.Place(newFloor, new(3, 3));

        Assert.Equal(["+1", "-1", "+2"], _events);
        Assert.Same(newFloor, _room[GridLayer.Floor, new(3, 3)]);
        // The replaced floor is already cut off from its world, but it is kept in this list
        // instead of vanishing at once.
        Assert.Equal([oldFloor], _room.pendingRemoved);
        Assert.Null(oldFloor.World);
    }

    [Fact]
    public void Table_cannot_be_removed_while_a_cup_stands_on_it()
    {
        PropertyItem table = Furniture("3x2x1", surface: "3x1x0"), cup = Furniture("1x1x0");
        _room.Place(table, new(1, 0));
        // The parent has to be set before placing, as it tells the grid that the cup stands on the
        // table. The table begins at (1, 0) and its surface two rows higher, so (2, 2) lies on it.
        cup.Parent = _room.GetContainerAt(new(2, 2));
        _room.Place(cup, new(2, 2));

        Assert.Same(table, cup.Parent);
        Assert.Same(cup, _room.GetObjectAt(new(2, 2)));
        // An object on a table can be found in its cell, but does not count as occupying it.
        Assert.False(_room.IsOccupiedBy(new(2, 2), GridLayer.Property, GridLayer.Container));
        Assert.False(_room.Remove(table, processRelease: true));

        Assert.True(_room.Remove(cup, processRelease: true));
        Assert.True(_room.Remove(table, processRelease: true));
        Assert.Empty(_room.Objects);
    }

    [Fact]
    public void Picked_up_object_keeps_its_direction()
    {
        PropertyItem bench = Furniture("3x1x0");
        bench.Facing = Facing.Right;
        _room.Place(bench, new(1, 1));

        // Without processRelease the bench leaves the grid silently, so no "-1" follows in
        // _events. The second call returns false because the bench is already gone.
        Assert.True(_room.Remove(bench, processRelease: false));
        Assert.False(_room.Remove(bench, processRelease: false));
        Assert.Equal(["+1"], _events);

        _room.Place(bench, new(4, 0));
        // Turned to the right, the bench of 3x1 is one cell wide and three deep, so it fills rows
        // 0 to 2 of column 4. Had it lost its direction, it would fill only row 0 here.
        Assert.Equal([bench, bench, bench, null], Column(4, _room.GetObjectAt));
    }

    [Fact]
    public void Locked_floor_is_not_replaced()
    {
        FloorItem floor = Floor(1);
        floor.IsLock = true;
        _room.Place(floor, new(0, 0));
        // An unlocked floor would give way to this one because the ids differ. The lock makes
        // Place leave the old one without an exception.
        _room.Place(Floor(2), new(0, 0));
        Assert.Same(floor, _room[GridLayer.Floor, new(0, 0)]);
    }

    [Fact]
    public void Chest_at_the_edge_of_a_room_can_be_tapped()
    {
        PropertyItem chest = Furniture("1x1x0", PropertyInteraction.Inventory);
        _room.Place(chest, new(0, 0));
        // The floor comes last on purpose: the chest is still found, so the layer decides and not
        // the order of placing.
        _room.Place(Floor(1), new(0, 0));
        Assert.Same(chest, _room.GetObjectAt(new(0, 0)));
    }

    [Fact]
    public void Chest_can_be_removed_only_while_it_is_empty()
    {
        // Only furniture with this interaction is given an inventory, which the grid looks into
        // before it lets the chest go.
        PropertyItem chest = Furniture("1x1x0", PropertyInteraction.Inventory);
        _room.Place(chest, new(0, 0));

        IItem soap = Furniture("1x1x0");
        chest.inventory!.Add(soap);
        Assert.False(_room.Remove(chest, processRelease: true));
        chest.inventory.Remove(soap);
        Assert.True(_room.Remove(chest, processRelease: true));
    }

    [Fact]
    public void Path_grid_avoids_furniture_and_crosses_carpets()
    {
        var paths = new PathGrid(new PathNode[1, 1], default, 1);
        _room.Place(Furniture("2x1x3"), new(2, 1));
        // The carpet also lies on (0, 3), a wall cell of the plan, and makes it walkable.
        _room.Place(Furniture("2x1x0", isCarpet: true), new(0, 3));

        // Diagonal neighbours count too: (1, 1) touches three walls in column 0 and the furniture
        // at (2, 1), so it costs 4 * 50 = 200. The height of 3 blocks nothing behind the
        // furniture. The rows below are listed from y = 3 down to 0.
        paths.ResetFromWorldGrid(_room);

        // A step costs 50 more for each blocked cell beside it; # is blocked.
        Assert.Equal(
        [
            "50 50 0 0 0 0",
            "# 150 100 100 50 0",
            "# 200 # # 50 0",
            "# 150 100 100 50 0",
        ], Enumerable.Range(0, 4).Select(row => string.Join(' ', Enumerable.Range(0, 6).Select(x => Cost(paths.Nodes[x, 3 - row])))));

        static string Cost(PathNode node) => node.IsWalkable ? $"{node.Penalty}" : "#";
    }

    [Fact]
    public void Reused_item_from_the_pool_is_reset()
    {
        var factory = new ItemFactory<FloorItem>();
        var floor = (FloorItem)factory.CreateItem(Floor(1).Data, ItemQuality.Bagus);
        floor.IsLock = true;
        factory.ReleaseItem(floor);
        // The second release must have no effect. If the floor were in the pool twice, the next
        // two calls of CreateItem would return the same object for two places.
        factory.ReleaseItem(floor);

        Assert.Same(floor, factory.CreateItem(Floor(2).Data, ItemQuality.Biasa));
        Assert.NotSame(floor, factory.CreateItem(Floor(2).Data, ItemQuality.Biasa));
        Assert.Equal(2, floor.DataId);
        Assert.False(floor.IsLock);
    }

    private static T[] Column<T>(int x, Func<GridPoint, T> getValue) => [.. Enumerable.Range(0, 4).Select(y => getValue(new(x, y)))];

    /// <summary>
    /// A surface turns the furniture into a container whose cells begin two rows above its own
    /// first cell, which suits a table two cells deep. Without one, the container size is only a
    /// filler. The id is 1 for all furniture, so events cannot tell two pieces apart.
    /// </summary>
    private PropertyItem Furniture(
        string size, PropertyInteraction use = PropertyInteraction.None, string? surface = null, bool isCarpet = false) =>
        Make<PropertyItem>(new PropertyData
        {
            name = "",
            id = 1,
            itemName = default,
            itemDescription = default,
            icon = Placeholder,
            top = Placeholder,
            gridSize = GridSize.Parse(size),
            propertyInteraction = use,
            isCarpet = isCarpet,
            isContainer = surface is not null,
            containerSize = GridSize.Parse(surface ?? "1x1x0"),
            offsetContainer = new(0, 2),
        });

    private FloorItem Floor(int id) => Make<FloorItem>(new FloorData
    {
        name = "",
        id = id,
        itemName = default,
        itemDescription = default,
        icon = Placeholder,
        sprite = Placeholder,
    });

    private Picture Placeholder => _testStage.Stage.Pictures.Get("ui/missing");

    private static T Make<T>(GridObjectData data) where T : GridObjectItem, new() =>
        (T)new ItemFactory<T>().CreateItem(data, ItemQuality.Biasa);
}
