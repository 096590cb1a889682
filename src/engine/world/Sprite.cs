using System.Numerics;

namespace engine;

/// <summary>One picture in the world. The drawing's 0,0 stands where its object stands.</summary>
public sealed class Sprite : Thing
{
    // World units. Nothing that moves gets further away from its foot.
    private const float Reach = 12;

    private Picture? _seen;

    /// <summary>Without one it is not seen, but can still be touched.</summary>
    public Picture? Picture { get; set; }

    /// <summary>How it moves by itself, if it does. A motion can bring pictures of its own.</summary>
    public Motion? Motion { get; set; }

    /// <summary>Whether somebody has come too near, for animals that mind.</summary>
    public Fright Fright { get; set; }

    internal override bool HasShadow => Picture is not null && base.HasShadow;

    /// <summary>Its picture as it stands there, about its foot. Its corner is the lower left one.</summary>
    internal Rect Front
    {
        get
        {
            Rect bounds = Picture!.Bounds;
            var corner = new Vector2(IsMirrored ? -bounds.Right : bounds.X, -bounds.Bottom);
            return new Rect(corner / DrawingUnits + new Vector2(0, Lift), bounds.Size / DrawingUnits);
        }
    }

    /// <summary>Lays another picture on this one, or behind it. It goes and stays with this one.</summary>
    public Sprite Lay(string name, Picture? picture, float depth = 0)
    {
        SceneObject place = Object.AddChild(name);
        place.LocalPosition = new Vector3(0, 0, depth);
        return place.Add(new Sprite { Picture = picture, Layer = Layer, Order = Order, Lift = Lift, IsMirrored = IsMirrored });
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _seen = null; // it may come back as something else
    }

    internal override void Draw(DrawList list, in View view)
    {
        if (Motion is not null) Draw(Motion, list, view);
        else if (Picture is not null) Draw(Picture, list, view);
        else _seen = null;
    }

    /// <summary>While its picture has no pixels yet it looks as before: else it would be gone for a frame when it changes.</summary>
    private void Draw(Picture picture, DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        if (picture.HasPixels) _seen = picture;
        else if (_seen is { HasPixels: true }) Draw(_seen, list, view, toPixels, Tint);
        Draw(picture, list, view, toPixels, Tint);
    }

    /// <summary>Asks for pixels of one size, however it grows and shrinks.</summary>
    private void Draw(Motion motion, DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        if (Tint.A <= 0 || !view.IsNear(toPixels.Translation, Reach * view.PixelsPerUnit)) return;

        float pixelsPerUnit = view.PixelsPerUnit / DrawingUnits * motion.Density;
        motion.Prepare(pixelsPerUnit);
        var moment = new Moment(Stage.Now, Object.Position, IsMirrored, Stage.World.Storm, Stage.World.ClockMinutes, Fright);
        for (int i = 0; i < motion.count; i++)
        {
            if (motion.At(moment, i, Picture) is not var (picture, pose, opacity)) continue;

            Matrix3x2 posed = pose * toPixels;
            if (!view.IsNear(Vector2.Transform(picture.Bounds.Middle, posed), picture.Bounds.Size.Length() * pixelsPerUnit)) continue;
            if (picture.At(pixelsPerUnit) is { } pixels) list.Quad(pixels.Region, posed, pixels.Covers, Tint.Fade(opacity));
        }
    }
}
