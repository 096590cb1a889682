using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace engine;

/// <summary>
/// A picture that can be drawn in any size. With margins, it is a nine-patch: the margins keep their width, and the middle is
/// stretched or, for a pattern, repeated from left to right. Without margins, the whole picture is scaled and keeps its proportions.
/// </summary>
public sealed record UIPicture(Picture Picture, Edges Margins = default, bool RepeatsCenter = false)
{
    [return: NotNullIfNotNull(nameof(picture))]
    public static implicit operator UIPicture?(Picture? picture) => picture is null ? null : new UIPicture(picture);

    public Vector2 Size => Picture.Bounds.Size;

    internal void Draw(in DrawContext context, Rect area, Color color)
    {
        if (Margins == default) DrawScaled(context, area, color);
        else DrawNinePatch(context, area, color);
    }

    private PicturePixels? PixelsFor(DrawList list, float pixelsPerUnit, Color color)
    {
        PicturePixels? pixels = Picture.PixelsAt(pixelsPerUnit);
        if (pixels is null) list.ReportMissingPicture(color);
        return pixels;
    }

    private void DrawScaled(in DrawContext context, Rect area, Color color)
    {
        float scale = MathF.Min(area.Width / Size.X, area.Height / Size.Y);
        float pixelsPerUnit = context.PixelsPerUnit * scale;
        if (PixelsFor(context.List, pixelsPerUnit, color) is not { } pixels) return;

        // Only the picture's origin is rounded, since its pixels are counted from there.
        Vector2 origin = area.Center - Picture.Bounds.Center * scale;
        Vector2 originPixel = context.ToPixels(new Rect(origin, default), out Matrix3x2 toWindow).Corner;
        var target = new Rect(originPixel + pixels.Bounds.Corner * pixelsPerUnit, pixels.Bounds.Size * pixelsPerUnit);
        context.List.AddQuad(pixels.Region, toWindow, target, color);
    }

    private void DrawNinePatch(in DrawContext context, Rect area, Color color)
    {
        float pixelsPerUnit = context.PixelsPerUnit;
        if (PixelsFor(context.List, pixelsPerUnit, color) is not { } pixels) return;
        (Region region, Rect bounds) = pixels;

        // Pixels per unit on the texture page. While the picture is being rendered for another size, they differ from those of the window.
        Vector2 density = region.Pixels.Size / bounds.Size;
        var from = new Rect(region.Pixels.Corner + (Picture.Bounds.Corner - bounds.Corner) * density, Size * density);
        Rect to = context.ToPixels(area, out Matrix3x2 toWindow);
        var fromX = new NinePatchAxis(from.X, from.Right, Margins.Left * density.X, Margins.Right * density.X);
        var fromY = new NinePatchAxis(from.Y, from.Bottom, Margins.Top * density.Y, Margins.Bottom * density.Y);
        var toX = new NinePatchAxis(to.X, to.Right, Margins.Left * pixelsPerUnit, Margins.Right * pixelsPerUnit);
        var toY = new NinePatchAxis(to.Y, to.Bottom, Margins.Top * pixelsPerUnit, Margins.Bottom * pixelsPerUnit);
        float copies = toX.CenterLength / ((Size.X - Margins.Size.X) * pixelsPerUnit);
        int repeats = RepeatsCenter ? Math.Max(1, (int)MathF.Round(copies)) : 1;

        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                Region source = region with { Pixels = NinePatchAxis.Cell(fromX, fromY, column, row) };
                Rect target = NinePatchAxis.Cell(toX, toY, column, row);
                DrawRepeated(context.List, source, toWindow, target, copies: column == 1 ? repeats : 1, color);
            }
        }
    }

    private static void DrawRepeated(DrawList list, in Region source, in Matrix3x2 toWindow, Rect area, int copies, Color color)
    {
        float x = area.X;
        for (int copy = 1; copy <= copies; copy++)
        {
            float right = MathF.Round(area.X + area.Width * copy / copies);
            if (right > x && area.Height > 0) list.AddQuad(source, toWindow, area with { X = x, Width = right - x }, color);
            x = right;
        }
    }

    /// <summary>
    /// Positions at which a picture is cut along one axis. They are whole pixels, as there would be visible seams otherwise. At
    /// the original size, the corners keep their exact number of pixels.
    /// </summary>
    private readonly struct NinePatchAxis
    {
        private readonly float _start;
        private readonly float _centerStart;
        private readonly float _centerEnd;
        private readonly float _end;

        public NinePatchAxis(float start, float end, float startMargin, float endMargin)
        {
            float marginScale = MathF.Min(1, (end - start) / MathF.Max(1, startMargin + endMargin)); // less than 1 if the corners don't fit
            _start = MathF.Round(start);
            _end = MathF.Round(end);
            _centerStart = _start + MathF.Round(startMargin * marginScale);
            _centerEnd = MathF.Max(_centerStart, _end - MathF.Round(endMargin * marginScale));
        }

        public float CenterLength => _centerEnd - _centerStart;

        public static Rect Cell(in NinePatchAxis x, in NinePatchAxis y, int column, int row)
        {
            var corner = new Vector2(x[column], y[row]);
            return new Rect(corner, new Vector2(x[column + 1], y[row + 1]) - corner);
        }

        private float this[int cut] => cut switch { 0 => _start, 1 => _centerStart, 2 => _centerEnd, _ => _end };
    }
}
