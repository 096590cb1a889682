using System.Numerics;
using time;

namespace environment;

/// <summary>
/// Adds the lighting of a place: the sky, and the lights of its objects. An <see cref="ObjectLight"/> defines the lights for a
/// picture, so they are added to every object with that picture.
/// </summary>
public static class PlaceLights
{
    /// <summary>Returns the object with the light of the sky.</summary>
    public static SceneObject Add(Scene scene, PlaceLayout layout)
    {
        SceneObject[] things = [.. scene.Roots];
        SceneObject sky = scene.Add("sky");
        sky.Add(new GlobalLight());
        sky.Add(new DayNightCycle(layout.light));
        if (layout.IsUnderOpenSky)
        {
            sky.Add(new ShadowProcedural());
            Shine(sky, "Morning sun", isOnTheRight: true);
            Shine(sky, "Evening sun", isOnTheRight: false);
        }

        ILookup<Picture, ObjectLight> lights = scene.Stage.Content.All<ObjectLight>()
            .SelectMany(static light => light.pictures, static (light, picture) => (picture, light))
            .ToLookup(static pair => pair.picture, static pair => pair.light);
        foreach (SceneObject thing in things)
        {
            if (thing.Get<Sprite>() is not { Picture: { } picture } sprite) continue;
            foreach (ObjectLight light in lights[picture]) Add(light, sprite);
        }
        PlaceAnimations.AddVisitors(scene);
        return sky;
    }

    /// <summary>Adds the lights of an object that appears after the place has been built.</summary>
    /// <param name="thing">The object, at its final position.</param>
    /// <param name="picture">Picture for which the lights are defined. A rotated object shows another one.</param>
    public static void Add(Sprite thing, Picture picture)
    {
        foreach (ObjectLight light in thing.Object.Stage.Content.All<ObjectLight>())
        {
            if (light.pictures.Contains(picture)) Add(light, thing);
        }
    }

    private static void Shine(SceneObject sky, string sun, bool isOnTheRight)
    {
        SceneObject place = sky.AddChild(sun);
        place.Add(new SunGlow { IsOnTheRight = isOnTheRight });
        place.Add(new DayNightCycle(sky.Stage.Content.Get<Gradient>(sun)) { Weather = Weather.Clear });
    }

    private static void Add(ObjectLight light, Sprite thing)
    {
        if (light.tint is not null) thing.Object.Add(new DayNightCycle(light.tint) { Weather = Weather.Clear });
        if (light.hours is not null) Light(light, thing, light.hours);
        if (light.rainy is not null && light.outside is not null) Cover(thing, light.rainy, light.outside, Weather.Rainy);
    }

    private static void Light(ObjectLight light, Sprite thing, Gradient hours)
    {
        // A window shows its picture for rain instead of the stars.
        if (light.lit is not null) Cover(thing, light.lit, hours, light.rainy is null ? Weather.Any : Weather.Clear);
        foreach (ObjectLight.Lamp lamp in light.lamps) Hang(lamp, thing, hours);
    }

    private static void Cover(Sprite thing, Picture picture, Gradient hours, Weather weather = Weather.Any) =>
        thing.Lay("cover", picture).Object.Add(new DayNightCycle(hours) { Weather = weather });

    private static void Hang(ObjectLight.Lamp lamp, Sprite thing, Gradient hours)
    {
        SceneObject place = thing.Object.AddChild("lamp");
        place.LocalPosition = new Vector3(Place(lamp.at, thing) + new Vector2(0, thing.Lift), 0);
        place.LocalScale = lamp.reach / WorldDrawable.DrawingUnits;
        place.Add(new RoundLight { Color = lamp.color, Radius = 1 });
        place.Add(new DayNightCycle(hours));
    }

    private static Vector2 Place(Vector2 point, Sprite thing) =>
        new Vector2(thing.IsMirrored ? -point.X : point.X, point.Y) / WorldDrawable.DrawingUnits;
}
