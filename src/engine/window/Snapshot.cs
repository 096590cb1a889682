using SkiaSharp;

namespace engine;

/// <summary>The pixels of a frame, with four bytes each: red, green, blue, and an unused one.</summary>
internal sealed class Snapshot(int width, int height, byte[] pixels)
{
    // Takes a quarter of the usual time, for files that are a sixth larger.
    private static readonly SKPngEncoderOptions s_fastEncoding = new(SKPngEncoderFilterFlags.Up, zLibLevel: 3);

    /// <summary>Whether all pixels have the same colour.</summary>
    public bool IsEmpty => pixels.AsSpan(4).SequenceEqual(pixels.AsSpan(0, pixels.Length - 4));

    public void Save(string file)
    {
        if (Path.GetDirectoryName(file) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        using SKImage image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgb888x), pixels);
        using SKPixmap pixmap = image.PeekPixels();
        using FileStream png = File.Create(file);
        pixmap.Encode(png, s_fastEncoding);
    }
}
