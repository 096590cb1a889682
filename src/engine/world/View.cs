using System.Numerics;

namespace engine;

/// <summary>
/// The part of the world that the window shows: pixels per world unit, and the position of the world's 0,0 in the window.
/// </summary>
public readonly record struct View(Vector2 WindowSize, float PixelsPerUnit, Vector2 Origin)
{
    /// <summary>Transform from the world to the window.</summary>
    public Matrix3x2 Matrix => new(PixelsPerUnit, 0, 0, -PixelsPerUnit, Origin.X, Origin.Y);

    /// <summary>The visible area in world units. Its corner is the lower left one.</summary>
    public Rect Area => new(ToWorld(new Vector2(0, WindowSize.Y)), WindowSize / PixelsPerUnit);

    public Vector2 ToPixels(Vector2 point) => new(Origin.X + point.X * PixelsPerUnit, Origin.Y - point.Y * PixelsPerUnit);
    public Vector2 ToWorld(Vector2 pixels) => new((pixels.X - Origin.X) / PixelsPerUnit, (Origin.Y - pixels.Y) / PixelsPerUnit);

    /// <summary>
    /// Whether a circle is in the window or near it. The margin leaves room for long shadows, and time to rasterize pictures.
    /// </summary>
    public bool IsNear(Vector2 pixels, float radius)
    {
        float reach = radius + WindowSize.Y / 3;
        return pixels.X > -reach && pixels.Y > -reach && pixels.X < WindowSize.X + reach && pixels.Y < WindowSize.Y + reach;
    }

    /// <summary>
    /// The view around a point, with a visible height in world units. The world is aligned to whole pixels, or it would shimmer while
    /// the camera moves. <paramref name="fixedPoint"/> is the point that keeps still in the window, such as a person with whom the
    /// camera moves.
    /// </summary>
    public static View Around(Vector2 center, Vector2 fixedPoint, float height, Vector2 windowSize)
    {
        float pixelsPerUnit = windowSize.Y / height;
        // In the world y runs up, in the window down.
        var flipY = new Vector2(1, -1);
        Vector2 fixedPixel = RoundToPixels(windowSize / 2 + (fixedPoint - center) * flipY * pixelsPerUnit);
        return new View(windowSize, pixelsPerUnit, fixedPixel - RoundToPixels(fixedPoint * flipY * pixelsPerUnit));
    }

    /// <summary>Rounds to whole pixels. Halves are always rounded up, so that the result doesn't depend on the camera.</summary>
    public static Vector2 RoundToPixels(Vector2 pixels) => new(MathF.Floor(pixels.X + 0.5f), MathF.Floor(pixels.Y + 0.5f));
}
