using core;
using item;
using rules.tests;

namespace environment.tests;

/// <summary>
/// Placing furniture, walls, floors and doors in the player's house. At first it has a bed and a wardrobe on the left, a stove on
/// the right, and a chair in the middle.
/// </summary>
public sealed class PlacementRuleTests : IClassFixture<GameFixture>
{
    private const int Pot = 123, Clock = 128, Table = 158, Carpet = 153, Chair = 151, Planks = 162, Jati = 160, Tegel = 161, Door = 164;

    private readonly WorldGrid _house;

    public PlacementRuleTests(GameFixture _)
    {
        GameFixture.ResetSystems();
        _house = SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.PlayerHouseScene)!;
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
    [InlineData(Planks, 10, 5, true)]
    [InlineData(Planks, 11, 15, true)]   // over an existing wall
    [InlineData(Planks, 5, 20, true)]    // pointer on the front of the back wall
    [InlineData(Planks, 0, 5, false)]    // only the top of this wall is visible
    [InlineData(Planks, 18, 8, false)]
    [InlineData(Jati, 30, 5, true)]
    [InlineData(Jati, 10, 5, false)]     // the same floor lies there
    [InlineData(Tegel, 18, 8, true)]     // under the chair
    [InlineData(Tegel, 0, 5, false)]
    [InlineData(Tegel, -9, 90, false)]   // outside the house
    public void Placement_is_allowed_only_on_suitable_cells(int id, int x, int y, bool isAllowed) =>
        Assert.Equal(isAllowed, Evaluate(Make(id), new GridPoint(x, y)).valid);

    [Fact]
    public void Only_a_carpet_can_be_placed_under_the_player_character()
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
        for (int column = 4; column < 12; column++) _house.Place(Make(Planks), new(column, 5));
        for (int row = 6; row < 13; row++) _house.Place(Make(Planks), new(12, row));

        HouseItem door = Make(Door);
        Assert.Equal(fits, Fits());
        _house.Place(door, new(7, 5));
        Assert.Equal(fits, Fits()); // a moved door doesn't block itself

        bool Fits() => PlacementRule.GetRule(door.Data).Evaluate(_house, door, new(x, y), facing).valid;
    }

    [Fact]
    public void Existing_floor_tile_can_be_turned_and_keeps_its_direction_in_a_save()
    {
        HouseItem tile = Make(Jati);
        Assert.False(Evaluate(tile, new(10, 5)).valid);
        Assert.True(PlacementRule.GetRule(tile.Data).Evaluate(_house, tile, new(10, 5), Facing.Right).valid);

        tile.Facing = Facing.Right;
        _house.Place(tile, new(10, 5));
        WorldGrid restored = WorldGridJsonCodec.Read(WorldGridJsonCodec.Write(_house))!;
        Assert.Equal(Facing.Top, restored[GridLayer.Floor, new(9, 5)]!.Facing);
        Assert.Equal(Facing.Right, restored[GridLayer.Floor, new(10, 5)]!.Facing);
    }

    [Fact]
    public void Small_objects_stand_side_by_side_on_a_table_and_never_half_on_it()
    {
        HouseItem table = Make(Table), pot = Make(Pot);
        _house.Place(table, new(6, 4)); // top: columns 6 to 9, rows 5 and 6
        PlacementResult firstResult = Evaluate(pot, new(7, 5));
        Assert.Same(table, firstResult.container);
        (pot.Facing, pot.Parent) = (firstResult.facing, firstResult.container);
        _house.Place(pot, firstResult.cell);

        Assert.Equal([false, true, true, false],
            from x in (int[])[7, 8, 9, 10] select Evaluate(Make(Pot), new GridPoint(x, 5)).container == table);
        Assert.Same(table, Evaluate(Make(Pot), new(7, 6)).container); // on the table, not behind it
        Assert.False(Evaluate(Make(Clock), new(10, 5)).valid); // needs two cells
        (HouseItem secondPot, PlacementResult secondResult) = (Make(Pot), Evaluate(Make(Pot), new(8, 6)));
        (secondPot.Facing, secondPot.Parent) = (secondResult.facing, secondResult.container);
        _house.Place(secondPot, secondResult.cell);
        Assert.False(Evaluate(Make(Pot), new(8, 6)).valid); // occupied, and not placed behind it
        Assert.Equal(new PlacementResult(true, new(7, 6), Facing.Top), Evaluate(Make(Chair), new(8, 7))); // a chair is visible behind it
        Assert.True(Evaluate(pot, new(7, 5)).valid); // a moved pot doesn't block itself
        Assert.False(_house.IsRemovable(table));
    }

    private PlacementResult Evaluate(HouseItem houseItem, GridPoint pointer) =>
        PlacementRule.GetRule(houseItem.Data).Evaluate(_house, houseItem, pointer, Facing.Top);

    private static HouseItem Make(int id) => (HouseItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;
}
