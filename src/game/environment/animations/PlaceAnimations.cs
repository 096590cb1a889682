using time;

namespace environment;

/// <summary>
/// Adds the animations of a place: water, leaves, laundry, steam, animals and clocks. An <see cref="ObjectAnimations"/> defines them for
/// a picture, so they are added to every object with that picture.
/// </summary>
public static class PlaceAnimations
{
    /// <summary>
    /// Adds the animations. Those that depend on the hour or the weather stay hidden until <see cref="AddVisitors"/>.
    /// </summary>
    public static void Add(Scene scene)
    {
        foreach ((Sprite thing, ObjectAnimations moves) in MovesIn(scene))
        {
            if (moves.itself is { } itself) Move(thing, itself);
            foreach (MovingPart part in moves.parts.Where(static part => !part.IsVisitor)) Lay(part, thing);
        }
    }

    /// <summary>
    /// Shows the animations that depend on the hour or the weather when their time has come. Also starts wind and clocks.
    /// </summary>
    public static void AddVisitors(Scene scene)
    {
        foreach ((Sprite thing, ObjectAnimations moves) in MovesIn(scene))
        {
            if (moves.itself is { IsVisitor: true } itself) ComeAndGo(thing, itself);
            foreach (MovingPart part in moves.parts.Where(static part => part.IsVisitor)) ComeAndGo(Lay(part, thing), part);
        }
        scene.Add("air").Add(new WindUpdater());
    }

    private static IEnumerable<(Sprite Thing, ObjectAnimations Moves)> MovesIn(Scene scene)
    {
        ILookup<Picture, ObjectAnimations> table = scene.Stage.Content.All<ObjectAnimations>()
            .SelectMany(static moves => moves.pictures, static (moves, picture) => (Picture: picture, Moves: moves))
            .ToLookup(static pair => pair.Picture, static pair => pair.Moves);
        foreach (SceneObject root in scene.Roots)
        {
            if (root.Get<Sprite>() is not { Picture: { } picture } thing) continue;
            foreach (ObjectAnimations moves in table[picture]) yield return (thing, moves);
        }
    }

    /// <summary>
    /// Adds a part slightly in front of the object or behind it, so that the pictures of the object's lights lie between the two.
    /// </summary>
    private static Sprite Lay(MovingPart part, Sprite thing)
    {
        Sprite sprite = thing.Lay("part", picture: null, depth: part.isBehind ? 1 : -1);
        sprite.IsLit = !part.shines;
        Move(sprite, part);
        return sprite;
    }

    private static void Move(Sprite thing, MovingPart part)
    {
        thing.Animation = part;
        thing.IsEnabled = !part.IsVisitor;
        if (part.reach > 0) thing.Object.Add(new FleeingAnimal(thing, part.reach / WorldDrawable.DrawingUnits));
    }

    private static void ComeAndGo(Sprite thing, MovingPart part)
    {
        thing.IsEnabled = true;
        thing.Object.Add(new DayNightCycle(part.hours) { Weather = part.weather });
    }
}
