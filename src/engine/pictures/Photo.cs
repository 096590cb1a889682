using SkiaSharp;

namespace engine;

/// <summary>Reads PNG and JPEG files. One pixel of theirs is one drawing unit.</summary>
internal static class Photo
{
    public static Rect ReadBounds(string file)
    {
        using SKCodec codec = Open(file);
        return new Rect(0, 0, codec.Info.Width, codec.Info.Height);
    }

    public static void Draw(string file, SKCanvas canvas)
    {
        using SKCodec codec = Open(file);
        using var bitmap = new SKBitmap(codec.Info.WithColorType(SKColorType.Rgba8888).WithAlphaType(SKAlphaType.Premul));
        SKCodecResult result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success) throw new InvalidDataException($"its pixels cannot be read ({result}).");

        bitmap.SetImmutable(); // or it would be copied
        using var image = SKImage.FromBitmap(bitmap);
        canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    private static SKCodec Open(string file) =>
        SKCodec.Create(file, out SKCodecResult result) ?? throw new InvalidDataException($"it is no picture ({result}).");
}
