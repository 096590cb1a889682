using SkiaSharp;

namespace engine;

/// <summary>
/// Draws floors and walls from square tiles. Each tile is aligned to whole pixels at every size, since two tiles that share a
/// pixel would leave a hairline.
/// </summary>
internal static class Mosaic
{
    public static void Draw(Tile[,] tiles, Rect bounds, SKCanvas canvas)
    {
        float side = bounds.Width / tiles.GetLength(0);
        SKMatrix toPixels = canvas.TotalMatrix;
        canvas.Save();
        for (int column = 0; column < tiles.GetLength(0); column++)
        {
            for (int row = 0; row < tiles.GetLength(1); row++)
            {
                SKRect place = toPixels.MapRect(SKRect.Create(bounds.X + column * side, bounds.Y + row * side, side, side));
                canvas.SetMatrix(SKMatrix.Identity);
                Draw(tiles[column, row], side, SKRectI.Round(place), canvas);
            }
        }
        canvas.Restore();
    }

    private static void Draw(in Tile tile, float side, SKRect pixels, SKCanvas canvas)
    {
        if (tile == default || canvas.QuickReject(pixels)) return;

        canvas.Save();
        canvas.ClipRect(pixels);
        canvas.Translate(pixels.MidX, pixels.MidY);
        canvas.Scale((tile.IsMirrored ? -1 : 1) * pixels.Width / side, (tile.IsUpsideDown ? -1 : 1) * pixels.Height / side);
        canvas.Translate(-(tile.Column + 0.5f) * side, -(tile.Row + 0.5f) * side);
        tile.Picture.DrawOn(canvas);
        canvas.Restore();
    }
}

/// <summary>
/// One cell of a mosaic. If the picture is larger than a cell, column and row choose the part to show. Mirroring is about the
/// center of the cell. The default value leaves a gap.
/// </summary>
public readonly record struct Tile(Picture Picture, int Column = 0, int Row = 0, bool IsMirrored = false, bool IsUpsideDown = false);
