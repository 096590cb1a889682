/*
 * Checks that the views of a room's grid follow the objects placed in it. Tests fill _room, add
 * the handler with ShowGrid and compare the sprites of its child objects, one view per placed
 * object. Later changes to the room become visible when SoftLoad or HardLoad is called, while
 * walls fade according to the cell passed to OnPlayerIndexChange. The sprite helpers step the
 * stage on every call, so reading the views also lets time go on.
 */
using flows;
using item;

namespace environment.tests;

public sealed class GridObjectMapHandlerTests : IDisposable
{
    private readonly TestStage _testStage = new();
    /// <summary>
    /// A plan of 20 rows with 20 equal cells, large enough for the walls around a character at (10,
    /// 10).
    /// </summary>
    private readonly WorldGrid _room = new(0, GridArea.FromPlan([.. Enumerable.Repeat(new string('.', 20), 20)], default, 1));

    /// <summary>
    /// Also checks for errors that occurred during the test, so a test can fail here after its own
    /// assertions have passed.
    /// </summary>
    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void SoftLoad_shows_added_objects_and_hides_removed_ones()
    {
        PlantInstance young = Plant(0), ripe = Plant(1);
        _room.Place(young, new(1, 0));
        GridObjectMapHandler views = ShowGrid();
        Assert.Equal(["chilli-0-seed 1.5, 0"], DescribeSprites());

        _room.Remove(young, processRelease: true);
        _room.Place(ripe, new(4, 2));
        _room.Place(young, new(7, 7)); // the same object at another place
        // The room has changed, but the views have not been told yet.
        Assert.Equal(["chilli-0-seed 1.5, 0"], DescribeSprites());
        views.SoftLoad();
        // The young plant was both removed and placed again before the update. It must have one
        // view, at its new cell, and not vanish because of its removal.
        Assert.Equal(["chilli-5-ripe 4.5, 2", "chilli-0-seed 7.5, 7"], DescribeSprites());
    }

    [Fact]
    public void HardLoad_shows_the_grid_as_it_is_even_without_a_list_of_changes()
    {
        PlantInstance young = Plant(0), ripe = Plant(1);
        _room.Place(young, new(7, 7));
        _room.Place(ripe, new(4, 2));
        GridObjectMapHandler views = ShowGrid();

        _room.Remove(ripe, processRelease: true);
        // Changes the plant without placing it anew, so its picture is right only if HardLoad
        // reads the state of each object again.
        young.percentHarvest = 0.5f;
        // Without this entry nothing tells of the removed plant; HardLoad has to find out from the
        // grid itself.
        _room.pendingRemoved.Clear();
        views.HardLoad();
        Assert.Equal(["chilli-2 7.5, 7"], DescribeSprites());
    }

    /// <summary>
    /// The ripe picture is kept for full growth: at 0.9 the plant still shows stage 4.
    /// </summary>
    [Theory]
    [InlineData(0, "chilli-0-seed")]
    [InlineData(0.25f, "chilli-1")]
    [InlineData(0.5f, "chilli-2")]
    [InlineData(0.9f, "chilli-4")]
    [InlineData(1, "chilli-5-ripe")]
    public void Plant_picture_shows_its_growth(float percentHarvest, string stage)
    {
        _room.Place(Plant(percentHarvest), default);
        ShowGrid();

        Assert.Equal([$"{stage} 0.5, 0"], DescribeSprites());
    }

    [Theory]
    [InlineData(2, false, "chilli-2")]
    [InlineData(1, false, "withered")] // dries up tonight
    [InlineData(1, true, "chilli-2")]
    public void Plant_picture_shows_whether_it_is_wet_or_about_to_dry_up(int health, bool isWet, string picture)
    {
        PlantInstance plant = Plant(0.5f);
        plant.health = health;
        plant.isWatering = isWet;
        _room.Place(plant, default);
        // The view exists as soon as the handler is added, before any step.
        SceneObject view = ShowGrid().Object.Children.Single();

        Assert.Equal([$"{picture} 0.5, 0"], DescribeSprites());
        // The wet soil is a part of the view in either case and is switched on or off; Single
        // would throw if it were missing.
        Assert.Equal(isWet, view.Children.Single(static part => part.Name == "wet soil").IsActive);
    }

    [Fact]
    public void Walls_in_front_of_the_player_character_fade_and_return()
    {
        // Seen from (10, 10), walls up to 2 columns aside and 5 rows in front fade, including
        // those in the same row. The other cells are each just outside: one row behind, 3 columns
        // aside or 6 rows in front.
        GridPoint[] cellsInFront = [new(8, 10), new(12, 10), new(10, 5)];
        GridPoint[] otherCells = [new(10, 11), new(7, 10), new(13, 8), new(10, 4)];
        foreach (GridPoint cell in cellsInFront.Concat(otherCells)) _room.Place(Wall(), cell);
        GridObjectMapHandler views = ShowGrid();

        views.OnPlayerIndexChange(new(10, 10));
        _testStage.Play(seconds: 0.2f); // a wall fades in 0.4 s
        // Halfway between 1 and 0.2. The range is wide because each reading steps the stage again
        // while the fade goes on.
        Assert.All(cellsInFront, cell => Assert.InRange(AlphaAt(cell), 0.3f, 0.9f));
        _testStage.Play(seconds: 0.25f);
        Assert.All(cellsInFront, cell => Assert.Equal(0.2f, AlphaAt(cell), 0.001f));
        Assert.All(otherCells, cell => Assert.Equal(1, AlphaAt(cell)));

        // Far from all the walls, so each has to return to full opacity.
        views.OnPlayerIndexChange(new(1, 19));
        _testStage.Play(seconds: 0.45f);
        Assert.All(cellsInFront, cell => Assert.Equal(1, AlphaAt(cell)));
    }

    [Fact]
    public async Task Cup_on_a_table_is_drawn_at_its_height_and_sorted_with_the_table()
    {
        await _testStage.Stage.Content.AddKinds().Load(); // furniture may have lights
        PropertyItem table = Furniture("places/furniture/table-front"), cup = Furniture("places/small/tea");
        _room.Place(table, new(3, 2));
        // The parent is set before the cup is placed and shown, since the row and height of its
        // sprite are derived from the table.
        cup.Parent = table;
        cup.Facing = Facing.Left;
        _room.Place(cup, new(4, 4));
        ShowGrid();

        // Views are in the order of placing, so the cup comes last.
        Sprite cupSprite = Sprites().Last();
        Assert.Equal(2, cupSprite.Object.Position.Y); // the row of the table
        // The cup is in row 4 and the table in row 2, and 4 - 2 = 2.
        Assert.Equal(2, cupSprite.Lift); // two rows above it
        Assert.True(cupSprite.IsMirrored);
    }

    private GridObjectMapHandler ShowGrid() => _testStage.Add("grid").Add(new GridObjectMapHandler(_room));

    /// <summary>
    /// The step runs at the call, but the sprites are looked up when the result is enumerated. The
    /// grid has to be the first object added to the scene, as its views are taken from the first
    /// root.
    /// </summary>
    private IEnumerable<Sprite> Sprites()
    {
        _testStage.Step();
        return _testStage.Stage.ActiveScene.Roots[0].Children.Select(view => view.Get<Sprite>()!);
    }

    /// <summary>Name of the picture and position of each sprite.</summary>
    private string[] DescribeSprites() =>
    [
        .. from sprite in Sprites()
           let position = sprite.Object.Position
           select $"{Path.GetFileName(sprite.Picture!.Name)} {position.X}, {position.Y}",
    ];

    /// <summary>
    /// Needs exactly one sprite at the cell. It suits walls, which stand at whole coordinates;
    /// plants are shown half a unit further right and would not be found.
    /// </summary>
    private float AlphaAt(GridPoint cell) =>
        Sprites().Single(sprite => (sprite.Object.Position.X, sprite.Object.Position.Y) == (cell.x, cell.y)).Tint.A;

    private PlantInstance Plant(float percentHarvest)
    {
        string[] stages = ["0-seed", "1", "2", "3", "4", "5-ripe"];
        // The first picture is the seed, and the remaining five are the stages of growth.
        Picture[] chilli = [.. stages.Select(stage => Picture($"places/garden/chilli-{stage}"))];
        var plant = Make<PlantInstance>(new PlantData
        {
            name = "",
            id = 1,
            itemName = default,
            itemDescription = default,
            icon = chilli[0],
            bibitSprite = chilli[0],
            growSprites = chilli[1..],
            harvestItem = [],
        });
        plant.percentHarvest = percentHarvest;
        return plant;
    }

    private WallItem Wall() => Make<WallItem>(new WallData
    {
        name = "",
        id = 1,
        itemName = default,
        itemDescription = default,
        icon = Picture("ui/missing"),
        pieces = new WallPieces("places/wall"),
    });

    private PropertyItem Furniture(string picture)
    {
        // One picture serves three sides and none is given for the left, so an item that faces
        // left is shown mirrored.
        Picture loadedPicture = Picture(picture);
        return Make<PropertyItem>(new PropertyData
        {
            name = "",
            id = 1,
            itemName = default,
            itemDescription = default,
            icon = loadedPicture,
            top = loadedPicture,
            right = loadedPicture,
            bottom = loadedPicture,
        });
    }

    private Picture Picture(string name) => _testStage.Stage.Pictures.Get(name);

    /// <summary>
    /// Creates items through the factory rather than with new, so that they are tied to their data;
    /// the quality is the same for all.
    /// </summary>
    private static T Make<T>(GridObjectData data) where T : GridObjectItem, new() =>
        (T)new ItemFactory<T>().CreateItem(data, ItemQuality.Biasa);
}
