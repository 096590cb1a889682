using actor;
using core;
using environment;
using time;

namespace pictures;

/// <summary>A place in heavy rain, with the player character.</summary>
internal sealed class RainPage(SceneData place, int hour, PersonPictures personPictures) : Component
{
    protected override void OnCreate()
    {
        StartRain(Stage);
        new GameClock().Set(new Time(hour, 0), Date.DayOne);
        new PlaceScenery(Object.Scene, place).Show();
        SceneObject sky = PlaceLights.Add(Object.Scene, place.layout!);
        PlaceAnimations.FollowTimeAndWeather(Object.Scene);
        sky.Add(new WeatherSystem(place.layout!.IsUnderOpenSky));
        Object.Position = new(place.defaultSpawnPosition, 0);
        Object.Add(new PersonFigure(personPictures, "player"));
        Object.Scene.Add("camera").Add(new Camera { Bounds = place.layout!.Corners }).JumpTo(Object);
    }

    public static void StartRain(Stage stage)
    {
        int day = stage.Content.Get<Climate>("Pelundi").firstShower;
        // Showers are planned when a month begins. January is planned anew, in case its first shower is over.
        foreach (Month month in (Month[])[Month.Feb, Month.Jan]) Advance(stage, new Date(day, month, 1), new Time(0, 0));
        for (int minute = 0; SystemLocator.RainState.Strength < 0.99f; minute = (minute + 1) % 60)
        {
            Advance(stage, new Date(day, Month.Jan, 1), new Time(23, minute));
        }
    }

    /// <summary>Ends the rain that earlier pages have left.</summary>
    public static void StopRain(Stage stage)
    {
        for (int minute = 0; SystemLocator.RainState.Clouds > 0; minute = (minute + 1) % 60)
        {
            Advance(stage, Date.DayOne, new Time(0, minute));
        }
    }

    private static void Advance(Stage stage, Date today, Time now) =>
        SystemLocator.RainState.Advance(today, now, stage.Content.Get<Climate>("Pelundi"), stage.Random);
}
