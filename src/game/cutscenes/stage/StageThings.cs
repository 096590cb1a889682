using System.Collections;
using System.Numerics;
using userInterface;

namespace cutscene;

/// <summary>The things of a scene. What somebody holds or gives appears beside him, goes over to the other, and vanishes.</summary>
public sealed class StageThings
{
    // In the middle of the room that words leave.
    private const float LargeSize = 300, LargeY = -190;

    // From a table to the chairs at it.
    private const float Reach = 2.2f;

    private readonly List<StageThing> _things = [];
    private readonly List<SceneObject> _putAway = [];
    private Canvas? _large;
    private StageProp _largeProp;

    /// <summary>Something is seen in the middle of the screen.</summary>
    public bool IsLargeShown => _large is not null;

    /// <summary>It stands there, or hangs so high above it. Asked for twice at one point, it is still one.</summary>
    public void Put(StageProp prop, Vector2 at, float lift = 0)
    {
        if (_things.Exists(thing => thing.Prop == prop && thing.Holder is null && thing.Object.Foot == at)) return;

        Add(prop).Stand(at, lift);
    }

    /// <summary>It appears beside him, or on his head, and goes where he goes.</summary>
    public void Hold(StageProp prop, CutscenePawn holder, Carrying how = Carrying.Beside) => Find(prop, holder).GoTo(holder, how);

    /// <summary>It bounces from him to this place, and lies there.</summary>
    public IEnumerator Drop(StageProp prop, CutscenePawn owner, StagePlace place)
    {
        StageThing thing = Find(prop, owner);
        if (thing.Holder is null) thing.GoTo(owner);
        yield return thing.BounceTo(place.At, place.Lift);
    }

    /// <summary>It moves over the ground, if it stands somewhere.</summary>
    public IEnumerator Slide(StageProp prop, Vector2 at)
    {
        if (_things.Find(thing => thing.Prop == prop && thing.Holder is null) is { } thing) yield return thing.SlideTo(at);
    }

    /// <summary>It looks like the next one from now on, wherever it is.</summary>
    public void Change(StageProp prop, StageProp next) => _things.FindAll(thing => thing.Prop == prop).ForEach(thing => thing.Become(next));

    /// <summary>It goes from one to the other, who puts it away, or else has it from then on.</summary>
    public IEnumerator Give(StageProp prop, CutscenePawn giver, CutscenePawn receiver, bool isKept)
    {
        StageThing thing = Find(prop, giver);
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

    /// <summary>It is seen in the middle of the screen, over the room.</summary>
    public void ShowLarge(StageProp prop)
    {
        HideLarge();
        Vector2 size = prop.Picture.Bounds.Size;
        size *= LargeSize / MathF.Max(size.X, size.Y);
        var picture = new Image(prop.Picture) { Name = "large", Width = size.X, Height = size.Y, Anchor = Anchor.Middle, Y = LargeY };
        _largeProp = prop;
        _large = new Canvas { Order = CanvasOrders.Thing, TakesFocus = false, Children = [picture] };
        Stage.Current.Persistent.Add("Large thing").Add(_large);
    }

    /// <summary>It is gone, wherever it was.</summary>
    public void Remove(StageProp prop)
    {
        if (_largeProp == prop) HideLarge();
        foreach (StageThing thing in _things.FindAll(thing => thing.Prop == prop)) Remove(thing);
    }

    /// <summary>All that looks like this in the place is out of the way, until the scene is over.</summary>
    public void PutAway(Picture picture) => PutAway(thing => thing.Name == picture.Name);

    /// <summary>The same with what stands here: a table and its chairs.</summary>
    public void PutAway(Vector2 spot) => PutAway(thing =>
        thing.Get<Sprite>() is { Picture: not null, Layer: Layer.Standing, Lift: 0 } && Vector2.Distance(thing.Foot, spot) < Reach);

    private void PutAway(Func<SceneObject, bool> isMeant)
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
        foreach (StageThing thing in _things) thing.Object.Destroy();
        _things.Clear();
    }

    /// <summary>The one that he holds, or a new one.</summary>
    private StageThing Find(StageProp prop, CutscenePawn holder) =>
        _things.Find(thing => thing.Prop == prop && thing.Holder == holder) ?? Add(prop);

    /// <summary>The one that stands somewhere, or a new one.</summary>
    internal StageThing FindFree(StageProp prop) => _things.Find(thing => thing.Prop == prop && thing.Holder is null) ?? Add(prop);

    internal StageThing Add(StageProp prop)
    {
        StageThing thing = Stage.Current.Persistent.Add("Thing").Add(new StageThing(prop));
        _things.Add(thing);
        return thing;
    }

    private void Remove(StageThing thing)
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
