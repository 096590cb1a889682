using System.Collections;
using System.Numerics;
using actor;
using environment;

namespace cutscene;

/// <summary>A prop in a cutscene. It stands on the ground, or moves with the actor who holds it.</summary>
internal sealed class StagePropObject(StageProp prop) : Component
{
    private const float AppearSeconds = 0.2f;
    private const float GiveSeconds = 0.6f;
    private const float Arc = 0.7f;

    private const float SlideSpeed = 2.2f;

    // A dropped prop bounces as high as it has fallen, within these limits.
    private const float BounceSeconds = 0.9f, LowestBounce = 0.15f, HighestBounce = 1.1f;

    // Height of the prop's middle above the head that carries it.
    private const float OverHead = 0.3f;

    // How fast the prop moves when its holder changes his grip: fraction of the remaining distance per second.
    private const float LiftPace = 5;

    private readonly Sprite _sprite = new() { Picture = prop.Picture, Tint = Color.White.Fade(0) };
    private SceneObject _drawing = null!;
    private float _opacity;
    private Carrying _how;
    private Vector3 _offsetLeft;

    public StageProp Prop { get; private set; } = prop;
    public CutscenePawn? Holder { get; private set; }

    public bool IsMirrored { set => _sprite.IsMirrored = value; }

    /// <summary>Places the prop.</summary>
    public void Stand(Vector2 at, float lift = 0)
    {
        Holder = null;
        Object.Position = new Vector3(at, 0);
        // Pictures of a place have their origin at the foot, icons of items in a corner.
        if (Prop.Item is null) Draw(scale: 1, default, lift);
        else Draw(Prop.Scale, new Vector2(Prop.Picture.Bounds.Middle.X, Prop.Picture.Bounds.Bottom), lift);
    }

    /// <summary>Changes the picture, with the lights that belong to it.</summary>
    public void Become(StageProp next)
    {
        Prop = next;
        _sprite.Picture = next.Picture;
        foreach (SceneObject light in _drawing.Children.ToArray()) light.Destroy();
        PlaceLights.Add(_sprite, next.Picture);
    }

    /// <summary>Gives the prop to an actor.</summary>
    public void GoTo(CutscenePawn holder, Carrying how = Carrying.Beside)
    {
        Vector3? before = Holder == holder ? PlaceAt(holder) + _offsetLeft : null;
        (Holder, _how) = (holder, how);
        _offsetLeft = before - PlaceAt(holder) ?? default;
        Float(PlaceAt(holder) + _offsetLeft);
    }

    /// <summary>Drops the prop, which bounces to this point.</summary>
    public IEnumerator BounceTo(Vector2 at, float lift = 0)
    {
        Vector3 from = Holder is { } owner ? PlaceAt(owner) : new Vector3(Object.Foot, 0);
        Vector3 to = new(at, lift + Prop.HeightInHand / 2);
        float height = Math.Clamp(from.Z - to.Z, LowestBounce, HighestBounce);
        Holder = null;
        for (float share = 0; share < 1; share += Stage.DeltaSeconds / BounceSeconds)
        {
            float jump = MathF.Abs(MathF.Sin(share * 3 * MathF.PI)) * (1 - share) * height;
            Float(Vector3.Lerp(from, to, share) with { Z = float.Lerp(from.Z, to.Z, MathF.Min(1, share * 3)) + jump });
            yield return null;
        }
        Float(to);
    }

    /// <summary>Slides the prop over the floor.</summary>
    public IEnumerator SlideTo(Vector2 at)
    {
        Vector2 from = Object.Foot;
        float seconds = Vector2.Distance(from, at) / SlideSpeed;
        for (float passed = 0; passed < seconds; passed += Stage.DeltaSeconds)
        {
            Object.Position = new Vector3(Vector2.Lerp(from, at, Ease.InOut(passed / seconds)), 0);
            yield return null;
        }
        Object.Position = new Vector3(at, 0);
    }

    /// <summary>Moves the prop to another actor.</summary>
    public IEnumerator PassTo(CutscenePawn receiver)
    {
        Vector3 from = Holder is { } giver ? PlaceAt(giver) : new Vector3(Object.Foot, 0);
        Holder = null;
        if (_how == Carrying.OnHead) _how = Carrying.Beside; // a receiver doesn't put it on his head
        for (float share = 0; share < 1; share += Stage.DeltaSeconds / GiveSeconds)
        {
            Vector3 to = PlaceAt(receiver), middle = Vector3.Lerp(from, to, share);
            float near = MathF.Min(from.Y, to.Y); // or a counter between them would hide it
            Float(new Vector3(middle.X, near, middle.Z + middle.Y - near + Arc * MathF.Sin(share * MathF.PI)));
            yield return null;
        }
        GoTo(receiver, _how);
    }

    protected override void OnCreate()
    {
        _drawing = Object.AddChild("drawing");
        _drawing.Add(_sprite);
        PlaceLights.Add(_sprite, Prop.Picture); // also while an actor carries it
    }

    protected override void OnUpdate()
    {
        _opacity = MathF.Min(1, _opacity + Stage.DeltaSeconds / AppearSeconds);
        _sprite.Tint = Color.White.Fade(Holder is { IsOnStage: false } ? 0 : _opacity);
        _offsetLeft -= _offsetLeft * MathF.Min(1, LiftPace * Stage.DeltaSeconds);
        if (Holder is { IsOnStage: true }) Float(PlaceAt(Holder) + _offsetLeft);
    }

    private Vector3 PlaceAt(CutscenePawn holder) => _how switch
    {
        Carrying.OnHead => At(holder, new Vector3(0, HeldItemPosition.Place.Y, holder.Body.Height + OverHead)),
        Carrying.InHand when holder.Transform.Get<PersonFigure>() is { } figure =>
            new Vector3(holder.Locomotion.Position, 0) + HeldItemPosition.Below(figure.Hand, Prop.HeightInHand),
        _ => HandOf(holder),
    };

    private static Vector3 HandOf(CutscenePawn holder) => At(holder, HeldItemPosition.Place);

    private static Vector3 At(CutscenePawn holder, Vector3 place)
    {
        Vector3 side = new(holder.Locomotion.FaceDirection.ToVector().X, 1, 1);
        return new Vector3(holder.Locomotion.Position, 0) + place * side;
    }

    /// <param name="middle">Position of the picture's middle: a point on the ground, and the height above it.</param>
    private void Float(Vector3 middle)
    {
        Object.Position = new Vector3(middle.X, middle.Y, 0);
        Draw(Prop.ScaleInHand, Prop.Picture.Bounds.Middle, middle.Z);
    }

    /// <summary>Draws the picture so that this point of it is at the given height above the prop's position.</summary>
    private void Draw(float scale, Vector2 point, float height = 0)
    {
        Vector2 shift = point * scale / WorldDrawable.DrawingUnits;
        _drawing.LocalScale = new Vector2(scale);
        _drawing.LocalPosition = new Vector3(-shift.X, 0, 0);
        Lift(height + shift.Y, scale);
    }

    /// <summary>Sets the height, also for the lights of the prop.</summary>
    private void Lift(float height, float scale)
    {
        float rise = height - _sprite.Lift;
        if (rise == 0) return;

        _sprite.Lift = height;
        for (int i = 0; i < _drawing.Children.Count; i++)
        {
            SceneObject light = _drawing.Children[i];
            if (light.Get<Sprite>() is { } cover) cover.Lift = height;
            else light.LocalPosition += new Vector3(0, rise / scale, 0);
        }
    }
}
