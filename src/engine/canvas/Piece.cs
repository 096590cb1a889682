/*
 * Paints a picture into a rectangle of any size, as quads added to the brush's list. Without
 * margins, one quad scales evenly; otherwise the picture is cut into three by three parts, and
 * only the middle ones stretch or repeat. Both ways ask the picture for pixels at a given scale
 * and draw nothing if it returns none. Sizes and margins are in units until they are multiplied by
 * a pixel density.
 */
using System.Numerics;

namespace engine;

/// <summary>
/// A picture that fits any size: its margins keep theirs, the middle stretches, or is laid side by side where it
/// carries a pattern. Without margins the whole picture grows and keeps its shape.
/// </summary>
public sealed record Piece(Picture Picture, Edges Margins = default, bool RepeatsMiddle = false)
{
    public static implicit operator Piece(Picture picture) => new(picture);

    public Vector2 Size => Picture.Bounds.Size;

    internal void Draw(in Brush brush, Rect place, Color color)
    {
        if (Margins == default) DrawWhole(brush, place, color);
        else DrawStretched(brush, place, color);
    }

    private void DrawWhole(in Brush brush, Rect place, Color color)
    {
        // The smaller ratio lets the whole picture fit: 100 by 50 in a place of 300 by 100 grows
        // by 2, to 200 by 100, and is centred with 50 free on either side.
        float growth = MathF.Min(place.Width / Size.X, place.Height / Size.Y);
        float pixelsPerUnit = brush.PixelsPerUnit * growth;
        if (Picture.At(pixelsPerUnit) is not var (region, covers)) return;

        var inside = new Rect(place.Middle - Size * growth / 2, Size * growth);
        Vector2 corner = brush.ToPixels(inside, out Matrix3x2 toWindow).Corner;
        // The region may cover only a part of the bounds, so its quad is shifted by what lies
        // before that part.
        Vector2 from = (covers.Corner - Picture.Bounds.Corner) * pixelsPerUnit;
        brush.List.Quad(region, toWindow, new Rect(corner + from, covers.Size * pixelsPerUnit), color);
    }

    private void DrawStretched(in Brush brush, Rect place, Color color)
    {
        if (Picture.At(brush.PixelsPerUnit) is not var (region, covers)) return;

        Rect to = brush.ToPixels(place, out Matrix3x2 toWindow);
        Vector2 density = region.Pixels.Size / covers.Size;
        var from = new Rect(region.Pixels.Corner + (Picture.Bounds.Corner - covers.Corner) * density, Size * density);

        Span<float> fromX = stackalloc float[4], fromY = stackalloc float[4], toX = stackalloc float[4], toY = stackalloc float[4];
        Cut(from.X, from.Width, Margins.Left * density.X, Margins.Right * density.X, fromX);
        Cut(from.Y, from.Height, Margins.Top * density.Y, Margins.Bottom * density.Y, fromY);
        Cut(to.X, to.Width, Margins.Left * brush.PixelsPerUnit, Margins.Right * brush.PixelsPerUnit, toX);
        Cut(to.Y, to.Height, Margins.Top * brush.PixelsPerUnit, Margins.Bottom * brush.PixelsPerUnit, toY);
        float middle = (Size.X - Margins.Size.X) * brush.PixelsPerUnit;
        // Only the middle column repeats. A middle of 40 pixels in a gap of 130 gives 3.25, so 3
        // copies, each stretched a little to fill the gap.
        int repeats = RepeatsMiddle ? Math.Max(1, (int)MathF.Round((toX[2] - toX[1]) / middle)) : 1;

        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var source = new Rect(fromX[column], fromY[row], fromX[column + 1] - fromX[column], fromY[row + 1] - fromY[row]);
                int copies = column == 1 ? repeats : 1;
                for (int copy = 0; copy < copies; copy++)
                {
                    float x = Between(toX[column], toX[column + 1], copy, copies), right = Between(toX[column], toX[column + 1], copy + 1, copies);
                    var target = new Rect(x, toY[row], right - x, toY[row + 1] - toY[row]);
                    if (target.Width > 0 && target.Height > 0) brush.List.Quad(region with { Pixels = source }, toWindow, target, color);
                }
            }
        }
    }

    /// <summary>Start, the two cuts and the end, on whole pixels, or else seams would show.</summary>
    private static void Cut(float start, float length, float before, float after, Span<float> cuts)
    {
        // Margins of 20 and 40 in a length of 30 are halved to 10 and 20. Both cuts then meet, and
        // the empty middle is skipped when drawing. The lower limit of 1 avoids dividing by zero
        // without margins.
        float squeeze = MathF.Min(1, length / MathF.Max(1, before + after)); // too small for its corners
        cuts[0] = start;
        cuts[1] = MathF.Round(start + before * squeeze);
        cuts[2] = MathF.Round(start + length - after * squeeze);
        cuts[3] = start + length;
    }

    /// <summary>
    /// Neighbouring copies compute their common edge from the same numbers, so they meet exactly:
    /// 130 pixels in 3 parts are cut at 43 and 87.
    /// </summary>
    private static float Between(float from, float to, int part, int parts) => MathF.Round(from + (to - from) * part / parts);
}
