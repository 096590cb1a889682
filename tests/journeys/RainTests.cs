using System.Numerics;
using actor;
using core;
using environment;
using minigame;
using time;

namespace journeys;

/// <summary>Rain and storms: what is visible and audible of them.</summary>
public sealed class RainTests
{
    [Fact]
    public void Storm_continues_through_doors_but_not_into_next_game()
    {
        using var play = new Play();
        play.Watch().BeginGame().GoTo("Area 1");
        float clearSky = play.Stage.Frame.GlobalLight.R;
        Assert.Equal(0, HeardOfRain(play.Stage));

        LetItPour(play.Stage);
        play.Wait(seconds: 4);
        Assert.InRange(play.Stage.Frame.AboveWorld.Vertices.Length, 1000, 10_000);
        Assert.InRange(play.Stage.Frame.GlobalLight.R, 0.5f, 0.9f * clearSky);
        Assert.Equal(1, HeardOfRain(play.Stage), tolerance: 0.05f);
        Assert.True(GLOBAL.Player.SceneObject!.Get<PersonFigure>()!.IsInRain);
        Assert.Equal("icons/rain", ((Image)play.Stage.Canvases.Find("weather")!).Source?.Picture.Name);

        FishListContainer pond = play.Stage.Content.Get<FishListContainer>("Kolam");
        Assert.Equal(pond.rainy, pond.Look().Last().Picture);

        play.GoTo("Rumah Ibu");
        Assert.InRange(play.Stage.Frame.AboveWorld.Vertices.Length, 0, 50); // the sign of the door
        Assert.InRange(HeardOfRain(play.Stage), 0.1f, 0.5f);
        Assert.False(GLOBAL.Player.SceneObject!.Get<PersonFigure>()!.IsInRain);

        SoundSource thunder = play.Stage.Sounds.Play(play.Stage.Sounds.Get("sfx/thunder"));
        GLOBAL.App.ToMainMenu();
        play.See<Widget>("newGame");
        Assert.False(thunder.IsPlaying);
        play.Wait(seconds: 2);
        Assert.Equal(0, HeardOfRain(play.Stage));
        Assert.Equal(0, SystemLocator.RainState.Strength);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Rain_is_visible_right_after_scene_change_or_not_at_all(bool isWet)
    {
        using var play = new Play();
        play.BeginGame();
        if (isWet) LetItPour(play.Stage);
        SceneData street = play.Place("Area 1");
        play.Knock("Area 1").WaitUntil(() => GLOBAL.CurrentScene == street).Watch().Wait(seconds: 0.2f);
        Assert.Equal(isWet, play.Stage.Frame.AboveWorld.Vertices.Length > 500);
    }

    [Fact]
    public void Lightning_brings_thunder_that_is_softer_indoors_and_light_returns_to_normal()
    {
        using var play = new Play();
        play.BeginGame().At("21:00").GoTo("Area 1").Watch().Wait(seconds: 0.1f);
        float night = Light();
        LetItPour(play.Stage);
        play.GoTo("Rumah Ibu");
        Assert.InRange(HearThunder(), 0.1f, 0.5f);
        play.GoTo("Area 1");
        Assert.Equal(1, HearThunder());

        Advance(play.Stage, static () => SystemLocator.RainState.Clouds == 0);
        GameEvents.RaiseTimeChanged();
        play.Wait(seconds: 0.1f);
        Assert.Equal(night, Light(), tolerance: 0.05f);

        float HearThunder()
        {
            SystemLocator.GameClock.Stop(); // keeps the storm from ending
            float dark = Light();
            SoundSource? last = Thunder();
            int frames = 0;
            for (; frames < 40 * 60 && (Thunder() is null || Thunder() == last); frames++) play.Wait(seconds: 1 / 60f);
            Assert.InRange(frames, 5 * 60, 40 * 60 - 1);
            Assert.InRange(Light(), dark + 0.05f, 1);
            return Thunder()!.Volume;
        }
        float Light() => play.Stage.Frame.GlobalLight.R;
        SoundSource? Thunder() => play.Stage.Sounds.Playing.LastOrDefault(static source => source.Sound!.Name == "sfx/thunder");
    }

    [Fact]
    public void Washing_is_taken_in_with_a_shout_when_rain_begins()
    {
        using var play = new Play();
        play.BeginGame().GoTo("Area 1").WalkTo(new Vector2(496, 130) / WorldDrawable.DrawingUnits);
        SceneObject washing = play.Stage.ActiveScene.Roots.Single(static thing => thing.Name == "places/outdoor/laundry-pegs");
        Assert.True(washing.IsActive);

        LetItPour(play.Stage);
        play.WaitUntil(() => play.Stage.Canvases.Find("overHead") is Label { Text: not "" }).WaitUntil(() => !washing.IsActive);

        play.GoTo("Rumah Ibu").GoTo("Area 1"); // the line stays empty
        Assert.False(play.Stage.ActiveScene.Roots.Single(thing => thing.Name == washing.Name).IsActive);
    }

    [Fact]
    public void Cat_that_comes_only_in_rain_is_fully_opaque_after_first_drops()
    {
        using var play = new Play();
        play.BeginGame();
        LetItPour(play.Stage, strength: 0.01f);
        play.RideTo("Area 2");

        SceneObject cat = play.Stage.ActiveScene.Roots.Single(static thing => thing.Name == "places/cats/hujan-sit");
        Assert.Equal((true, 1), (cat.IsActive, cat.Get<Sprite>()!.Tint.A));
    }

    private static float HeardOfRain(Stage stage) =>
        stage.Sounds.Playing.Where(static source => source.Sound!.Name == "ambience/rain").Sum(static source => source.Volume);

    internal static void LetItPour(Stage stage, float strength = 0.99f) =>
        Advance(stage, () => SystemLocator.RainState.Strength >= strength);

    private static void Advance(Stage stage, Func<bool> done)
    {
        Climate climate = stage.Content.Get<Climate>("Pelundi");
        for (int minute = 0; !done(); minute = (minute + 1) % 60)
        {
            SystemLocator.RainState.Advance(new Date(3, Month.Jan, 1), new Time(23, minute), climate, stage.Random);
        }
    }
}
