/*
 * Plays whole games through GameDriver and reads the effects of a storm from the drawn frame, the
 * playing sounds, the player's figure and the objects of the scene. StartRain raises the static
 * rain state directly, through AdvanceWeather, so a test does not depend on weather that comes by
 * chance. Where a test needs the picture or the sound to follow, it then lets the game run with
 * Wait. WaitForThunder goes on from there frame by frame and stops the clock while it does.
 */
using System.Numerics;
using actor;
using core;
using environment;
using minigame;
using time;

namespace journeys;

/// <summary>Rain and storms: what is visible and audible of them, and who reacts to them.</summary>
public sealed class RainTests
{
    [Fact]
    public void Storm_outdoors_is_visible_audible_and_dark()
    {
        using var driver = new GameDriver();
        driver.EnableRendering().BeginGame().GoTo("Area 1");
        float clearSky = driver.Stage.Frame.GlobalLight.R;
        Assert.Equal(0, RainVolume(driver.Stage));

        StartRain(driver.Stage);
        driver.Wait(seconds: 4);

        Assert.InRange(driver.Stage.Frame.AboveWorld.Vertices.Length, 1000, 10_000); // drops
        // The upper bound depends on the light measured before the rain: from 1.0, the storm must
        // take away at least a tenth. The lower bound keeps the street from going black.
        Assert.InRange(driver.Stage.Frame.GlobalLight.R, 0.5f, 0.9f * clearSky);
        Assert.Equal(1, RainVolume(driver.Stage), tolerance: 0.05f);
        Assert.True(GLOBAL.Player.SceneObject!.Get<PersonFigure>()!.IsInRain);
        Assert.Equal("icons/rain", ((Image)driver.Stage.Canvases.Find("weather")!).Source?.Picture.Name);
    }

    [Fact]
    public void Background_of_fishing_shows_rain()
    {
        using var driver = new GameDriver();
        driver.BeginGame();
        StartRain(driver.Stage);
        FishListContainer pond = driver.Stage.Content.Get<FishListContainer>("Kolam");
        // Compares with the last picture of the background, so whatever is put after the rain
        // makes this fail.
        Assert.Equal(pond.rainy, pond.GetBackground().Last().Picture);
    }

    [Fact]
    public void Storm_is_heard_softly_indoors_but_not_seen()
    {
        using var driver = new GameDriver();
        driver.EnableRendering().BeginGame().GoTo("Area 1");
        StartRain(driver.Stage);
        // The four seconds pass outdoors, so the player walks in from a storm that is already
        // loud.
        driver.Wait(seconds: 4).GoTo("Rumah Ibu");

        Assert.InRange(driver.Stage.Frame.AboveWorld.Vertices.Length, 0, 50); // only the sign of the door
        Assert.InRange(RainVolume(driver.Stage), 0.1f, 0.5f);
        Assert.False(GLOBAL.Player.SceneObject!.Get<PersonFigure>()!.IsInRain);
    }

    [Fact]
    public void Storm_ends_in_main_menu()
    {
        using var driver = new GameDriver();
        driver.BeginGame();
        StartRain(driver.Stage);
        driver.Wait(seconds: 4);
        // Played by hand instead of waiting for lightning, so that a long sound is surely running
        // when the game is left.
        SoundSource thunder = driver.Stage.Sounds.Play(driver.Stage.Sounds.Get("sfx/thunder"));
        Assert.True(thunder.IsPlaying);
        Assert.NotEqual(0, RainVolume(driver.Stage));

        GLOBAL.App.ToMainMenu();
        driver.WaitFor<Widget>("newGame");
        Assert.False(thunder.IsPlaying);

        driver.Wait(seconds: 2); // the rain fades out
        Assert.Equal(0, RainVolume(driver.Stage));
        // Silence alone would not show that the weather is over, so the state is checked as well.
        Assert.Equal(0, SystemLocator.RainState.Strength);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Rain_is_visible_right_after_scene_change_or_not_at_all(bool isRaining)
    {
        using var driver = new GameDriver();
        driver.BeginGame();
        if (isRaining) StartRain(driver.Stage);
        SceneData street = driver.Place("Area 1");
        // Drawing starts only once the street is the current scene, and 0.2 seconds leave hardly
        // any time for drops to gather. The limit of 500 vertices lies between the 50 allowed for
        // a door sign and the 1000 expected of a storm.
        driver.TapDoor("Area 1").WaitUntil(() => GLOBAL.CurrentScene == street).EnableRendering().Wait(seconds: 0.2f);
        Assert.Equal(isRaining, driver.Stage.Frame.AboveWorld.Vertices.Length > 500);
    }

    [Fact]
    public void Lightning_brings_thunder_that_is_softer_indoors()
    {
        using var driver = new GameDriver();
        driver.BeginGame().SetTime("21:00").GoTo("Area 1").EnableRendering();
        StartRain(driver.Stage);
        driver.GoTo("Rumah Ibu");
        Assert.InRange(WaitForThunder(driver), 0.1f, 0.5f);

        driver.GoTo("Area 1");
        Assert.Equal(1, WaitForThunder(driver));
    }

    [Fact]
    public void Light_returns_to_normal_after_storm()
    {
        using var driver = new GameDriver();
        driver.BeginGame().SetTime("21:00").GoTo("Area 1").EnableRendering().Wait(seconds: 0.1f);
        float night = LightOf(driver);
        StartRain(driver.Stage);
        driver.GoTo("Rumah Ibu").GoTo("Area 1"); // the new weather begins with the next place
        WaitForThunder(driver);

        AdvanceWeather(driver.Stage, static () => SystemLocator.RainState.Clouds == 0);
        // AdvanceWeather goes past the game clock, so the event is raised by hand to let the light
        // follow the cleared sky.
        GameEvents.RaiseTimeChanged();
        driver.Wait(seconds: 0.1f);
        Assert.Equal(night, LightOf(driver), tolerance: 0.05f);
    }

    [Fact]
    public void Washing_is_taken_in_with_a_shout_when_rain_begins()
    {
        using var driver = new GameDriver();
        Vector2 besideWashingLine = new Vector2(496, 130) / WorldDrawable.DrawingUnits;
        driver.BeginGame().GoTo("Area 1").WalkTo(besideWashingLine);
        Assert.True(Laundry().IsActive);

        StartRain(driver.Stage);
        // A missing widget does not match the pattern, so the first wait lasts until some text
        // stands over a head. Only then is the washing watched.
        driver.WaitUntil(() => driver.Stage.Canvases.Find("overHead") is Label { Text: not "" }).WaitUntil(() => !Laundry().IsActive);

        driver.GoTo("Rumah Ibu").GoTo("Area 1"); // the line stays empty
        Assert.False(Laundry().IsActive);

        // Searches the active scene at each call, because an object kept from before GoTo would
        // belong to the scene that was left.
        SceneObject Laundry() =>
            driver.Stage.ActiveScene.Roots.Single(static sceneObject => sceneObject.Name == "places/outdoor/laundry-pegs");
    }

    [Fact]
    public void Cat_that_comes_only_in_rain_is_fully_opaque_after_first_drops()
    {
        using var driver = new GameDriver();
        driver.BeginGame();
        // Stops at the first step with a strength of 0.01, when an opacity that followed the rain
        // would still be near zero.
        StartRain(driver.Stage, strength: 0.01f);
        driver.FastTravelTo("Area 2");

        SceneObject cat = driver.Stage.ActiveScene.Roots.Single(static sceneObject => sceneObject.Name == "places/cats/hujan-sit");
        Assert.True(cat.IsActive);
        Assert.Equal(1, cat.Get<Sprite>()!.Tint.A);
    }

    /// <summary>Waits for a flash with its thunder, which must come after 5 to 40 seconds, and returns the volume of the thunder.</summary>
    private static float WaitForThunder(GameDriver driver)
    {
        const int FramesPerSecond = 60;
        SystemLocator.GameClock.Stop(); // keeps the storm from ending
        float lightBefore = LightOf(driver);
        // A thunder from before may still be playing. Only a different source counts as new.
        SoundSource? last = Thunder();
        int frames = 0;
        while (Thunder() is null || Thunder() == last)
        {
            // Advances by single frames so that the light is read in the very frame where the
            // thunder is first found. A longer step could miss the flash.
            driver.Wait(1f / FramesPerSecond);
            frames++;
            // 40 seconds are 2400 frames and 5 seconds are 300, both counted from the call and not
            // from the previous thunder.
            Assert.True(frames < 40 * FramesPerSecond, "There is no thunder.");
        }
        Assert.True(frames >= 5 * FramesPerSecond, "The thunder has come too soon.");
        Assert.InRange(LightOf(driver), lightBefore + 0.05f, 1); // the flash
        return Thunder()!.Volume;

        SoundSource? Thunder() => driver.Stage.Sounds.Playing.LastOrDefault(static source => source.Sound!.Name == "sfx/thunder");
    }

    private static float LightOf(GameDriver driver) => driver.Stage.Frame.GlobalLight.R;

    /// <summary>
    /// A sum gives 0 when no rain is playing, and it adds up sources that overlap.
    /// </summary>
    private static float RainVolume(Stage stage) =>
        stage.Sounds.Playing.Where(static source => source.Sound!.Name == "ambience/rain").Sum(static source => source.Volume);

    internal static void StartRain(Stage stage, float strength = 0.99f) =>
        AdvanceWeather(stage, () => SystemLocator.RainState.Strength >= strength);

    /// <summary>
    /// Steps the rain state until the condition holds, and does nothing if it holds already. It can
    /// bring rain or end it, depending on the condition, which must be reachable because nothing
    /// else ends the loop. The date and hour stay fixed and only the minute runs, from 59 back to
    /// 0, so midnight is never crossed.
    /// </summary>
    private static void AdvanceWeather(Stage stage, Func<bool> condition)
    {
        Climate climate = stage.Content.Get<Climate>("Pelundi");
        for (int minute = 0; !condition(); minute = (minute + 1) % 60)
        {
            SystemLocator.RainState.Advance(new Date(3, Month.Jan, 1), new Time(23, minute), climate, stage.Random);
        }
    }
}
