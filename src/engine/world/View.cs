using System.Numerics;

namespace engine;

/// <summary>The part of the world that the window shows: where the world's 0,0 lies on it, and how large a unit is.</summary>
public readonly record struct View(Vector2 Window, float PixelsPerUnit, Vector2 Origin)
{
    /// <summary>Turns a point of the world into one of the window.</summary>
    public Matrix3x2 Matrix => new(PixelsPerUnit, 0, 0, -PixelsPerUnit, Origin.X, Origin.Y);

    /// <summary>In world units. Its corner is the lower left one.</summary>
    public Rect Area => new(ToWorld(new Vector2(0, Window.Y)), Window / PixelsPerUnit);

    public Vector2 ToPixels(Vector2 point) => new(Origin.X + point.X * PixelsPerUnit, Origin.Y - point.Y * PixelsPerUnit);
    public Vector2 ToWorld(Vector2 pixels) => new((pixels.X - Origin.X) / PixelsPerUnit, (Origin.Y - pixels.Y) / PixelsPerUnit);

    /// <summary>Whether a round thing is in the window, or its long shadow, or soon may be: its picture should be ready by then.</summary>
    public bool IsNear(Vector2 pixels, float radius)
    {
        float reach = radius + Window.Y / 3;
        return pixels.X > -reach && pixels.Y > -reach && pixels.X < Window.X + reach && pixels.Y < Window.Y + reach;
    }

    /// <summary>
    /// The view around a point. The world always stands on whole pixels, or it would shimmer while the camera glides.
    /// Somebody who keeps the same distance to the middle, walking along with the camera, stands still on the window:
    /// he is the <paramref name="steady"/> point.
    /// </summary>
    public static View Around(Vector2 middle, Vector2 steady, float height, Vector2 window)
    {
        float pixelsPerUnit = window.Y / height;
        var up = new Vector2(1, -1);
        Vector2 steadyOnWindow = Whole(window / 2 + (steady - middle) * up * pixelsPerUnit);
        return new View(window, pixelsPerUnit, steadyOnWindow - Whole(steady * up * pixelsPerUnit));
    }

    /// <summary>The nearest whole pixel; of two, always the same one, wherever the camera is.</summary>
    public static Vector2 Whole(Vector2 pixels) => new(MathF.Floor(pixels.X + 0.5f), MathF.Floor(pixels.Y + 0.5f));
}
