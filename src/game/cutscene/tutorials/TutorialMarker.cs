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
    /// <param name="placeObject">The object that the player shall use.</param>
    /// <param name="icon">Icon on the button.</param>
    /// <param name="onUse">Called when the player taps the button or the object.</param>
    public static SceneObject Show(PlaceObject placeObject, string icon, Action onUse) =>
        Show(placeObject.Foot, placeObject.picture, placeObject.TouchArea, icon, onUse);

    /// <summary>Shows a button with an arrow that points down at a prop. The caller has to destroy the returned object.</summary>
    public static SceneObject Show(StagePropObject propObject, Action onUse)
    {
        Picture picture = propObject.Prop.Picture;
        return Show(propObject.Object.Position2D, picture, PlaceObject.GetTouchArea(picture), "back", onUse, angle: 270);
    }

    /// <summary>Shows the button over the object of the current place that has this use, until the player taps it.</summary>
    public static IEnumerator AwaitUse(PropertyInteraction use)
    {
        bool isUsed = false;
        PlaceObject placeObject = GLOBAL.CurrentScene.layout!.things.First(thing => thing.use == use);
        SceneObject marker = Show(placeObject, ObjectUses.Of(use)!.Icon, () => isUsed = true);
        try
        {
            yield return Wait.Until(() => isUsed);
        }
        finally
        {
            marker.Destroy();
        }
    }

    private static SceneObject Show(Vector2 foot, Picture picture, Shape touchArea, string icon, Action onUse, float angle = 0)
    {
        SceneObject root = GLOBAL.PersistentScene.Add("Tutorial marker");
        root.Position = new Vector3(foot, 0);
        root.Add(new Sprite { TouchShape = touchArea }); // the button also receives taps on its object
        Vector2 buttonPosition = new Vector2(0, -picture.Bounds.Y) / WorldDrawable.DrawingUnits;
        var button = new WorldButton(Stage.Current.Theme, icon) { SignPosition = buttonPosition, IconAngle = angle, IsSeenFromAfar = true };
        root.Add(button).OnClick += onUse;
        return root;
    }
}
