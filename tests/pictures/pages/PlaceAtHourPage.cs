/*
 * Shows one place at a fixed hour of the first day. Rain left in the shared rain state is ended
 * and the clock set before scenery, lights and animations are built, so that these start from the
 * right time and weather. The player figure then stands at the arrival point, and a camera held to
 * the layout's corners jumps to it.
 */
using actor;
using environment;
using time;

namespace pictures;

/// <summary>A place with the player character, in the light of a given hour.</summary>
internal sealed class PlaceAtHourPage(SceneData place, int hour, PersonPictures personPictures) : Component
{
    public static readonly int[] Hours = [6, 12, 18, 22];

    protected override void OnCreate()
    {
        RainPage.StopRain(Stage);
        new GameClock().Set(new Time(hour, 0), Date.DayOne);
        new PlaceScenery(Object.Scene, place).Show();
        PlaceLights.Add(Object.Scene, place.layout!);
        PlaceAnimations.FollowTimeAndWeather(Object.Scene);
        Object.Position = new(place.defaultSpawnPosition, 0);
        Object.Add(new PersonFigure(personPictures, "player"));
        Object.Scene.Add("camera").Add(new Camera { Bounds = place.layout!.Corners }).JumpTo(Object);
    }
}
