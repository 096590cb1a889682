using System.Collections;
using System.Numerics;
using userInterface;

namespace cutscene;

/// <summary>The props of a cutscene.</summary>
public sealed class StagePropRegistry
{
    // A large prop is shown above the dialogue box.
    private const float LargeSize = 300, LargeY = -190;

    // Radius in which HideObjectsNear hides objects, in world units: from a table to its chairs.
    private const float HideRadius = 2.2f;

    // Time for the player to notice a prop, before it is passed on and before the receiver puts it away.
    private const float PauseSeconds = 0.4f;

    private readonly List<StagePropObject> _props = [];
    private readonly List<SceneObject> _hiddenObjects = [];
    private Canvas? _large;
    private StageProp _largeProp;

    /// <summary>Whether a prop is shown large in the middle of the screen.</summary>
    public bool IsLargeShown => _large is not null;

    /// <summary>Places a prop, unless the same one stands there already.</summary>
    public void Place(StageProp prop, Vector2 at, float lift = 0)
    {
        bool isPresent = _props.Exists(propObject =>
            propObject.Prop == prop && propObject.Holder is null && propObject.Object.Position2D == at);
        if (!isPresent) Add(prop).PlaceOnGround(at, lift);
    }

    /// <summary>Gives an actor a prop, which moves with him.</summary>
    public void GiveTo(StageProp prop, CutscenePawn holder, Carrying carrying = Carrying.Beside) =>
        FindOrAddHeld(prop, holder).GiveTo(holder, carrying);

    /// <summary>Drops a prop, which bounces from the actor to this position.</summary>
    public IEnumerator Drop(StageProp prop, CutscenePawn holder, StagePlacement placement)
    {
        StagePropObject propObject = FindOrAddHeld(prop, holder);
        if (propObject.Holder is null) propObject.GiveTo(holder);
        yield return propObject.BounceTo(placement.Position, placement.Lift);
    }

    /// <summary>Slides a prop over the ground, if it stands somewhere.</summary>
    public IEnumerator Slide(StageProp prop, Vector2 at)
    {
        StagePropObject? propObject = _props.Find(propObject => propObject.Prop == prop && propObject.Holder is null);
        if (propObject is not null) yield return propObject.SlideTo(at);
    }

    /// <summary>Turns all copies of a prop into another one.</summary>
    public void Change(StageProp prop, StageProp next) =>
        _props.FindAll(propObject => propObject.Prop == prop).ForEach(propObject => propObject.SetProp(next));

    /// <summary>Moves a prop from one actor to another, who keeps it or puts it away.</summary>
    public IEnumerator Pass(StageProp prop, CutscenePawn giver, CutscenePawn receiver, bool isKept)
    {
        StagePropObject propObject = FindOrAddHeld(prop, giver);
        if (propObject.Holder is null)
        {
            propObject.GiveTo(giver);
            yield return Wait.Seconds(PauseSeconds);
        }
        yield return propObject.PassTo(receiver);
        if (isKept) yield break;

        yield return Wait.Seconds(PauseSeconds);
        Remove(propObject);
    }

    /// <summary>Shows a prop large in the middle of the screen.</summary>
    public void ShowLarge(StageProp prop)
    {
        HideLarge();
        Vector2 size = prop.Picture.Bounds.Size;
        size *= LargeSize / MathF.Max(size.X, size.Y);
        var picture = new Image(prop.Picture) { Name = "large", Width = size.X, Height = size.Y, Anchor = Anchor.Center, Y = LargeY };
        _largeProp = prop;
        _large = new Canvas { Order = CanvasOrders.EnlargedItem, TakesFocus = false, Children = [picture] };
        Stage.Current.Persistent.Add("Large prop").Add(_large);
    }

    /// <summary>Removes all copies of a prop.</summary>
    public void Remove(StageProp prop)
    {
        if (_largeProp == prop) HideLarge();
        foreach (StagePropObject propObject in _props.FindAll(propObject => propObject.Prop == prop)) Remove(propObject);
    }

    /// <summary>Hides all objects of the place that have this picture, until the cutscene has ended.</summary>
    public void HideObjects(Picture picture) =>
        HideObjects(sceneObject => sceneObject.Name == picture.Name); // objects of a place are named after their pictures

    /// <summary>Hides all objects that stand near this point, until the cutscene has ended.</summary>
    public void HideObjectsNear(Vector2 point) => HideObjects(sceneObject =>
        sceneObject.Get<Sprite>() is { Picture: not null, Layer: Layer.Standing, Lift: 0 }
        && Vector2.Distance(sceneObject.Position2D, point) < HideRadius);

    /// <summary>Removes all props, and shows the hidden objects again.</summary>
    internal void Clear()
    {
        HideLarge();
        foreach (SceneObject sceneObject in _hiddenObjects)
        {
            if (!sceneObject.IsDestroyed) sceneObject.IsActive = true;
        }
        _hiddenObjects.Clear();
        foreach (StagePropObject propObject in _props) propObject.Object.Destroy();
        _props.Clear();
    }

    /// <summary>Returns the prop that no actor holds, or adds a new one.</summary>
    internal StagePropObject FindOrAddFree(StageProp prop) =>
        _props.Find(propObject => propObject.Prop == prop && propObject.Holder is null) ?? Add(prop);

    internal StagePropObject Add(StageProp prop)
    {
        StagePropObject propObject = Stage.Current.Persistent.Add("Prop").Add(new StagePropObject(prop));
        _props.Add(propObject);
        return propObject;
    }

    private void HideObjects(Func<SceneObject, bool> isMatch)
    {
        foreach (SceneObject sceneObject in Stage.Current.ActiveScene.Roots)
        {
            if (!sceneObject.IsActive || !isMatch(sceneObject)) continue;

            sceneObject.IsActive = false;
            _hiddenObjects.Add(sceneObject);
        }
    }

    /// <summary>Returns the prop that the actor holds, or adds a new one that nobody holds yet.</summary>
    private StagePropObject FindOrAddHeld(StageProp prop, CutscenePawn holder) =>
        _props.Find(propObject => propObject.Prop == prop && propObject.Holder == holder) ?? Add(prop);

    private void Remove(StagePropObject propObject)
    {
        _props.Remove(propObject);
        propObject.Object.Destroy();
    }

    private void HideLarge()
    {
        _large?.Object.Destroy();
        _large = null;
        _largeProp = default;
    }
}
