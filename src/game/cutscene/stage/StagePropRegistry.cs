using System.Collections;
using System.Numerics;
using userInterface;

namespace cutscene;

/// <summary>The props of a cutscene.</summary>
public sealed class StagePropRegistry
{
    // A large prop is shown above the dialogue box.
    private const float LargeSize = 300, LargeY = -190;

    // Distance from a table to its chairs.
    private const float Reach = 2.2f;

    private readonly List<StagePropObject> _things = [];
    private readonly List<SceneObject> _putAway = [];
    private Canvas? _large;
    private StageProp _largeProp;

    /// <summary>Whether a prop is shown large in the middle of the screen.</summary>
    public bool IsLargeShown => _large is not null;

    /// <summary>Places a prop, unless the same one stands there already.</summary>
    public void Put(StageProp prop, Vector2 at, float lift = 0)
    {
        if (_things.Exists(thing => thing.Prop == prop && thing.Holder is null && thing.Object.Foot == at)) return;

        Add(prop).Stand(at, lift);
    }

    /// <summary>Gives an actor a prop, which moves with him.</summary>
    public void Hold(StageProp prop, CutscenePawn holder, Carrying how = Carrying.Beside) => Find(prop, holder).GoTo(holder, how);

    /// <summary>Drops a prop, which bounces from the actor to this place.</summary>
    public IEnumerator Drop(StageProp prop, CutscenePawn owner, StagePlace place)
    {
        StagePropObject thing = Find(prop, owner);
        if (thing.Holder is null) thing.GoTo(owner);
        yield return thing.BounceTo(place.At, place.Lift);
    }

    /// <summary>Slides a prop over the ground, if it stands somewhere.</summary>
    public IEnumerator Slide(StageProp prop, Vector2 at)
    {
        if (_things.Find(thing => thing.Prop == prop && thing.Holder is null) is { } thing) yield return thing.SlideTo(at);
    }

    /// <summary>Changes the picture of a prop.</summary>
    public void Change(StageProp prop, StageProp next) => _things.FindAll(thing => thing.Prop == prop).ForEach(thing => thing.Become(next));

    /// <summary>Moves a prop from one actor to another, who keeps it or puts it away.</summary>
    public IEnumerator Give(StageProp prop, CutscenePawn giver, CutscenePawn receiver, bool isKept)
    {
        StagePropObject thing = Find(prop, giver);
        if (thing.Holder is null)
        {
            thing.GoTo(giver);
            yield return Wait.Seconds(0.4f);
        }
        yield return thing.PassTo(receiver);
        if (isKept) yield break;

        yield return Wait.Seconds(0.4f);
        Remove(thing);
    }

    /// <summary>Shows a prop large in the middle of the screen.</summary>
    public void ShowLarge(StageProp prop)
    {
        HideLarge();
        Vector2 size = prop.Picture.Bounds.Size;
        size *= LargeSize / MathF.Max(size.X, size.Y);
        var picture = new Image(prop.Picture) { Name = "large", Width = size.X, Height = size.Y, Anchor = Anchor.Middle, Y = LargeY };
        _largeProp = prop;
        _large = new Canvas { Order = CanvasOrders.Thing, TakesFocus = false, Children = [picture] };
        Stage.Current.Persistent.Add("Large prop").Add(_large);
    }

    /// <summary>Removes all copies of a prop.</summary>
    public void Remove(StageProp prop)
    {
        if (_largeProp == prop) HideLarge();
        foreach (StagePropObject thing in _things.FindAll(thing => thing.Prop == prop)) Remove(thing);
    }

    /// <summary>Hides all objects of the place that have this picture, until the cutscene has ended.</summary>
    public void HideObjects(Picture picture) => HideObjects(thing => thing.Name == picture.Name);

    /// <summary>Hides all objects that stand near this point, until the cutscene has ended.</summary>
    public void HideObjects(Vector2 spot) => HideObjects(thing =>
        thing.Get<Sprite>() is { Picture: not null, Layer: Layer.Standing, Lift: 0 } && Vector2.Distance(thing.Foot, spot) < Reach);

    private void HideObjects(Func<SceneObject, bool> isMeant)
    {
        foreach (SceneObject thing in Stage.Current.ActiveScene.Roots)
        {
            if (!thing.IsActive || !isMeant(thing)) continue;

            thing.IsActive = false;
            _putAway.Add(thing);
        }
    }

    internal void Clear()
    {
        HideLarge();
        foreach (SceneObject thing in _putAway)
        {
            if (!thing.IsDestroyed) thing.IsActive = true;
        }
        _putAway.Clear();
        foreach (StagePropObject thing in _things) thing.Object.Destroy();
        _things.Clear();
    }

    /// <summary>The prop that the actor holds, or a new one.</summary>
    private StagePropObject Find(StageProp prop, CutscenePawn holder) =>
        _things.Find(thing => thing.Prop == prop && thing.Holder == holder) ?? Add(prop);

    /// <summary>The prop that no actor holds, or a new one.</summary>
    internal StagePropObject FindFree(StageProp prop) => _things.Find(thing => thing.Prop == prop && thing.Holder is null) ?? Add(prop);

    internal StagePropObject Add(StageProp prop)
    {
        StagePropObject thing = Stage.Current.Persistent.Add("Prop").Add(new StagePropObject(prop));
        _things.Add(thing);
        return thing;
    }

    private void Remove(StagePropObject thing)
    {
        _things.Remove(thing);
        thing.Object.Destroy();
    }

    private void HideLarge()
    {
        _large?.Object.Destroy();
        (_large, _largeProp) = (null, default);
    }
}
