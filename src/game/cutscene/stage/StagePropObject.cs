using System.Collections;
using System.Numerics;
using actor;
using environment;

namespace cutscene;

/// <summary>A prop in a cutscene. It stands on the ground, or moves with the actor who holds it.</summary>
internal sealed class StagePropObject(StageProp prop) : Component
{
    private const float AppearSeconds = 0.2f;

    // Duration and height of the arc in which a prop moves to another actor.
    private const float PassSeconds = 0.6f, ArcHeight = 0.7f;

    private const float SlideSpeed = 2.2f;

    // Duration and number of all bounces of a dropped prop. It bounces as high as it has fallen, within these limits.
    private const float BounceSeconds = 0.9f;
    private const int BounceCount = 3;
    private const float MinBounceHeight = 0.15f, MaxBounceHeight = 1.1f;

    // Height of the prop's middle above the head that carries it.
    private const float HeadDistance = 0.3f;

    // How fast the prop moves when its holder changes his grip: fraction of the remaining distance per second.
    private const float GripChangeRate = 5;

    private readonly Sprite _sprite = new() { Picture = prop.Picture, Tint = Color.White.Fade(0) };
    private SceneObject _drawing = null!;
    private float _opacity;
    private Carrying _carrying;

    // Distance to the position in the holder's grip, while the prop is still moving there.
    private Vector3 _remainingOffset;

    // Whether an actor holds the prop or has dropped it. A large picture is then scaled down, and `_height` is that of its middle.
    private bool _hasHeldSize;

    // Height above the ground, of the foot or the middle.
    private float _height;

    // How far the lamps are raised within the drawing. Its scale applies to them, but not to the lift of sprites.
    private float _lampRise;

    public StageProp Prop { get; private set; } = prop;
    public CutscenePawn? Holder { get; private set; }

    public bool IsMirrored { set => _sprite.IsMirrored = value; }

    // Pictures of a place have their origin at the foot, icons of items in a corner.
    private Vector2 Foot => Prop.Item is null ? Vector2.Zero : new Vector2(Prop.Picture.Bounds.Center.X, Prop.Picture.Bounds.Bottom);

    /// <summary>Places the prop on the ground, or above it by this height in world units.</summary>
    public void PlaceOnGround(Vector2 at, float lift = 0)
    {
        Holder = null;
        Object.Position = new Vector3(at, 0);
        _hasHeldSize = false;
        _height = lift;
        UpdateDrawing();
    }

    /// <summary>Changes the picture, with the lights that belong to it.</summary>
    public void SetProp(StageProp next)
    {
        bool isDropped = _hasHeldSize && Holder is null;
        if (isDropped) _height += (next.HeightInHand - Prop.HeightInHand) / 2; // keeps the foot where it is
        Prop = next;
        _sprite.Picture = next.Picture;
        foreach (SceneObject light in _drawing.Children.ToArray()) light.Destroy();
        _sprite.Lift = _lampRise = 0; // the new lights begin at the ground
        PlaceLights.Add(_sprite, next.Picture);
        UpdateDrawing();
    }

    /// <summary>Gives the prop to an actor. If he has it already, it moves gradually to the new grip.</summary>
    public void GiveTo(CutscenePawn holder, Carrying carrying = Carrying.Beside)
    {
        bool changesGrip = Holder == holder;
        Vector3 previousCenter = GetHeldCenter(holder, _carrying) + _remainingOffset;
        Vector3 newCenter = GetHeldCenter(holder, carrying);
        Holder = holder;
        _carrying = carrying;
        _remainingOffset = changesGrip ? previousCenter - newCenter : Vector3.Zero;
        SetCenter(newCenter + _remainingOffset);
    }

    /// <summary>Drops the prop, which bounces to this point.</summary>
    public IEnumerator BounceTo(Vector2 at, float lift = 0)
    {
        Vector3 from = Holder is { } holder ? GetHeldCenter(holder, _carrying) : new Vector3(Object.Position2D, 0);
        Vector3 to = new(at, lift + Prop.HeightInHand / 2);
        float height = Math.Clamp(from.Z - to.Z, MinBounceHeight, MaxBounceHeight);
        Holder = null;
        for (float progress = 0; progress < 1; progress += Stage.DeltaSeconds / BounceSeconds)
        {
            float bounces = progress * BounceCount;
            float jump = MathF.Abs(MathF.Sin(bounces * MathF.PI)) * (1 - progress) * height;
            float fall = float.Lerp(from.Z, to.Z, MathF.Min(1, bounces)); // on the ground after the first bounce
            SetCenter(Vector3.Lerp(from, to, progress) with { Z = fall + jump });
            yield return null;
        }
        SetCenter(to);
    }

    /// <summary>Slides the prop over the floor.</summary>
    public IEnumerator SlideTo(Vector2 at)
    {
        Vector2 from = Object.Position2D;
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
        Vector3 from = Holder is { } giver ? GetHeldCenter(giver, _carrying) : new Vector3(Object.Position2D, 0);
        Holder = null;
        if (_carrying == Carrying.OnHead) _carrying = Carrying.Beside; // a receiver doesn't put it on his head
        for (float progress = 0; progress < 1; progress += Stage.DeltaSeconds / PassSeconds)
        {
            Vector3 to = GetHeldCenter(receiver, _carrying);
            Vector3 center = Vector3.Lerp(from, to, progress);
            // Moves the prop forward to the nearer of the two actors, or a counter between them would hide it. To be seen at the same
            // position, it is raised by as much.
            float nearestY = MathF.Min(from.Y, to.Y);
            float arc = ArcHeight * MathF.Sin(progress * MathF.PI);
            SetCenter(new Vector3(center.X, nearestY, center.Z + (center.Y - nearestY) + arc));
            yield return null;
        }
        GiveTo(receiver, _carrying);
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
        _remainingOffset -= _remainingOffset * MathF.Min(1, GripChangeRate * Stage.DeltaSeconds);
        if (Holder is { IsOnStage: true }) SetCenter(GetHeldCenter(Holder, _carrying) + _remainingOffset);
    }

    private Vector3 GetHeldCenter(CutscenePawn holder, Carrying carrying) => carrying switch
    {
        Carrying.OnHead => GetRelativePosition(holder, new Vector3(0, HeldItemPosition.Floating.Y, holder.Body.Height + HeadDistance)),
        Carrying.InHand when holder.Transform.Get<PersonFigure>() is { } figure =>
            new Vector3(holder.Locomotion.Position, 0) + HeldItemPosition.HangingFrom(figure.HandPosition, Prop.HeightInHand),
        _ => GetHandPosition(holder),
    };

    private static Vector3 GetHandPosition(CutscenePawn holder) => GetRelativePosition(holder, HeldItemPosition.Floating);

    private static Vector3 GetRelativePosition(CutscenePawn holder, Vector3 offset)
    {
        offset.X *= holder.Locomotion.FaceDirection.ToVector().X;
        return new Vector3(holder.Locomotion.Position, 0) + offset;
    }

    /// <param name="center">Position of the picture's middle: a point on the ground, and the height above it.</param>
    private void SetCenter(Vector3 center)
    {
        Object.Position = new Vector3(center.X, center.Y, 0);
        _hasHeldSize = true;
        _height = center.Z;
        UpdateDrawing();
    }

    /// <summary>Scales the picture, and places its foot or middle above the prop's position.</summary>
    private void UpdateDrawing()
    {
        float scale = _hasHeldSize ? Prop.ScaleInHand : Prop.Scale;
        Vector2 point = _hasHeldSize ? Prop.Picture.Bounds.Center : Foot;
        Vector2 shift = point * scale / WorldDrawable.DrawingUnits;
        _drawing.LocalScale = new Vector2(scale);
        _drawing.LocalPosition = new Vector3(-shift.X, 0, 0);
        SetLift(_height + shift.Y, scale);
    }

    /// <summary>Raises the picture above the ground by this height, with the lights of the prop.</summary>
    private void SetLift(float lift, float scale)
    {
        float lampRise = lift / scale;
        if (lift == _sprite.Lift && lampRise == _lampRise) return;

        _sprite.Lift = lift;
        for (int i = 0; i < _drawing.Children.Count; i++)
        {
            SceneObject light = _drawing.Children[i];
            if (light.Get<Sprite>() is { } lightSprite) lightSprite.Lift = lift;
            else light.LocalPosition += new Vector3(0, lampRise - _lampRise, 0);
        }
        _lampRise = lampRise;
    }
}
