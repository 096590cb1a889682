using System.Numerics;

namespace engine;

/// <summary>What an element paints itself with: in its own units, from its upper left corner.</summary>
public readonly struct Brush
{
    internal Brush(DrawList list, in Matrix3x2 toWindow, float pixelsPerUnit, double now)
    {
        List = list;
        ToWindow = toWindow;
        PixelsPerUnit = pixelsPerUnit;
        Now = now;
    }

    public DrawList List { get; }
    public Matrix3x2 ToWindow { get; private init; }

    /// <summary>How large the canvas is drawn. Things that grow or turn for a moment don't change it.</summary>
    public float PixelsPerUnit { get; }

    /// <summary>Tint and opacity of all that the element stands in, and its own.</summary>
    public Color Tint { get; private init; } = Color.White;

    /// <summary>The stage's time, for whatever moves by itself.</summary>
    public double Now { get; }

    public void Fill(Rect place, Color color) => List.Fill(ToPixels(place, out Matrix3x2 toWindow), toWindow, color * Tint);

    public void Draw(Piece piece, Rect place, Color color) => piece.Draw(this, place, color * Tint);
    public void Draw(Piece piece, Rect place) => piece.Draw(this, place, Tint);

    public void Draw(TextBlock text, Vector2 corner) =>
        text.Draw(List, Matrix3x2.CreateTranslation(corner) * ToWindow, Tint, PixelsPerUnit);

    public Brush Faded(float opacity) => this with { Tint = Tint.Fade(opacity) };
    public Brush Moved(Vector2 by) => this with { ToWindow = Matrix3x2.CreateTranslation(by) * ToWindow };
    public Brush Scaled(float scale, Vector2 about) =>
        scale == 1 ? this : this with { ToWindow = Matrix3x2.CreateScale(scale, about) * ToWindow };

    /// <summary>Left and right change places about this line.</summary>
    public Brush Mirrored(float x) => this with { ToWindow = Matrix3x2.CreateScale(-1, 1, new Vector2(x, 0)) * ToWindow };

    /// <summary>The pixels of the window between the corners of a place.</summary>
    public Rect Bounds(Rect place)
    {
        Vector2 one = Vector2.Transform(place.Corner, ToWindow), other = Vector2.Transform(place.Corner + place.Size, ToWindow);
        return Between(Vector2.Min(one, other), Vector2.Max(one, other));
    }

    /// <summary>
    /// The place in whole pixels, and what brings them to the window. Neighbours that touch still do so afterwards.
    /// </summary>
    public Rect ToPixels(Rect place, out Matrix3x2 toWindow)
    {
        if (ToWindow.M11 == PixelsPerUnit && ToWindow.M22 == PixelsPerUnit && ToWindow.M12 == 0)
        {
            toWindow = Matrix3x2.Identity;
            return Between(Vector2.Transform(place.Corner, ToWindow), Vector2.Transform(place.Corner + place.Size, ToWindow));
        }
        toWindow = Matrix3x2.CreateScale(1 / PixelsPerUnit) * ToWindow;
        return Between(place.Corner * PixelsPerUnit, (place.Corner + place.Size) * PixelsPerUnit);
    }

    internal Brush Inside(in Matrix3x2 own, Color tint) => this with { ToWindow = own * ToWindow, Tint = Tint * tint };

    private static Rect Between(Vector2 from, Vector2 to)
    {
        from = Round(from);
        return new Rect(from, Round(to) - from);
    }

    // A little more than a half: edges that meet at half a pixel, each reckoned in its own way, go to the same side.
    private static Vector2 Round(Vector2 pixels) => new(MathF.Floor(pixels.X + 0.51f), MathF.Floor(pixels.Y + 0.51f));
}
