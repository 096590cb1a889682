using core;
using time;

namespace journeys;

public sealed class RainTests
{
    [Fact]
    public void A_storm_goes_with_her_through_doors_but_not_into_the_menu()
    {
        using var play = new Play();
        play.BeginGame().GoTo("Area 1");
        Ambience heard = GLOBAL.PersistentScene.Roots.Select(thing => thing.Get<Ambience>()).OfType<Ambience>().Single();
        float clearSky = play.Stage.Frame.GlobalLight.R;
        Assert.False(heard.Rain.IsPlaying);

        LetItPour(play.Stage);
        play.Wait(seconds: 4);
        Assert.InRange(play.Stage.Frame.AboveWorld.Vertices.Length, 1000, 10_000);
        Assert.InRange(play.Stage.Frame.GlobalLight.R, 0.5f, 0.9f * clearSky);
        Assert.Equal(1, heard.Rain.Volume, tolerance: 0.01f);
        Assert.Equal("icons/rain", ((Image)play.Stage.Canvases.Find("weather")!).Piece?.Picture.Name);

        play.GoTo("Rumah Ibu");
        Assert.InRange(play.Stage.Frame.AboveWorld.Vertices.Length, 0, 50); // the sign of the door
        Assert.InRange(heard.Rain.Volume, 0.1f, 0.5f);

        GLOBAL.App.ToMainMenu();
        play.See<Widget>("newGame");
        play.Wait(seconds: 2);
        Assert.False(heard.Rain.IsPlaying);
    }

    private static void LetItPour(Stage stage)
    {
        Climate climate = stage.Content.Get<Climate>("Pelundi");
        while (SystemLocator.RainState.Strength < 0.99f) SystemLocator.RainState.Advance(new Date(30, Month.Jul, 1), new Time(23, 59), climate, stage.Chance);
    }
}
