using System.Runtime.InteropServices;
using SkiaSharp;

namespace engine;

/// <summary>
/// Buffer for pixels on their way to the graphics card: row by row, four bytes each for red, green, blue and alpha,
/// premultiplied. Uses native memory, since the pictures of a place need 40 MB for a short time, and a garbage collection after that
/// would delay the game.
/// </summary>
public sealed unsafe class Pixels(int width, int height) : IDisposable
{
    private void* _start = NativeMemory.AllocZeroed((nuint)width * (nuint)height, 4);

    ~Pixels() => Free();

    public int Width => width;
    public int Height => height;

    public Span<byte> Bytes
    {
        get
        {
            ObjectDisposedException.ThrowIf(_start is null, this);
            return new Span<byte>(_start, width * height * 4);
        }
    }

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    /// <summary>Creates a bitmap that draws into this buffer.</summary>
    internal SKBitmap CreateBitmap()
    {
        var bitmap = new SKBitmap();
        bitmap.InstallPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)_start);
        return bitmap;
    }

    private void Free()
    {
        NativeMemory.Free(_start);
        _start = null;
    }
}
