using System.Runtime.InteropServices;
using SkiaSharp;

namespace engine;

/// <summary>
/// Pixels on their way to the graphics card, row after row, four bytes each: red, green, blue, alpha, colours multiplied
/// with alpha. They lie outside of the runtime's own memory: a place takes 40 MB of them for a moment, and clearing up
/// after that would hold up the game.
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

    /// <summary>To draw on them.</summary>
    internal SKBitmap Open()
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
