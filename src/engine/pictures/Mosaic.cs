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
        float tileSize = bounds.Width / tiles.GetLength(0);
        SKMatrix toPixels = canvas.TotalMatrix;
        canvas.Save();
        for (int column = 0; column < tiles.GetLength(0); column++)
        {
            for (int row = 0; row < tiles.GetLength(1); row++)
            {
                SKRect cell = toPixels.MapRect(SKRect.Create(bounds.X + column * tileSize, bounds.Y + row * tileSize, tileSize, tileSize));
                canvas.SetMatrix(SKMatrix.Identity);
                DrawTile(tiles[column, row], tileSize, SKRectI.Round(cell), canvas);
            }
        }
        canvas.Restore();
    }

    private static void DrawTile(in Tile tile, float tileSize, SKRect pixels, SKCanvas canvas)
    {
        if (tile == default || canvas.QuickReject(pixels)) return;

        canvas.Save();
        canvas.ClipRect(pixels);
        canvas.Translate(pixels.MidX, pixels.MidY);
        float scaleX = pixels.Width / tileSize, scaleY = pixels.Height / tileSize;
        canvas.Scale(tile.IsMirrored ? -scaleX : scaleX, tile.IsUpsideDown ? -scaleY : scaleY);
        canvas.Translate(-(tile.Column + 0.5f) * tileSize, -(tile.Row + 0.5f) * tileSize);
        tile.Picture.DrawOn(canvas);
        canvas.Restore();
    }
}

/// <summary>
/// One cell of a mosaic. If the picture is larger than a cell, column and row choose the part to show. Mirroring is about the
/// centre of the cell. The default value leaves a gap.
/// </summary>
public readonly record struct Tile(Picture Picture, int Column = 0, int Row = 0, bool IsMirrored = false, bool IsUpsideDown = false);
