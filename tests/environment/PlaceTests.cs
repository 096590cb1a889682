/*
 * Checks that places can be played: faults in their files are reported, walkable cells become a
 * path grid, gates work, and nobody gets lost behind a house. The first test writes a small
 * fixture to a temporary folder and loads it with the validator, spoiling one value in each case.
 * The path grid is checked on a map of its own. The other two tests load the real content and go
 * through each place that has a layout, so a change to the game's data can make them fail as well.
 */
using System.Numerics;
using flows;
using localization;
using time;

namespace environment.tests;

public sealed class PlaceTests : IDisposable
{
    /// <summary>
    /// Two places joined by doors, of which only "Home" has a layout. Its cells are 16 units wide
    /// and counted from the lower left, while the rows of "plan" and "walk" start at the top. So
    /// the start [24, 56] is column 1, row 3, and the stool at [56, 32] stands in column 3, row 2,
    /// which "walk" marks as blocked. The door at [24, 0] lies below the only free cell of the
    /// bottom row. The cases replace pieces of this text, so its spacing matters.
    /// </summary>
    private const string Fixture = """
        [
          {
            "name": "Home", "id": 1, "placeName": "Rumah | House",
            "doors": [{ "to": "Lane", "at": [24, 0], "leads": "Down", "width": 16 }],
            "layout": {
              "start": [24, 56],
              "light": "Day",
              "room": { "wall": "places/wall", "floors": { "w": "places/floor/wood" }, "plan": ["#www#", "#www#", "#www#", "#w###"] },
              "spots": { "Mama": { "at": [40, 56] } },
              "things": [{ "picture": "places/furniture/stool", "at": [56, 32], "blocks": [1, 1], "says": ["Krek. | Creak."] }],
              "walk": ["#...#", "#..##", "#...#", "#.###"],
            },
          },
          { "name": "Lane", "id": 2, "placeName": "Gang | Lane", "doors": [{ "to": "Home" }] },
        ]
        """;

    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("", "", null)] // the fixture itself is valid
    [InlineData("""[{ "to": "Home" }]""", "[]", "doors[0]: \"Lane\" has no door back")]
    [InlineData("[24, 56]", "[72, 56]", "layout.start: lies on blocked cells")]
    [InlineData("[24, 0]", "[40, 0]", "doors[0]: the cells in front of it are blocked")]
    [InlineData("\"#...#\", \"#..##\"", "\"#...#\", \"#####\"", "doors[0]: nobody can walk there from the start")]
    [InlineData("\"#..##\"", "\"...##\"", "layout.walk: walkable cells reach the edge of the place where no door leads Left")]
    [InlineData("[56, 32]", "[40, 32]", "layout.things[0]: places/furniture/stool blocks cells that are free in \"walk\"")]
    [InlineData(
        "[1, 1],", "[1, 1], \"use\": \"Bed\", \"front\": [72, 24],", "layout.things[0].front: nobody can walk there from the start")]
    [InlineData("[1, 1],", "[0, 0], \"from\": \"06:00\",", "layout.things[0]: needs both \"from\" and \"until\"")]
    [InlineData("[1, 1],", "[1, 1], \"from\": \"06:00\", \"until\": \"08:00\",", "layout.things[0].blocks: only for permanent objects")]
    [InlineData("[1, 1],", "[1, 2e9],", "layout.things[0].blocks: must fit into the place, 5 x 4 cells")]
    [InlineData("[56, 32]", "[160, 32]", "layout.things[0]: has texts or a sound, but no walkable cell is near enough")]
    [InlineData("[40, 56]", "[72, 24]", "layout.spots.Mama: nobody can walk there from the start")]
    [InlineData(
        "\"spots\": { \"Mama\": { \"at\": [40, 56]", "\"marks\": { \"the bed\": { \"at\": [72, 24]",
        "layout.marks.the bed: nobody can walk there from the start")]
    [InlineData("[\"#www#\", \"#www#\", \"#www#\", \"#w###\"]", "[]", "layout.room.plan: has no cells")]
    [InlineData("\"#..##\"", "\"#..#\"", "layout.walk[1]: has 4 cells, but the place is 5 wide")]
    [InlineData("\"#w###\"", "\"#t###\"", "layout.room.plan[3]: there is no floor \"t\"")]
    public async Task Faults_in_the_layout_of_a_place_are_reported(string valid, string faulty, string? fault)
    {
        // The layout names the light "Day", so this gradient must exist, or each case would report
        // a second fault.
        Write("gradients/day.json", """{ "name": "Day", "stops": { "06:00": "#FFFFFF" } }""");
        Write("places/places.json", valid == "" ? Fixture : Fixture.Replace(valid, faulty));
        // The kinds, the check and the parsers for texts, times and walls are registered before
        // loading, since Load uses them to read and validate the files.
        ContentStore content = new ContentStore(_testStage.Folder, new Log()).File(_testStage.Stage.Pictures.Get, _ => false)
            .Kind<SceneData>("places").Kind<Gradient>("gradients").Check<SceneData>(PlaceValidator.Validate)
            .Value(BilingualText.Parse).Value(Time.Parse).Value(folder => new WallPieces(folder));

        IReadOnlyList<string> faults = await content.Load();

        // The whole list is compared, so a wrong value must not cause further faults, and the
        // fault is reported for "Home" even when the missing door is in "Lane".
        Assert.Equal(fault is null ? [] : [$"places/places.json, \"Home\", {fault}"], faults);
    }

    [Fact]
    public void Walk_map_converts_to_a_path_grid()
    {
        // The only blocked cell is at the lower right. Its diagonal neighbor costs 10 as well, so
        // three cells have the extra cost.
        var map = new WalkMap(["....", "....", "...#"]);

        // "n" has the extra cost of each cell, from the lower left: -1 for a blocked one, 10 beside a blocked one.
        Assert.Equal("""{"cell":0.64,"px":0,"py":0,"sizeX":4,"sizeY":3,"n":"0.0.10.-1.0.0.10.10.0.0.0.0"}""", map.PathGridJson);
    }

    [Fact]
    public async Task Every_gate_can_be_reached_and_does_not_trigger_on_arrival()
    {
        await _testStage.Stage.Content.AddKinds().Load();
        Assert.All(_testStage.Stage.Content.All<SceneData>().Where(place => place.layout is not null), place =>
        {
            Scene scene = _testStage.Stage.AddScene(place.name);
            place.sceneRef.Build(scene);
            SceneObject player = scene.Add("player");
            player.Add(new Body(new Shape.Circle(0.25f)) { Layer = BodyLayers.Player });
            SceneGate[] gates = [.. scene.Roots.Select(sceneObject => sceneObject.Get<SceneGate>()).OfType<SceneGate>()];
            // A disabled gate leaves its trigger working, which is what the test reads. This loop
            // ends before the first step, since any gate could fire while another one is tested.
            foreach (SceneGate gate in gates) gate.IsEnabled = false; // must not change the scene
            foreach (SceneGate gate in gates)
            {
                Trigger trigger = gate.Object.Get<Trigger>()!;
                // Characters arrive here. If the trigger already touched them, they would be sent
                // straight back.
                player.Position = new Vector3(gate.SpawnPosition, 0);
                _testStage.Step(Stage.FixedSeconds);
                Assert.Empty(trigger.Inside);

                Vector2 towardsGate = new Vector2(gate.Object.Position.X, gate.Object.Position.Y) - gate.SpawnPosition;
                for (int step = 0; step < 30; step++)
                {
                    // Twice the distance per second reaches the gate in half a second if nothing
                    // is in the way. The velocity is set again before each step, because contact
                    // with a wall can change it.
                    player.Get<Body>()!.Velocity = towardsGate * 2;
                    _testStage.Step(Stage.FixedSeconds);
                }
                Assert.Single(trigger.Inside);
            }
            // Removes the player character and the bodies before the next place is built.
            scene.Unload();
        });
    }

    [Fact]
    public async Task Player_character_is_never_hidden_by_a_house_or_caught_in_a_niche()
    {
        await _testStage.Stage.Content.AddKinds().Load();
        Assert.All(_testStage.Stage.Content.All<SceneData>().Where(place => place.layout is not null), static place =>
        {
            PlaceLayout layout = place.layout!;
            var map = new WalkMap(layout.walk);
            // Only cells that can be reached from the start count, so blocked or enclosed ground
            // behind a house may stay hidden.
            Assert.DoesNotContain(map.GetReachableCells(WalkMap.CellAt(layout.start)), cell => layout.things.Any(
                placeObject => Hides(placeObject, cell) || (IsNiche(map, cell) && IsInFrontOf(placeObject, cell))));
        });
    }

    private void Write(string file, string text)
    {
        // The folder is created first because WriteAllText doesn't do it. It may exist already.
        string path = Path.Combine(_testStage.Folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// Whether a wide object, such as a house, hides a person in this cell. Only its middle counts, since roofs and treetops have
    /// no corners.
    /// </summary>
    private static bool Hides(PlaceObject placeObject, (int X, int Y) cell)
    {
        const float HouseWidth = 180, HalfWidth = 16, Height = 90;
        // Relative to the foot of the object, with y up. The bounds of a picture have y down, so
        // -bounds.Y is the height of its top edge.
        Vector2 feet = WalkMap.CenterOf(cell) - placeObject.at;
        Rect bounds = placeObject.picture.Bounds;
        // The person must be covered from feet to head and stand in the middle two fifths. For a
        // picture 200 wide that reaches up 150, feet from 0 to 60 above its foot and less than 24
        // from its center are hidden.
        return bounds.Width > HouseWidth && feet.Y > 0 && feet.Y + Height < -bounds.Y
            && MathF.Abs(feet.X - bounds.Center.X) + HalfWidth < bounds.Width / 5;
    }

    /// <summary>Whether a cell is blocked above and below, and on at least one side.</summary>
    private static bool IsNiche(WalkMap map, (int X, int Y) cell) =>
        !map.IsFree(cell.X, cell.Y + 1) && !map.IsFree(cell.X, cell.Y - 1)
        && !(map.IsFree(cell.X - 1, cell.Y) && map.IsFree(cell.X + 1, cell.Y));

    /// <summary>
    /// True if the center of the cell lies above the foot of the object and below the top of its
    /// picture, within the width that the object blocks. Unlike Hides, it takes objects of any
    /// width and ignores the person's height.
    /// </summary>
    private static bool IsInFrontOf(PlaceObject placeObject, (int X, int Y) cell)
    {
        Vector2 feet = WalkMap.CenterOf(cell) - placeObject.at;
        return MathF.Abs(feet.X) < placeObject.blocks.X * WalkMap.CellSize / 2 && feet.Y > 0 && feet.Y < -placeObject.picture.Bounds.Y;
    }
}
