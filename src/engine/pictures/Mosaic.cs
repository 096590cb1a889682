using SkiaSharp;

namespace engine;

/// <summary>
/// Floors and walls, put together from square tiles. Each begins and ends on whole pixels, whatever the size: where two of
/// them shared a pixel, one would see a hairline.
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
/// What a cell of a mosaic shows. Of a picture that is larger than a cell it is the piece in this column and row. It is
/// turned over about its own middle. The default one leaves a gap.
/// </summary>
public readonly record struct Tile(Picture Picture, int Column = 0, int Row = 0, bool IsMirrored = false, bool IsUpsideDown = false);
