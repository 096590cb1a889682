using actor;
using core;
using environment;
using time;

namespace pictures;

/// <summary>A place in the pouring rain, and she in it.</summary>
internal sealed class RainPage(SceneData place, int hour, People people) : Component
{
    protected override void OnCreate()
    {
        LetItPour(Stage);
        new GameClock().Set(new Time(hour, 0), Date.DayOne);
        new PlaceScenery(Object.Scene, place).Show();
        PlaceLights.Add(Object.Scene, place.layout!).Add(new WeatherSystem(place.layout!.IsUnderOpenSky));
        Object.Position = new(place.defaultSpawnPosition, 0);
        Object.Add(new PersonFigure(people, "player"));
        Object.Scene.Add("camera").Add(new Camera { Bounds = place.layout!.Outline }).JumpTo(Object);
    }

    public static void LetItPour(Stage stage)
    {
        Time midnight = default, lastMinute = new(23, 59);
        // A month is planned when it begins: this one anew, in case its first shower has been seen already.
        Advance(Month.Feb, midnight);
        Advance(Month.Jan, midnight);
        while (SystemLocator.RainState.Strength < 0.99f) Advance(Month.Jan, lastMinute);

        void Advance(Month month, Time now)
        {
            Climate climate = stage.Content.Get<Climate>("Pelundi");
            SystemLocator.RainState.Advance(new Date(climate.firstShower, month, 1), now, climate, stage.Chance);
        }
    }
}
