using System.Numerics;
using userInterface;

namespace environment;

/// <summary>
/// Lets her use what stands in a place: she taps it, or the sign over it. What comes of
/// each <see cref="ThingUse"/> is said here.
/// </summary>
internal static class ThingUses
{
    public static void Add(Scene scene, PlaceThing thing, Kit kit)
    {
        if (thing.use is not { } use) return;

        (string icon, Component act) = Create(use, thing.front / Thing.DrawingUnits);
        SceneObject spot = scene.Add($"{use}");
        spot.Position = new Vector3(thing.at, 0) / Thing.DrawingUnits;
        spot.Add(new Sprite { TouchShape = OutlineOf(thing.picture) });
        spot.Add(new WorldButton(kit, icon) { SignPlace = new Vector2(0, -thing.picture.Bounds.Y) / Thing.DrawingUnits });
        spot.Add(act);
    }

    private static (string Icon, Component Act) Create(ThingUse use, Vector2 front) => use switch
    {
        ThingUse.Sleep => ("moon", new GoToSleepPanel(front)),
        _ => throw new ArgumentOutOfRangeException(nameof(use), use, null),
    };

    /// <summary>Drawings reckon downwards from the foot of a thing, the world upwards.</summary>
    private static Shape.Box OutlineOf(Picture picture)
    {
        Rect box = picture.Bounds;
        (float width, float height, Vector2 middle) = (box.Width, box.Height, box.Middle * new Vector2(1, -1));
        return new Shape.Box(width / Thing.DrawingUnits, height / Thing.DrawingUnits, middle / Thing.DrawingUnits);
    }
}
