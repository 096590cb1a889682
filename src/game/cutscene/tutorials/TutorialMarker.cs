using System.Collections;
using System.Numerics;
using core;
using environment;
using userInterface;

namespace cutscene;

/// <summary>
/// Makes an object usable in a tutorial, such as a counter or a stove. Without this, objects don't react during a cutscene. The
/// player taps the object, or the button over it.
/// </summary>
internal static class TutorialMarker
{
    /// <summary>Shows the button. The caller has to destroy the returned object.</summary>
    /// <param name="thing">The object to use.</param>
    /// <param name="icon">Icon of the button.</param>
    /// <param name="use">Called when the player taps the button or the object.</param>
    public static SceneObject Show(PlaceObject thing, string icon, Action use) =>
        Show(thing.Foot, thing.picture, thing.Outline, icon, use);

    /// <summary>Shows a button with an arrow that points down at a prop.</summary>
    public static SceneObject Show(StagePropObject thing, Action use) =>
        Show(thing.Object.Foot, thing.Prop.Picture, PlaceObject.OutlineOf(thing.Prop.Picture), "back", use, angle: 270);

    /// <summary>Shows the button over the object of the current place that has this use, until the player taps it.</summary>
    public static IEnumerator AwaitUse(PropertyInteraction use)
    {
        bool isUsed = false;
        PlaceObject thing = GLOBAL.CurrentScene.layout!.things.First(thing => thing.use == use);
        SceneObject sign = Show(thing, ObjectUses.Of(use)!.Icon, () => isUsed = true);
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
        SceneObject place = GLOBAL.PersistentScene.Add("Tutorial marker");
        place.Position = new Vector3(foot, 0);
        place.Add(new Sprite { TouchShape = outline });
        Vector2 sign = new Vector2(0, -picture.Bounds.Y) / WorldDrawable.DrawingUnits;
        var button = new WorldButton(Stage.Current.Theme, icon) { SignPlace = sign, IconAngle = angle, IsSeenFromAfar = true };
        place.Add(button).OnClick += use;
        return place;
    }
}
