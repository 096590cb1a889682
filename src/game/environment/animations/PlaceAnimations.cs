using time;

namespace environment;

/// <summary>
/// Adds the animations of a place: water, leaves, laundry, steam, animals and clocks. An <see cref="ObjectAnimations"/> defines
/// them for a picture, so they are added to every object with that picture.
/// </summary>
public static class PlaceAnimations
{
    /// <summary>
    /// Adds the animations. Those that depend on the hour or the weather stay hidden until <see cref="FollowTimeAndWeather"/>.
    /// </summary>
    public static void Add(Scene scene)
    {
        foreach ((Sprite sprite, ObjectAnimations animations) in FindAnimations(scene))
        {
            if (animations.itself is { } itself) Animate(sprite, itself);
            foreach (MovingPart part in animations.parts.Where(static part => !part.IsConditional)) AddPart(part, sprite);
        }
    }

    /// <summary>
    /// Lets the place follow the time and the weather from now on: animations that depend on them appear and disappear, the wind
    /// blows, and the clocks go.
    /// </summary>
    public static void FollowTimeAndWeather(Scene scene)
    {
        foreach ((Sprite sprite, ObjectAnimations animations) in FindAnimations(scene))
        {
            if (animations.itself is { IsConditional: true } itself) AddVisibilityCycle(sprite, itself);
            foreach (MovingPart part in animations.parts.Where(static part => part.IsConditional))
            {
                AddVisibilityCycle(AddPart(part, sprite), part);
            }
        }
        scene.Add("wind and clocks").Add(new WindAndClocks());
    }

    private static IEnumerable<(Sprite Sprite, ObjectAnimations Animations)> FindAnimations(Scene scene)
    {
        ILookup<Picture, ObjectAnimations> table = scene.Stage.Content.All<ObjectAnimations>()
            .SelectMany(static animations => animations.pictures, static (animations, picture) => (picture, animations))
            .ToLookup(static pair => pair.picture, static pair => pair.animations);
        foreach (SceneObject root in scene.Roots)
        {
            if (root.Get<Sprite>() is not { Picture: { } picture } sprite) continue;
            foreach (ObjectAnimations animations in table[picture]) yield return (sprite, animations);
        }
    }

    /// <summary>
    /// Adds a part slightly in front of the object or behind it, so that the pictures of the object's lights lie between the two.
    /// </summary>
    private static Sprite AddPart(MovingPart part, Sprite objectSprite)
    {
        Sprite sprite = objectSprite.AddPicture("part", picture: null, depth: part.isBehind ? 1 : -1);
        sprite.IsLit = !part.shines;
        Animate(sprite, part);
        return sprite;
    }

    private static void Animate(Sprite sprite, MovingPart part)
    {
        sprite.Animation = part;
        sprite.IsEnabled = !part.IsConditional;
        if (part.reach > 0) sprite.Object.Add(new FleeingAnimal(sprite, part.reach / WorldDrawable.DrawingUnits));
    }

    private static void AddVisibilityCycle(Sprite sprite, MovingPart part)
    {
        sprite.IsEnabled = true;
        sprite.Object.Add(new DayNightCycle(part.hours) { Weather = part.weather });
    }
}
