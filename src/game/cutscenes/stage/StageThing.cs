using System.Collections;
using System.Numerics;
using actor;

namespace cutscene;

/// <summary>
/// A thing in a scene. It stands somewhere, or floats beside whoever holds it: nobody needs hands for it.
/// </summary>
internal sealed class StageThing(StageProp prop) : Component
{
    private const float AppearSeconds = 0.2f;
    private const float GiveSeconds = 0.6f;
    private const float Arc = 0.7f;

    // From the feet of whoever holds it: aside, a little before him, and so high.
    private static readonly Vector3 s_hand = new(1.05f, -0.02f, 1.5f);

    private readonly Sprite _sprite = new() { Picture = prop.Picture };
    private SceneObject _drawing = null!;
    private float _clearness;

    public StageProp Prop => prop;
    public CutscenePawn? Holder { get; private set; }

    /// <summary>It stands there from now on.</summary>
    public void Stand(Vector2 at, float lift = 0)
    {
        Holder = null;
        Object.Position = new Vector3(at, 0);
        // What belongs into a place is drawn from its foot, an item from a corner.
        if (prop.Item is null) Draw(scale: 1, default, lift);
        else Draw(prop.Scale, new Vector2(prop.Picture.Bounds.Middle.X, prop.Picture.Bounds.Bottom), lift);
    }

    /// <summary>He has it from now on.</summary>
    public void GoTo(CutscenePawn holder)
    {
        Holder = holder;
        Float(HandOf(holder));
    }

    /// <summary>It goes over to somebody else.</summary>
    public IEnumerator PassTo(CutscenePawn receiver)
    {
        Vector3 from = Holder is { } giver ? HandOf(giver) : new Vector3(Object.Foot, 0);
        Holder = null;
        for (float share = 0; share < 1; share += Stage.DeltaSeconds / GiveSeconds)
        {
            Float(Vector3.Lerp(from, HandOf(receiver), share) + new Vector3(0, 0, Arc * MathF.Sin(share * MathF.PI)));
            yield return null;
        }
        GoTo(receiver);
    }

    protected override void OnCreate()
    {
        _drawing = Object.AddChild("drawing");
        _drawing.Add(_sprite);
    }

    protected override void OnUpdate()
    {
        _clearness = MathF.Min(1, _clearness + Stage.DeltaSeconds / AppearSeconds);
        _sprite.Tint = Color.White.Fade(Holder is { IsOnStage: false } ? 0 : _clearness);
        if (Holder is { IsOnStage: true }) Float(HandOf(Holder));
    }

    private static Vector3 HandOf(CutscenePawn holder)
    {
        Vector3 side = new(holder.Locomotion.FaceDirection.ToVector().X, 1, 1);
        return new Vector3(holder.Locomotion.Position, 0) + s_hand * side;
    }

    /// <param name="middle">Where its middle is: above which point of the ground, and how high.</param>
    private void Float(Vector3 middle)
    {
        Object.Position = new Vector3(middle.X, middle.Y, 0);
        Draw(prop.ScaleInHand, prop.Picture.Bounds.Middle, middle.Z);
    }

    /// <summary>Shows this point of the drawing right above the ground where it is, so high.</summary>
    private void Draw(float scale, Vector2 point, float height = 0)
    {
        Vector2 shift = point * scale / Thing.DrawingUnits;
        _drawing.LocalScale = new Vector2(scale);
        _drawing.LocalPosition = new Vector3(-shift.X, 0, 0);
        _sprite.Lift = height + shift.Y;
    }
}
