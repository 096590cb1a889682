using SkiaSharp;

namespace engine;

/// <summary>A PNG or JPEG file. One pixel is one drawing unit.</summary>
internal sealed class Photo(Func<SKCodec?> open)
{
    // To check a file, all of it is read, but few pixels are created.
    private const float CheckScale = 1 / 8f;

    public Photo(string file) : this(() => SKCodec.Create(file)) { }
    public Photo(byte[] file) : this(() => SKCodec.Create(new MemoryStream(file))) { }

    /// <summary>Whether the file is an image and complete.</summary>
    public bool IsComplete()
    {
        using SKCodec? codec = open();
        if (codec is null) return false;

        using SKBitmap bitmap = CreateBitmap(codec.GetScaledDimensions(CheckScale));
        return codec.GetPixels(bitmap.Info, bitmap.GetPixels()) == SKCodecResult.Success;
    }

    public Rect ReadBounds()
    {
        using SKCodec codec = Open();
        return new Rect(0, 0, codec.Info.Width, codec.Info.Height);
    }

    public void Draw(SKCanvas canvas)
    {
        using SKCodec codec = Open();
        using SKBitmap bitmap = CreateBitmap(codec.Info.Size);
        SKCodecResult result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success) throw new InvalidDataException($"its pixels cannot be read ({result}).");

        bitmap.SetImmutable(); // avoids a copy
        using var image = SKImage.FromBitmap(bitmap);
        canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    private SKCodec Open() => open() ?? throw new InvalidDataException("it is neither a PNG nor a JPEG.");

    private static SKBitmap CreateBitmap(SKSizeI size) =>
        new(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
}
