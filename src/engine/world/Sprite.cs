using System.Numerics;

namespace engine;

/// <summary>One picture in the world. The drawing's 0,0 stands where its object stands.</summary>
public sealed class Sprite : Thing
{
    /// <summary>Without one it is not seen, but can still be touched.</summary>
    public Picture? Picture { get; set; }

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

    internal override void Draw(DrawList list, in View view)
    {
        if (Picture is not null) Draw(Picture, list, view, ToPixels(view), Tint);
    }
}
