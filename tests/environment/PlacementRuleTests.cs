using core;
using item;

namespace environment.tests;

/// <summary>
/// Placing furniture, walls, floors and doors in the player's house. At first it has a bed and a wardrobe on the left, a stove on
/// the right, and a chair in the middle.
/// </summary>
public sealed class PlacementRuleTests : IClassFixture<GameFixture>
{
    private const int Pot = 123, Clock = 128, Table = 158, Carpet = 153, Chair = 151, PlankWall = 162, Door = 164;

    // Floors. The house is laid with the first one.
    private const int TeakFloor = 160, TiledFloor = 161;

    private readonly WorldGrid _house;

    public PlacementRuleTests(GameFixture _)
    {
        GameFixture.ResetSystems();
        _house = SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!;
    }

    [Theory]
    [InlineData(Chair, 10, 5, true)]
    [InlineData(Chair, 18, 8, false)]    // another chair stands there
    [InlineData(Chair, 0, 5, true)]      // moved beside the wall
    [InlineData(Pot, 40, 5, true)]
    [InlineData(Chair, 18, 2, false)]    // in front of the entrance
    [InlineData(Chair, 25, 15, false)]   // half in a wall
    [InlineData(Carpet, 18, 8, true)]    // under the chair
    [InlineData(Carpet, 18, 2, true)]    // carpets don't block the entrance
    [InlineData(PlankWall, 10, 5, true)]
    [InlineData(PlankWall, 11, 15, true)]   // over an existing wall
    [InlineData(PlankWall, 5, 20, true)]    // pointer on the front of the back wall
    [InlineData(PlankWall, 0, 5, false)]    // only the top of this wall is visible
    [InlineData(PlankWall, 18, 8, false)]
    [InlineData(TeakFloor, 30, 5, true)]
    [InlineData(TeakFloor, 10, 5, false)]     // the same floor lies there
    [InlineData(TiledFloor, 18, 8, true)]     // under the chair
    [InlineData(TiledFloor, 0, 5, false)]
    [InlineData(TiledFloor, -9, 90, false)]   // outside the house
    public void Placement_is_allowed_only_on_suitable_cells(int id, int x, int y, bool isAllowed) =>
        Assert.Equal(isAllowed, Evaluate(Make(id), new GridPoint(x, y)).valid);

    [Fact]
    public void Carpet_but_no_chair_can_be_placed_under_the_player_character()
    {
        _house.playerCell = new(10, 5);

        Assert.False(Evaluate(Make(Chair), new(10, 5)).valid);
        Assert.True(Evaluate(Make(Carpet), new(10, 5)).valid);
    }

    [Theory]
    [InlineData(7, 5, Facing.Top, true)]
    [InlineData(7, 12, Facing.Top, true)]    // pointer on the front of the wall
    [InlineData(7, 5, Facing.Right, false)]  // across the wall
    [InlineData(4, 5, Facing.Top, false)]    // the wall ends there
    [InlineData(7, 3, Facing.Top, false)]
    [InlineData(20, 0, Facing.Top, false)]   // outer wall of the house
    [InlineData(12, 9, Facing.Right, true)]
    public void Door_fits_only_into_the_middle_of_an_inner_wall(int x, int y, Facing facing, bool fits)
    {
        for (int column = 4; column < 12; column++) _house.Place(Make(PlankWall), new(column, 5));
        for (int row = 6; row < 13; row++) _house.Place(Make(PlankWall), new(12, row));

        HouseItem door = Make(Door);
        Assert.Equal(fits, Fits());
        _house.Place(door, new(7, 5));
        Assert.Equal(fits, Fits()); // a moved door doesn't block itself

        bool Fits() => PlacementRule.GetRule(door.Data).Evaluate(_house, door, new(x, y), facing).valid;
    }

    [Fact]
    public void Floor_of_the_same_kind_can_be_laid_again_only_in_another_direction()
    {
        HouseItem tile = Make(TeakFloor);
        Assert.False(Evaluate(tile, new(10, 5)).valid);
        Assert.True(PlacementRule.GetRule(tile.Data).Evaluate(_house, tile, new(10, 5), Facing.Right).valid);
    }

    [Fact]
    public void Floor_keeps_its_direction_in_a_save()
    {
        HouseItem tile = Make(TeakFloor);
        tile.Facing = Facing.Right;
        _house.Place(tile, new(10, 5));
        WorldGrid restored = WorldGridJsonCodec.Read(WorldGridJsonCodec.Write(_house))!;
        Assert.Equal(Facing.Top, restored[GridLayer.Floor, new(9, 5)]!.Facing);
        Assert.Equal(Facing.Right, restored[GridLayer.Floor, new(10, 5)]!.Facing);
    }

    [Fact]
    public void Small_objects_stand_side_by_side_on_a_table()
    {
        HouseItem table = PlaceTable();
        HouseItem pot = PlaceOnTable(new(7, 5));

        Assert.Equal([8, 9], from x in (int[])[7, 8, 9, 10] where Evaluate(Make(Pot), new(x, 5)).container == table select x);
        Assert.True(Evaluate(pot, new(7, 5)).valid); // a moved pot doesn't block itself
        Assert.False(_house.IsRemovable(table));
    }

    [Fact]
    public void Object_never_stands_half_on_a_table()
    {
        PlaceTable();

        Assert.False(Evaluate(Make(Clock), new(10, 5)).valid); // two cells wide
    }

    [Fact]
    public void Small_object_is_placed_on_a_table_or_not_at_all_but_never_behind_it()
    {
        HouseItem table = PlaceTable();
        GridPoint upperRow = new(8, 6);
        Assert.Same(table, Evaluate(Make(Pot), upperRow).container);

        PlaceOnTable(upperRow);
        Assert.False(Evaluate(Make(Pot), upperRow).valid);
        Assert.Equal(new PlacementResult(true, new(7, 6), Facing.Top), Evaluate(Make(Chair), new(8, 7))); // a chair is visible behind it
    }

    /// <summary>Places a table, whose top covers columns 6 to 9 and rows 5 and 6.</summary>
    private HouseItem PlaceTable()
    {
        HouseItem table = Make(Table);
        _house.Place(table, new(6, 4));
        return table;
    }

    private HouseItem PlaceOnTable(GridPoint pointer)
    {
        HouseItem pot = Make(Pot);
        PlacementResult result = Evaluate(pot, pointer);
        Assert.NotNull(result.container);
        pot.Facing = result.facing;
        pot.Parent = result.container;
        _house.Place(pot, result.cell);
        return pot;
    }

    private PlacementResult Evaluate(HouseItem houseItem, GridPoint pointer) =>
        PlacementRule.GetRule(houseItem.Data).Evaluate(_house, houseItem, pointer, Facing.Top);

    private static HouseItem Make(int id) => (HouseItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;
}
