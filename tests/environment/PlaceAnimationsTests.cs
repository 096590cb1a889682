/*
 * Runs animated objects on a test stage and checks what a player would notice: where clock hands
 * point, how a hen dodges, when a cat is there, and that a running street allocates nothing. Most
 * tests load the content, set the clock, add objects and then step the stage, because the scenery
 * and animations read the content and time that are there already. AddCat and AddSprite prepare
 * the scene in this order, and DirectionOf reads a clock hand back from the drawn frame. The last
 * test loads a broken animation file through a content store of its own.
 */
using System.Numerics;
using core;
using flows;
using time;

namespace environment.tests;

/// <summary>Animated objects in places: clocks, hens and cats.</summary>
public sealed class PlaceAnimationsTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly GameClock _clock = new();

    /// <summary>
    /// Event handlers are shared by the whole process, so those left by earlier tests would also
    /// react to the clock and to a new day.
    /// </summary>
    public PlaceAnimationsTests() => GameEvents.Clear();

    private Stage Stage => _testStage.Stage;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("00:00", 0, 1, 0, 1)]
    [InlineData("03:00", 1, 0, 0, 1)]
    [InlineData("18:45", 0, -1, -1, 0)] // the hour hand is rounded
    public async Task Wall_clock_shows_the_time(string now, int hourX, int hourY, int minuteX, int minuteY)
    {
        await Stage.Content.AddKinds().Load();
        _clock.Set(Time.Parse(now), Date.DayOne);
        AddSprite("places/on-wall/clock");
        PlaceAnimations.FollowTimeAndWeather(Stage.ActiveScene);

        // At 18:45 an evenly moving hour hand stands at 202.5 degrees, which is about (-0.38,
        // -0.92) and rounds to (0, -1).
        Assert.Equal((hourX, hourY), DirectionOf(ClockHand.Hours));
        Assert.Equal((minuteX, minuteY), DirectionOf(ClockHand.Minutes));
    }

    [Theory]
    [InlineData(-1, 1)]
    [InlineData(1, -1)]
    public async Task Hen_steps_aside_for_the_player_character_and_returns_slowly(float playerX, int expectedSide)
    {
        await Stage.Content.AddKinds().Load();
        Sprite hen = AddSprite("places/outdoor/hen");
        SceneObject player = _testStage.Add("player");
        player.Add(new Body(new Shape.Circle(0.25f)) { Layer = BodyLayers.Player });
        player.Position = new Vector3(playerX, 0, 0);
        _testStage.Play(seconds: 1); // the hen is fully startled after half of it
        Assert.Equal((1, expectedSide), (hen.Fright.Amount, hen.Fright.Side));

        player.Position = new Vector3(-playerX, 0, 0); // moved through the hen
        _testStage.Play(seconds: 0.2f);
        // The side is chosen when the hen is startled and kept while it is. Otherwise it would
        // jump across to the other side as the player character passes.
        Assert.Equal(expectedSide, hen.Fright.Side);

        player.Position = new Vector3(10, 0, 0);
        _testStage.Play(seconds: 0.5f); // a picture takes 1.25 s to calm down
        // Half a second of 1.25 s leaves about 1 - 0.4 = 0.6. The wide range allows for other
        // easing, but excludes a hen that returns at once or not at all.
        Assert.InRange(hen.Fright.Amount, 0.1f, 0.9f);
        _testStage.Play(seconds: 1);
        Assert.Equal(0, hen.Fright.Amount);
    }

    [Theory]
    [InlineData("05:59", false)]
    [InlineData("06:00", true)]
    [InlineData("07:59", true)]
    [InlineData("08:00", false)]
    public async Task Cat_is_in_the_street_only_at_its_hours(string hour, bool isPresent)
    {
        await Stage.Content.AddKinds().Load();
        // The first minute belongs to the cat's hours, the last one doesn't. At 08:00 the cat is
        // missing even though the camera is on its spot, because it wasn't there before.
        Assert.Equal(isPresent, AddCat(hour, isInView: true).IsActive);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Cat_stays_after_its_hours_only_while_it_is_in_view(bool isInView)
    {
        await Stage.Content.AddKinds().Load();
        SceneObject cat = AddCat("07:55", isInView);
        Assert.True(cat.IsActive);

        // No step follows, so the cat has to react to the change of the clock itself and not to
        // the next frame.
        _clock.Set(new Time(8, 0), Date.DayOne);
        Assert.Equal(isInView, cat.IsActive);
    }

    [Fact]
    public async Task Cat_in_view_disappears_when_time_jumps_as_after_work()
    {
        await Stage.Content.AddKinds().Load();
        SceneObject cat = AddCat("07:55", isInView: true);
        Assert.True(cat.IsActive);

        // Five minutes past 07:55 a visible cat stays, but a jump of four hours removes it in
        // plain view.
        _clock.Set(new Time(12, 0), Date.DayOne);
        Assert.False(cat.IsActive);
    }

    [Fact]
    public async Task Cat_in_view_disappears_on_a_new_day()
    {
        await Stage.Content.AddKinds().Load();
        SceneObject cat = AddCat("07:55", isInView: true);
        _clock.Set(new Time(8, 0), Date.DayOne);
        Assert.True(cat.IsActive);

        // The clock still says 08:00, so it is the event alone that removes the cat.
        GameEvents.RaiseDayStarted();
        Assert.False(cat.IsActive);
    }

    [Fact]
    public async Task Animated_street_allocates_no_memory()
    {
        await Stage.Content.AddKinds().Load();
        SceneData street = Stage.Content.Get<SceneData>("Area 1");
        new PlaceScenery(Stage.ActiveScene, street).Show();
        PlaceLights.Add(Stage.ActiveScene, street.layout!);
        PlaceAnimations.FollowTimeAndWeather(Stage.ActiveScene);
        _testStage.Play(seconds: 20); // until all lists have grown

        // Counts the bytes of this thread only. The limit is exact: a single small object
        // allocated in these five seconds fails the test.
        long before = GC.GetAllocatedBytesForCurrentThread();
        _testStage.Play(seconds: 5);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Theory]
    [InlineData("\"seconds\": 2", "\"seconds\": 0", "itself.seconds: must be more than 0")]
    [InlineData("[[0, 1]]", "[[1, 1]]", "itself.frames[0]: there is no picture 1")]
    [InlineData("[0, 0.5]", "[0.5, 0]", "parts[0].show: must be a start and a later end, both from 0 to 1")]
    [InlineData("\"count\": 3", "\"count\": 0", "parts[0].count: must be at least 1")]
    [InlineData("\"pictures\": [\"places/air/leaf\"], \"show\"", "\"show\"", "parts[0].pictures: is missing")]
    public async Task Errors_in_animation_files_are_reported(string right, string wrong, string fault)
    {
        // Valid as it stands. Each case breaks one spot by replacing text; if the text to replace
        // no longer occurs here, the file stays valid and the test fails for lack of a fault.
        const string Fixture = """
            {
              "name": "Hen", "pictures": ["places/outdoor/hen"],
              "itself": { "pictures": ["places/outdoor/hen"], "frames": [[0, 1]], "seconds": 2 },
              "parts": [{ "pictures": ["places/air/leaf"], "show": [0, 0.5], "count": 3 }],
            }
            """;
        Directory.CreateDirectory(Path.Combine(_testStage.Folder, "moves"));
        File.WriteAllText(Path.Combine(_testStage.Folder, "moves", "hen.json"), Fixture.Replace(right, wrong));
        // This store reads the temporary folder and knows only animations, so the expected fault
        // is the whole list. Pictures still come from the stage, so the names in the fixture must
        // exist there.
        ContentStore content = new ContentStore(_testStage.Folder, new Log()).File(Stage.Pictures.Get, static _ => false)
            .Kind<ObjectAnimations>("moves").Check<ObjectAnimations>(ObjectAnimations.Validate);

        Assert.Equal([$"moves/hen.json, \"Hen\", {fault}"], await content.Load());
    }

    /// <summary>Shows the street at this hour. Returns its cat, which is there from six to eight.</summary>
    private SceneObject AddCat(string hour, bool isInView)
    {
        const float CatX = 63, DistantX = 10;
        // The clock is set before the scenery is shown, so that the cat's first state depends on
        // the hour alone.
        _clock.Set(Time.Parse(hour), Date.DayOne);
        Scene scene = Stage.ActiveScene;
        scene.Add("camera").Add(new Camera { DampingSeconds = 0 }).Object.Position = new Vector3(isInView ? CatX : DistantX, 8, 0);
        new PlaceScenery(scene, Stage.Content.Get<SceneData>("Area 1")).Show();
        _testStage.Step();
        // An absent cat is only inactive and remains among the roots, so it is found outside its
        // hours, too. Single throws if the street has no such cat or a second one.
        return scene.Roots.Single(static sceneObject => sceneObject.Name == "places/cats/sore-sit");
    }

    private Sprite AddSprite(string picture)
    {
        // The object is named after its picture, and DirectionOf finds the clock by this name. The
        // sprite must exist before the next line, which passes only the scene.
        Sprite sprite = _testStage.Add(picture).Add(new Sprite { Picture = Stage.Pictures.Get(picture) });
        PlaceAnimations.Add(Stage.ActiveScene);
        return sprite;
    }

    /// <summary>Direction of a clock hand: x to the right, y up.</summary>
    private (int X, int Y) DirectionOf(ClockHand hand)
    {
        SceneObject clock = Stage.ActiveScene.Roots.Single(static sceneObject => sceneObject.Name == "places/on-wall/clock");
        foreach (Sprite handSprite in clock.Children.Select(static part => part.Get<Sprite>()).OfType<Sprite>())
        {
            // Leaves one hand visible and hides the other, which an earlier call may have shown.
            // With the clock face hidden as well, the frame holds just the four corners of this
            // hand.
            handSprite.IsEnabled = handSprite.Animation?.hand == hand;
        }
        clock.Get<Sprite>()!.IsEnabled = false;
        _testStage.Step();

        // The hands turn around a point 17 drawing units above the origin of the clock.
        Vector2 center = Stage.World.View.ToPixels(new Vector2(0, 17 / WorldDrawable.DrawingUnits));
        Vector2 direction = default;
        // The mean of the four corners is the middle of the hand, so its offset from the pivot
        // gives the direction. Any other quad in the frame would distort it.
        foreach (Vertex corner in Stage.Frame.World.Vertices) direction += (corner.Position - center) / 4;
        direction = Vector2.Normalize(direction);
        // Pixels count downwards, so y changes its sign.
        return ((int)MathF.Round(direction.X), -(int)MathF.Round(direction.Y));
    }
}
