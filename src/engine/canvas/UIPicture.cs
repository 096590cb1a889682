using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace engine;

/// <summary>
/// A picture that can be drawn in any size. With margins, it is a nine-patch: the margins keep their width, and the middle is
/// stretched or, for a pattern, repeated. Without margins, the whole picture is scaled and keeps its proportions.
/// </summary>
public sealed record UIPicture(Picture Picture, Edges Margins = default, bool RepeatsMiddle = false)
{
    [return: NotNullIfNotNull(nameof(picture))]
    public static implicit operator UIPicture?(Picture? picture) => picture is null ? null : new UIPicture(picture);

    public Vector2 Size => Picture.Bounds.Size;

    internal void Draw(in DrawContext context, Rect place, Color color)
    {
        if (Margins == default) DrawWhole(context, place, color);
        else DrawStretched(context, place, color);
    }

    private (Region Region, Rect Covers)? PixelsFor(DrawList list, float pixelsPerUnit, Color color)
    {
        var pixels = Picture.At(pixelsPerUnit);
        if (pixels is null) list.LeaveHole(color);
        return pixels;
    }

    private void DrawWhole(in DrawContext context, Rect place, Color color)
    {
        float growth = MathF.Min(place.Width / Size.X, place.Height / Size.Y);
        float pixelsPerUnit = context.PixelsPerUnit * growth;
        if (PixelsFor(context.List, pixelsPerUnit, color) is not var (region, covers)) return;

        Vector2 origin = place.Middle - Picture.Bounds.Middle * growth; // origin of the picture's pixels
        Vector2 pixel = context.ToPixels(new Rect(origin, default), out Matrix3x2 toWindow).Corner;
        context.List.Quad(region, toWindow, new Rect(pixel + covers.Corner * pixelsPerUnit, covers.Size * pixelsPerUnit), color);
    }

    private void DrawStretched(in DrawContext context, Rect place, Color color)
    {
        float pixelsPerUnit = context.PixelsPerUnit;
        if (PixelsFor(context.List, pixelsPerUnit, color) is not var (region, covers)) return;

        Vector2 density = region.Pixels.Size / covers.Size;
        var from = new Rect(region.Pixels.Corner + (Picture.Bounds.Corner - covers.Corner) * density, Size * density);
        Rect to = context.ToPixels(place, out Matrix3x2 toWindow);
        var fromX = new Cuts(from.X, from.Right, Margins.Left * density.X, Margins.Right * density.X);
        var fromY = new Cuts(from.Y, from.Bottom, Margins.Top * density.Y, Margins.Bottom * density.Y);
        var toX = new Cuts(to.X, to.Right, Margins.Left * pixelsPerUnit, Margins.Right * pixelsPerUnit);
        var toY = new Cuts(to.Y, to.Bottom, Margins.Top * pixelsPerUnit, Margins.Bottom * pixelsPerUnit);
        float copies = toX.Middle / ((Size.X - Margins.Size.X) * pixelsPerUnit);
        int repeats = RepeatsMiddle ? Math.Max(1, (int)MathF.Round(copies)) : 1;

        for (int part = 0; part < 9; part++)
        {
            int column = part % 3, row = part / 3;
            Region source = region with { Pixels = Cuts.Cell(fromX, fromY, column, row) };
            DrawSideBySide(context.List, source, toWindow, Cuts.Cell(toX, toY, column, row), column == 1 ? repeats : 1, color);
        }
    }

    private static void DrawSideBySide(DrawList list, in Region source, in Matrix3x2 toWindow, Rect place, int copies, Color color)
    {
        float x = place.X;
        for (int copy = 1; copy <= copies; copy++)
        {
            float right = MathF.Round(place.X + place.Width * copy / copies);
            if (right > x && place.Height > 0) list.Quad(source, toWindow, place with { X = x, Width = right - x }, color);
            x = right;
        }
    }

    /// <summary>
    /// Positions at which a picture is cut along one axis. They are whole pixels, as there would be visible seams otherwise. At
    /// the original size, the corners keep their exact number of pixels.
    /// </summary>
    private readonly struct Cuts
    {
        private readonly float _start;
        private readonly float _first;
        private readonly float _second;
        private readonly float _end;

        public Cuts(float start, float end, float before, float after)
        {
            float squeeze = MathF.Min(1, (end - start) / MathF.Max(1, before + after)); // less than 1 if the corners don't fit
            _start = MathF.Round(start);
            _end = MathF.Round(end);
            _first = _start + MathF.Round(before * squeeze);
            _second = MathF.Max(_first, _end - MathF.Round(after * squeeze));
        }

        public float Middle => _second - _first;

        public static Rect Cell(in Cuts x, in Cuts y, int column, int row)
        {
            var corner = new Vector2(x[column], y[row]);
            return new Rect(corner, new Vector2(x[column + 1], y[row + 1]) - corner);
        }

        private float this[int cut] => cut switch { 0 => _start, 1 => _first, 2 => _second, _ => _end };
    }
}
