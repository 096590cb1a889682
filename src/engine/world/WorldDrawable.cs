using System.Numerics;

namespace engine;

/// <summary>
/// Base class of everything that is drawn or clicked in the world. Sorted by the foot, which is its object's position: lower on the
/// screen is in front. With equal feet, the object created last is in front, such as a teapot on its table.
/// </summary>
public abstract class WorldDrawable : Component
{
    /// <summary>Drawing units per world unit.</summary>
    public const float DrawingUnits = 25;

    private long _creationIndex;

    public Layer Layer { get; set; } = Layer.Standing;

    /// <summary>Sorted before the foot: within a layer, a higher order is in front.</summary>
    public int Order { get; set; }

    /// <summary>Height above the foot at which the object is drawn, as for a clock on the wall or a jump.</summary>
    public float Lift { get; set; }
    public bool IsMirrored { get; set; }
    public Color Tint { get; set; } = Color.White;

    /// <summary>
    /// Whether night and lamps change how the object looks. Unlit objects, such as rain or a heart over a head, are drawn above all
    /// others.
    /// </summary>
    public bool IsLit { get; set; } = true;

    /// <summary>
    /// Hit area for the pointer. Touches are reported to <see cref="ITouchable"/> components of its object and of the parents.
    /// </summary>
    public Shape? TouchShape { get; set; }

    /// <summary>Position of the object in this frame.</summary>
    internal Vector3 Foot { get; private set; }

    /// <summary>Whether the <see cref="Sun"/> casts its shadow onto the ground.</summary>
    internal virtual bool HasShadow => Layer == Layer.Standing && IsLit;

    protected override void OnCreate() => _creationIndex = Stage.World.NextCreationIndex();
    protected override void OnEnable() => Stage.World.Add(this);
    protected override void OnDisable() => Stage.World.Remove(this);

    internal abstract void Draw(DrawList list, in View view);

    internal void UpdateFoot() => Foot = Object.Position;

    internal bool IsInFrontOf(WorldDrawable other)
    {
        if (Layer != other.Layer) return Layer > other.Layer;
        if (IsLit != other.IsLit) return !IsLit;
        if (Order != other.Order) return Order > other.Order;
        if (Foot.Y != other.Foot.Y) return Foot.Y < other.Foot.Y;
        if (Foot.Z != other.Foot.Z) return Foot.Z < other.Foot.Z;
        return _creationIndex > other._creationIndex;
    }

    internal bool IsTouchedAt(Vector2 point) =>
        TouchShape is { } shape && shape.Contains(point - new Vector2(Object.Position.X, Object.Position.Y + Lift));

    /// <summary>
    /// Transform from the drawing to the window. The origin is rounded to whole pixels, or the picture would be blurred.
    /// </summary>
    private protected Matrix3x2 ToPixels(in View view)
    {
        Matrix3x2 upright = Matrix3x2.CreateScale(IsMirrored ? -1 / DrawingUnits : 1 / DrawingUnits, -1 / DrawingUnits);
        Matrix3x2 toPixels = upright * Object.ToWorld * Matrix3x2.CreateTranslation(0, Lift) * view.Matrix;
        toPixels.Translation = View.RoundToPixels(toPixels.Translation);
        return toPixels;
    }

    /// <summary>
    /// Draws a picture if it is near the view and has pixels for this size. Otherwise, they are requested for one of the next frames.
    /// </summary>
    private protected static void DrawPicture(Picture picture, DrawList list, in View view, in Matrix3x2 toPixels, Color tint,
        float relativeResolution = 1)
    {
        if (tint.A <= 0) return; // invisible, such as lamps by day

        float pixelsPerUnit = new Vector2(toPixels.M11, toPixels.M12).Length();
        if (!IsNear(picture, view, toPixels, pixelsPerUnit)) return;

        if (picture.Sections is []) DrawPixels(picture.PixelsAt(pixelsPerUnit * relativeResolution), list, toPixels, tint);
        foreach (Picture section in picture.Sections)
        {
            // Requested off-screen, too, so that the ground is there when the camera arrives.
            PicturePixels? pixels = section.PixelsAt(pixelsPerUnit * relativeResolution);
            if (IsNear(section, view, toPixels, pixelsPerUnit)) DrawPixels(pixels, list, toPixels, tint);
        }
    }

    private static bool IsNear(Picture picture, in View view, in Matrix3x2 toPixels, float pixelsPerUnit) =>
        view.IsNear(Vector2.Transform(picture.Bounds.Center, toPixels), picture.Bounds.Size.Length() / 2 * pixelsPerUnit);

    private static void DrawPixels(PicturePixels? pixels, DrawList list, in Matrix3x2 toPixels, Color tint)
    {
        if (pixels is { } found) list.AddQuad(found.Region, toPixels, found.Bounds, tint);
    }
}

/// <summary>From back to front: flat on the ground, upright on it, and always in front.</summary>
public enum Layer { Ground, Standing, Front }
