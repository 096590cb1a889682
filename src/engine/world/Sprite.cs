using System.Numerics;

namespace engine;

/// <summary>One picture in the world. The origin of its drawing is at the object's position.</summary>
public sealed class Sprite : WorldDrawable
{
    // Largest distance of a moving picture from its foot, in world units.
    private const float Reach = 12;

    private Picture? _lastDrawn;

    /// <summary>Null for an invisible object that can still be clicked.</summary>
    public Picture? Picture { get; set; }

    /// <summary>How the picture moves by itself, or null. An animation can have pictures of its own.</summary>
    public PictureAnimation? Animation { get; set; }

    /// <summary>How startled the animal is, if the sprite shows a shy one.</summary>
    public Fright Fright { get; set; }

    internal override bool HasShadow => Picture is not null && base.HasShadow;

    /// <summary>Bounds of the upright picture relative to its foot, in world units. The corner is the lower left one.</summary>
    internal Rect UprightBounds
    {
        get
        {
            Rect bounds = Picture!.Bounds;
            var corner = new Vector2(IsMirrored ? -bounds.Right : bounds.X, -bounds.Bottom);
            return new Rect(corner / DrawingUnits + new Vector2(0, Lift), bounds.Size / DrawingUnits);
        }
    }

    /// <summary>Adds a child object with another picture in front of this one, or behind it if the depth is positive.</summary>
    public Sprite AddPicture(string name, Picture? picture, float depth = 0)
    {
        SceneObject child = Object.AddChild(name);
        child.LocalPosition = new Vector3(0, 0, depth);
        return child.Add(new Sprite { Picture = picture, Layer = Layer, Order = Order, Lift = Lift, IsMirrored = IsMirrored });
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _lastDrawn = null; // may be reused with another picture
    }

    internal override void Draw(DrawList list, in View view)
    {
        if (Animation is not null) DrawAnimation(Animation, list, view);
        else if (Picture is not null) DrawStill(Picture, list, view);
        else _lastDrawn = null;
    }

    /// <summary>
    /// Draws a picture that doesn't move. Until it has pixels, the previous picture stays visible, or the sprite would vanish for a
    /// moment.
    /// </summary>
    private void DrawStill(Picture picture, DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        if (picture.HasPixels) _lastDrawn = picture;
        else if (_lastDrawn is { HasPixels: true }) DrawPicture(_lastDrawn, list, view, toPixels, Tint);
        DrawPicture(picture, list, view, toPixels, Tint); // without pixels, this only requests them
    }

    /// <summary>Requests pixels of one size only, even while the picture grows and shrinks.</summary>
    private void DrawAnimation(PictureAnimation animation, DrawList list, in View view)
    {
        Matrix3x2 toPixels = ToPixels(view);
        if (Tint.A <= 0 || !view.IsNear(toPixels.Translation, Reach * view.PixelsPerUnit)) return;

        float pixelsPerUnit = view.PixelsPerUnit / DrawingUnits * animation.RelativeResolution;
        animation.RequestPictures(pixelsPerUnit);
        World world = Stage.World;
        var context = new AnimationContext(Stage.Now, Object.Position, IsMirrored, world.WindStrength, world.ClockMinutes, Fright);
        for (int i = 0; i < animation.count; i++)
        {
            if (animation.Evaluate(context, i, Picture) is not { } copy) continue;

            Matrix3x2 copyToPixels = copy.Pose * toPixels;
            Rect bounds = copy.Picture.Bounds;
            if (!view.IsNear(Vector2.Transform(bounds.Center, copyToPixels), bounds.Size.Length() * pixelsPerUnit)) continue;
            if (copy.Picture.PixelsAt(pixelsPerUnit) is not { } pixels) continue;
            list.AddQuad(pixels.Region, copyToPixels, pixels.Bounds, Tint.Fade(copy.Opacity));
        }
    }
}
