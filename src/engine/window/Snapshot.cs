using SkiaSharp;

namespace engine;

/// <summary>What a frame looked like: a pixel is four bytes, red, green, blue and one that says nothing.</summary>
internal sealed class Snapshot(int width, int height, byte[] pixels)
{
    /// <summary>Every pixel is like the first one.</summary>
    public bool IsEmpty => pixels.AsSpan(4).SequenceEqual(pixels.AsSpan(0, pixels.Length - 4));

    public void Save(string file)
    {
        using SKImage image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgb888x), pixels);
        using SKData png = image.Encode(SKEncodedImageFormat.Png, quality: 100);
        if (Path.GetDirectoryName(file) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        File.WriteAllBytes(file, png.Span);
    }
}
