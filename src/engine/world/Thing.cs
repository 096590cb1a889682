using System.Numerics;

namespace engine;

/// <summary>
/// What can be seen or touched in the world. Its foot is where its object stands: whoever stands lower on the screen is
/// in front. Equal feet keep the order in which they came, so that the teapot stands on its table.
/// </summary>
public abstract class Thing : Component
{
    /// <summary>Pictures are drawn for this many of their units in one of the world.</summary>
    public const float DrawingUnits = 25;

    private long _arrival;

    public Layer Layer { get; set; } = Layer.Standing;

    /// <summary>Counts before the foot: within its layer, a higher one is in front of a lower one.</summary>
    public int Order { get; set; }

    /// <summary>How far above its foot it is drawn: a clock on the wall, a chair on the roof, somebody who jumps.</summary>
    public float Lift { get; set; }
    public bool IsMirrored { get; set; }
    public Color Tint { get; set; } = Color.White;

    /// <summary>
    /// Whether night and lamps change how it looks. What shines by itself is above
    /// everything else: rain, a heart over a head.
    /// </summary>
    public bool IsLit { get; set; } = true;

    /// <summary>Where the pointer feels it: <see cref="ITouchable"/> components of its object, and of those above it, are told.</summary>
    public Shape? TouchShape { get; set; }

    /// <summary>Where its object stands in this frame.</summary>
    internal Vector3 Foot { get; private set; }

    /// <summary>Whether the sun lays its outline on the ground.</summary>
    internal virtual bool HasShadow => Layer == Layer.Standing && IsLit;

    protected override void OnCreate() => _arrival = Stage.World.CountArrival();
    protected override void OnEnable() => Stage.World.Add(this);
    protected override void OnDisable() => Stage.World.Remove(this);

    internal abstract void Draw(DrawList list, in View view);

    internal void FindFoot() => Foot = Object.Position;

    internal bool IsInFrontOf(Thing other)
    {
        if (Layer != other.Layer) return Layer > other.Layer;
        if (IsLit != other.IsLit) return !IsLit;
        if (Order != other.Order) return Order > other.Order;
        if (Foot.Y != other.Foot.Y) return Foot.Y < other.Foot.Y;
        if (Foot.Z != other.Foot.Z) return Foot.Z < other.Foot.Z;
        return _arrival > other._arrival;
    }

    internal bool IsTouchedAt(Vector2 point) =>
        TouchShape is { } shape && shape.Contains(point - new Vector2(Object.Position.X, Object.Position.Y + Lift));

    /// <summary>Turns a point of a drawing into one of the window. Its 0,0 stands on a whole pixel, or it would be blurred.</summary>
    private protected Matrix3x2 ToPixels(in View view)
    {
        Matrix3x2 upright = Matrix3x2.CreateScale(IsMirrored ? -1 / DrawingUnits : 1 / DrawingUnits, -1 / DrawingUnits);
        Matrix3x2 toPixels = upright * Object.ToWorld * Matrix3x2.CreateTranslation(0, Lift) * view.Matrix;
        toPixels.Translation = View.Whole(toPixels.Translation);
        return toPixels;
    }

    private protected static void Draw(Picture picture, DrawList list, in View view, in Matrix3x2 toPixels, Color tint, float density = 1)
    {
        if (tint.A <= 0) return; // lamps by day

        float pixelsPerUnit = new Vector2(toPixels.M11, toPixels.M12).Length();
        if (!IsNear(picture, view, toPixels, pixelsPerUnit)) return;

        if (picture.Sections is []) Lay(picture.At(pixelsPerUnit * density), list, toPixels, tint);
        else foreach (Picture section in picture.Sections)
        {
            var pixels = section.At(pixelsPerUnit * density); // also out of sight: without its ground she would walk over a hole
            if (IsNear(section, view, toPixels, pixelsPerUnit)) Lay(pixels, list, toPixels, tint);
        }
    }

    private static bool IsNear(Picture picture, in View view, in Matrix3x2 toPixels, float pixelsPerUnit) =>
        view.IsNear(Vector2.Transform(picture.Bounds.Middle, toPixels), picture.Bounds.Size.Length() / 2 * pixelsPerUnit);

    private static void Lay((Region Region, Rect Covers)? pixels, DrawList list, in Matrix3x2 toPixels, Color tint)
    {
        if (pixels is var (region, covers)) list.Quad(region, toPixels, covers, tint);
    }
}

/// <summary>What lies on the ground, what stands on it, and what is always in front.</summary>
public enum Layer { Ground, Standing, Front }
