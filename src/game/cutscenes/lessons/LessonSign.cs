using System.Collections;
using System.Numerics;
using core;
using environment;
using userInterface;

namespace cutscene;

/// <summary>
/// A sign over something that she is to use in a lesson, and otherwise sleeps while a scene plays: a counter, a stove. She taps
/// either of them.
/// </summary>
internal static class LessonSign
{
    /// <summary>Puts it up. Whoever does so takes it off again.</summary>
    /// <param name="thing">What she is to use.</param>
    /// <param name="icon">What the sign shows.</param>
    /// <param name="use">Runs when she taps it.</param>
    public static SceneObject Show(PlaceThing thing, string icon, Action use) =>
        Show(thing.Foot, thing.picture, thing.Outline, icon, use);

    /// <summary>Over something that the scene has brought an arrow points down at it.</summary>
    public static SceneObject Show(StageThing thing, Action use) =>
        Show(thing.Object.Foot, thing.Prop.Picture, PlaceThing.OutlineOf(thing.Prop.Picture), "back", use, angle: 270);

    /// <summary>The same over something in this place that is for this use, until she taps it.</summary>
    public static IEnumerator AwaitUse(PropertyInteraction use)
    {
        bool isUsed = false;
        PlaceThing thing = GLOBAL.CurrentScene.layout!.things.First(thing => thing.use == use);
        SceneObject sign = Show(thing, ThingUses.Of(use)!.Icon, () => isUsed = true);
        try
        {
            yield return Wait.Until(() => isUsed);
        }
        finally
        {
            sign.Destroy();
        }
    }

    private static SceneObject Show(Vector2 foot, Picture picture, Shape outline, string icon, Action use, float angle = 0)
    {
        SceneObject place = GLOBAL.PersistentScene.Add("Lesson sign");
        place.Position = new Vector3(foot, 0);
        place.Add(new Sprite { TouchShape = outline });
        Vector2 sign = new Vector2(0, -picture.Bounds.Y) / Thing.DrawingUnits;
        var button = new WorldButton(Stage.Current.Kit, icon) { SignPlace = sign, IconAngle = angle, IsSeenFromAfar = true };
        place.Add(button).OnClick += use;
        return place;
    }
}
