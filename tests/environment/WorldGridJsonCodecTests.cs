/*
 * Checks how saved grids are turned from JSON into a WorldGrid and back, and what becomes of old,
 * wrong or damaged saves. Most tests read a short text and then look up objects by layer and cell.
 * The constructor listens to the log of the shared game, so that _warnings holds what was written
 * during the current test. Damage to single objects costs only those objects, whereas a text with
 * a broken structure gives null.
 */
using item;

namespace environment.tests;

public sealed class WorldGridJsonCodecTests : IClassFixture<GameFixture>, IDisposable
{
    // Three rows of six cells: two walls at the left, a plant, and a chest on a table, which covers all cells but the left column.
    // The blank before "n" only keeps the quotation marks apart.
    private const string Room = """{"userID":989898,"cell":0.5,"px":-1.0,"py":-2.25,"sizeX":6,"sizeY":3,"objects":["""
        + """{"wall":{"id":162},"floor":{"id":160}},{"prop":{"id":150,"f":0}},{},{},{},{},"""
        + """{"wall":{"id":163}},{},{},{},{},{},"""
        + """{"plant":{"id":42,"totalDay":2,"isWatering":true,"percentHarvest":0.4,"health":3}},{},"""
        + """{"stack":{"id":148,"f":1,"inv":[{"data":[{"i":42,"q":0},{"i":42,"q":0}]},{"data":[]}]}},{},{},{}],"""
        + """ "n":"1^-1.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.1^0.-1^0.0^0"}""";

    private readonly GameFixture _game;
    private readonly List<string> _warnings = [];

    public WorldGridJsonCodecTests(GameFixture game)
    {
        _game = game;
        // The fixture outlives the single test, so Dispose has to remove this handler. Otherwise
        // the log would go on filling the lists of finished tests.
        game.Stage.Log.Written += OnLogWritten;
    }

    public void Dispose() => _game.Stage.Log.Written -= OnLogWritten;

    [Fact]
    public void Grid_is_read_back_as_it_was_written()
    {
        // The writer puts out no blanks, so the one in Room has to go before the texts are
        // compared. The comparison is exact and thus also covers the order of the fields and the
        // form of numbers such as -1.0.
        string text = Room.Replace(" ", "");
        Assert.Equal(text, WorldGridJsonCodec.Write(WorldGridJsonCodec.Read(text)!));
        Assert.Empty(_warnings);
    }

    [Fact]
    public void Walls_at_the_edge_of_a_grid_are_locked()
    {
        WorldGrid room = WorldGridJsonCodec.Read(Room)!;
        // Both walls stand in the outermost column, yet only the one at (0, 0) is locked, so the
        // column alone does not decide it.
        Assert.True(room[GridLayer.Wall, new(0, 0)]!.IsLock);
        Assert.False(room[GridLayer.Wall, new(0, 1)]!.IsLock);
    }

    [Fact]
    public void Chest_on_a_table_is_connected_with_the_table_again()
    {
        WorldGrid room = WorldGridJsonCodec.Read(Room)!;
        // The text holds no link between the two objects. The reader has to find the table from
        // the position of the chest, and Assert.Same demands the very object that lies in the
        // grid, not an equal one.
        GridObjectItem table = room[GridLayer.Property, new(1, 0)]!;
        Assert.Same(table, room[GridLayer.Container, new(2, 2)]!.Parent);
    }

    [Fact]
    public void Missing_fields_of_an_old_grid_get_defaults()
    {
        // Both userID and health are absent here, and the list of cells ends with a full stop,
        // which must not count as a second cell.
        WorldGrid bed = WorldGridJsonCodec.Read("""
            { "n": "1^0.", "sizeX": 1, "sizeY": 1, "cell": 1, "px": 0, "py": 0, "objects": [{ "plant": { "id": 42, "totalDay": 1, "isWatering": false, "percentHarvest": 0.2 } }] }
            """)!;

        Assert.Equal(0, bed.userId);
        Assert.Equal(5, Assert.IsType<PlantInstance>(bed[GridLayer.Plant, default]).health);
    }

    [Fact]
    public void Objects_of_a_wrong_kind_are_left_out_and_logged()
    {
        // An unknown wall, a wall as a floor, a floor as a plant, and a lamp, which is valid.
        WorldGrid room = WorldGridJsonCodec.Read("""
            {
              "cell": 1, "px": 0, "py": 0, "sizeX": 3, "sizeY": 1, "n": "1^0.1^0.1^0",
              "objects": [
                { "wall": { "id": 9999 }, "floor": { "id": 162 } },
                { "plant": { "id": 160 } },
                { "prop": { "id": 126, "f": 0 } }
              ]
            }
            """)!;

        // The warnings are counted per object, not per cell: the first cell gives two, for its
        // wall and its floor, the second gives one, and the lamp gives none.
        Assert.Equal(126, Assert.Single(room.Objects).DataId);
        Assert.Equal(3, _warnings.Count);
    }

    [Fact]
    public void Object_with_an_unknown_direction_faces_the_top()
    {
        WorldGrid room = WorldGridJsonCodec.Read("""
            { "cell": 1, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "n": "1^0", "objects": [{ "prop": { "id": 123, "f": 7 } }] }
            """)!;

        // Only the direction is replaced. The object itself stays in the grid, at the price of one
        // warning.
        Assert.Equal(Facing.Top, Assert.Single(room.Objects).Facing);
        Assert.Single(_warnings);
    }

    [Fact]
    public void Objects_that_no_longer_fit_into_a_smaller_house_are_left_out()
    {
        GridArea house = GridArea.FromPlan(["....", "...."], default, cellSize: 1);
        List<string> skipped = [];

        // Positions follow from the saved width of 5, not from the 4 columns of the house: index 4
        // is x = 4, just outside, and index 8 is (3, 1). With a width of 4, index 4 would wrongly
        // land inside at (0, 1). As the house is given, the save may list fewer objects and cells
        // than 5 * 7.
        WorldGrid room = WorldGridJsonCodec.Read("""
            {
              "cell": 1, "px": 0, "py": 0, "sizeX": 5, "sizeY": 7, "n": "1^0",
              "objects": [
                { "prop": { "id": 148, "f": 0, "inv": [{ "data": [{ "i": 9999, "q": 0 }, { "i": 42, "q": 9 }] }] } },
                { "floor": { "id": 160 } }, { "prop": { "id": 123, "f": 0 } }, { "prop": { "id": 126, "f": 0 } }, { "prop": { "id": 123, "f": 0 } },
                {}, {}, {}, { "prop": { "id": 151, "f": 0 } }
              ]
            }
            """, house, skipped.Add)!;

        // Left out are a pot on a cell that the chest covers, another outside the house, a chair that crosses its edge, and an
        // unknown item in the chest. The fifth message is about the quality 9 of the other item, which becomes normal.
        Assert.Equal([160, 148, 126], room.Objects.Select(gridObject => gridObject.DataId));
        var chest = (PropertyItem)room[GridLayer.Property, default]!;
        Assert.Equal(ItemQuality.Biasa, Assert.Single(chest.inventory!.Slots[0].Items).Quality);
        Assert.Equal(5, skipped.Count);
    }

    [Fact]
    public void Grid_position_comes_from_the_place_instead_of_the_save()
    {
        GridArea place = GridArea.FromPlan(["."], new(3, 4), cellSize: 0.5f);

        // The saved cell size and position are absurd on purpose; if either of them were used, the
        // comparison with the place would fail.
        WorldGrid bed = WorldGridJsonCodec.Read("""
            { "n": "1^0", "sizeX": 1, "sizeY": 1, "cell": 900, "px": 1e30, "py": 0, "objects": [{}] }
            """, place)!;

        Assert.Equal((place.origin, place.cellSize), (bed.area.origin, bed.area.cellSize));
    }

    [Fact]
    public void Impossible_values_of_a_saved_plant_are_limited()
    {
        WorldGrid bed = WorldGridJsonCodec.Read("""
            {
              "n": "1^0", "sizeX": 1, "sizeY": 1, "cell": 1, "px": 0, "py": 0,
              "objects": [{ "plant": { "id": 42, "totalDay": -4, "isWatering": false, "percentHarvest": 70, "health": 2000000000 } }]
            }
            """)!;
        var plant = (PlantInstance)bed[GridLayer.Plant, default]!;
        // Each value moves to the nearest limit: -4 days become 0, a harvest share of 70 becomes
        // 1, and the huge health becomes 5.
        Assert.Equal((0, 1, 5), (plant.totalDay, plant.percentHarvest, plant.health));
    }

    /// <summary>
    /// Apart from the first two, each text breaks one rule of a valid grid with a single cell. In
    /// the last one, 65536 * 65536 wraps to 0 in a 32-bit int, so a size check has to calculate
    /// with a wider type.
    /// </summary>
    [Theory]
    [InlineData("")] // empty
    [InlineData("null")] // null
    [InlineData("""{ "cell": 1, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "objects": [{}] }""")] // no cells: "n"
    [InlineData("""{ "cell": 1, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "objects": [null], "n": "1^0" }""")] // null as a cell's contents
    [InlineData("""{ "cell": 1, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "objects": [], "n": "1^0" }""")] // too few objects
    [InlineData("""{ "cell": 1, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "objects": [{}], "n": "1" }""")] // a cell without an edge
    [InlineData("""{ "cell": 1, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "objects": [{}], "n": "99999999999^0" }""")] // too large a number
    [InlineData("""{ "cell": 1, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "objects": [{}, {}], "n": "1^0.1^0" }""")] // too many cells
    [InlineData("""{ "cell": 0, "px": 0, "py": 0, "sizeX": 1, "sizeY": 1, "objects": [{}], "n": "1^0" }""")] // cells without a size
    [InlineData("""{ "cell": 1, "px": 0, "py": 0, "sizeX": 65536, "sizeY": 65536, "objects": [{}], "n": "1^0" }""")] // 2^32 cells
    public void Damaged_grid_text_gives_null_and_one_warning(string text)
    {
        Assert.Null(WorldGridJsonCodec.Read(text));
        Assert.Single(_warnings);
    }

    [Fact]
    public void Authored_grids_are_read_without_warnings()
    {
        // The folder is listed at run time, so a newly added world is checked without a change
        // here.
        string[] files = Directory.GetFiles(Path.Combine(TestStage.GameContentFolder, "worlds"));

        Assert.All(files, static file =>
            Assert.NotNull(WorldGridJsonCodec.Read(InitialWorldJson.Open(Path.GetFileNameWithoutExtension(file)).text)));
        Assert.Empty(_warnings);
    }

    /// <summary>
    /// Lines are taken whatever their severity, so even a harmless message fails the tests that
    /// expect an empty list.
    /// </summary>
    private void OnLogWritten(LogLine line) => _warnings.Add(line.Text);
}
