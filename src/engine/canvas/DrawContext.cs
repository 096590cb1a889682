using System.Numerics;

namespace engine;

/// <summary>Draws an element. Positions are in the element's own units, from its upper left corner.</summary>
public readonly struct DrawContext
{
    internal DrawContext(DrawList list, in Matrix3x2 toWindow, float pixelsPerUnit, double now)
    {
        List = list;
        ToWindow = toWindow;
        PixelsPerUnit = pixelsPerUnit;
        Now = now;
    }

    public DrawList List { get; }
    public Matrix3x2 ToWindow { get; private init; }

    /// <summary>Scale of the canvas. Animations that scale or turn an element don't change it.</summary>
    public float PixelsPerUnit { get; }

    /// <summary>Tint and opacity of the element, combined with those of its parents.</summary>
    public Color Tint { get; private init; } = Color.White;

    /// <summary>Time of the stage, for animations.</summary>
    public double Now { get; }

    public void Fill(Rect area, Color color) => List.Fill(ToPixels(area, out Matrix3x2 toWindow), toWindow, color * Tint);

    public void Draw(UIPicture picture, Rect area, Color color) => picture.Draw(this, area, color * Tint);
    public void Draw(UIPicture picture, Rect area) => picture.Draw(this, area, Tint);

    public void Draw(TextBlock text, Vector2 corner) =>
        text.Draw(List, Matrix3x2.CreateTranslation(corner) * ToWindow, Tint, PixelsPerUnit);

    public DrawContext Faded(float opacity) => this with { Tint = Tint.Fade(opacity) };
    public DrawContext Moved(Vector2 offset) => this with { ToWindow = Matrix3x2.CreateTranslation(offset) * ToWindow };
    public DrawContext Scaled(float scale, Vector2 center) =>
        scale == 1 ? this : this with { ToWindow = Matrix3x2.CreateScale(scale, center) * ToWindow };

    /// <summary>Mirrors left and right at this x position.</summary>
    public DrawContext Mirrored(float x) => this with { ToWindow = Matrix3x2.CreateScale(-1, 1, new Vector2(x, 0)) * ToWindow };

    /// <summary>Returns the rectangle of whole window pixels that an area takes.</summary>
    public Rect WindowBounds(Rect area)
    {
        Vector2 corner = Vector2.Transform(area.Corner, ToWindow), oppositeCorner = Vector2.Transform(area.Corner + area.Size, ToWindow);
        return RectBetween(Vector2.Min(corner, oppositeCorner), Vector2.Max(corner, oppositeCorner));
    }

    /// <summary>
    /// Rounds an area to whole pixels, and returns the transform from these to the window. Areas that touch each other still do
    /// so afterwards.
    /// </summary>
    public Rect ToPixels(Rect area, out Matrix3x2 toWindow)
    {
        // Neither scaled nor turned nor mirrored: these pixels are the window's own.
        if (ToWindow.M11 == PixelsPerUnit && ToWindow.M22 == PixelsPerUnit && ToWindow.M12 == 0)
        {
            toWindow = Matrix3x2.Identity;
            return RectBetween(Vector2.Transform(area.Corner, ToWindow), Vector2.Transform(area.Corner + area.Size, ToWindow));
        }
        toWindow = Matrix3x2.CreateScale(1 / PixelsPerUnit) * ToWindow;
        return RectBetween(area.Corner * PixelsPerUnit, (area.Corner + area.Size) * PixelsPerUnit);
    }

    internal DrawContext ForChild(in Matrix3x2 transform, Color tint) => this with { ToWindow = transform * ToWindow, Tint = Tint * tint };

    private static Rect RectBetween(Vector2 from, Vector2 to)
    {
        from = Round(from);
        return new Rect(from, Round(to) - from);
    }

    // Adds a little more than a half. Two edges that meet at half a pixel can differ by a rounding error, and must go to the same
    // side.
    private static Vector2 Round(Vector2 pixels) => new(MathF.Floor(pixels.X + 0.51f), MathF.Floor(pixels.Y + 0.51f));
}
