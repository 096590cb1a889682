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
        SceneObject[] sceneObjects = [.. scene.Roots];
        SceneObject sky = scene.Add("sky");
        sky.Add(new GlobalLight());
        sky.Add(new DayNightCycle(layout.light));
        if (layout.IsUnderOpenSky)
        {
            sky.Add(new ShadowProcedural());
            AddSun(sky, "Morning sun", isOnTheRight: true);
            AddSun(sky, "Evening sun", isOnTheRight: false);
        }

        ILookup<Picture, ObjectLight> lights = scene.Stage.Content.All<ObjectLight>()
            .SelectMany(static light => light.pictures, static (light, picture) => (picture, light))
            .ToLookup(static pair => pair.picture, static pair => pair.light);
        foreach (SceneObject sceneObject in sceneObjects)
        {
            if (sceneObject.Get<Sprite>() is not { Picture: { } picture } sprite) continue;
            foreach (ObjectLight light in lights[picture]) Add(light, sprite);
        }
        return sky;
    }

    /// <summary>Adds the lights of an object that appears after the place has been built.</summary>
    /// <param name="sprite">The object, at its final position.</param>
    /// <param name="picture">Picture for which the lights are defined. A rotated object shows another one.</param>
    public static void Add(Sprite sprite, Picture picture)
    {
        foreach (ObjectLight light in sprite.Object.Stage.Content.All<ObjectLight>())
        {
            if (light.pictures.Contains(picture)) Add(light, sprite);
        }
    }

    /// <summary>Adds the glow of a low sun. The gradient of this name in the content is its colour over the day.</summary>
    private static void AddSun(SceneObject sky, string gradientName, bool isOnTheRight)
    {
        SceneObject sunObject = sky.AddChild(gradientName);
        sunObject.Add(new SunGlow { IsOnTheRight = isOnTheRight });
        sunObject.Add(new DayNightCycle(sky.Stage.Content.Get<Gradient>(gradientName)) { Weather = Weather.Clear });
    }

    private static void Add(ObjectLight light, Sprite sprite)
    {
        if (light.tint is not null) sprite.Object.Add(new DayNightCycle(light.tint) { Weather = Weather.Clear });
        if (light.hours is not null) AddLamps(light, sprite, light.hours);
        if (light.rainy is not null && light.outside is not null) AddOverlay(sprite, light.rainy, light.outside, Weather.Rainy);
    }

    private static void AddLamps(ObjectLight light, Sprite sprite, Gradient colorOverDay)
    {
        // A window shows its picture for rain instead of the stars.
        if (light.lit is not null) AddOverlay(sprite, light.lit, colorOverDay, light.rainy is null ? Weather.Any : Weather.Clear);
        foreach (ObjectLight.Lamp lamp in light.lamps) AddLamp(lamp, sprite, colorOverDay);
    }

    private static void AddOverlay(Sprite sprite, Picture picture, Gradient colorOverDay, Weather weather) =>
        sprite.AddPicture("overlay", picture).Object.Add(new DayNightCycle(colorOverDay) { Weather = weather });

    private static void AddLamp(ObjectLight.Lamp lamp, Sprite sprite, Gradient colorOverDay)
    {
        SceneObject lampObject = sprite.Object.AddChild("lamp");
        lampObject.LocalPosition = new Vector3(GetOffset(lamp.at, sprite) + new Vector2(0, sprite.Lift), 0);
        lampObject.LocalScale = lamp.reach / WorldDrawable.DrawingUnits;
        lampObject.Add(new RoundLight { Color = lamp.color, Radius = 1 });
        lampObject.Add(new DayNightCycle(colorOverDay));
    }

    private static Vector2 GetOffset(Vector2 point, Sprite sprite) =>
        new Vector2(sprite.IsMirrored ? -point.X : point.X, point.Y) / WorldDrawable.DrawingUnits;
}
