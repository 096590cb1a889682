namespace engine;

/// <summary>
/// Chooses the font size in pixels for which the glyphs of a text are rendered: exactly that on the screen. While it changes in every
/// frame, as in a zoom, the existing glyphs are scaled instead, since rendering them all sixty times a second would be too slow.
/// </summary>
internal sealed class GlyphRenderSize
{
    // Larger glyphs are always scaled, as they would fill whole pages.
    private const float MaxSize = 512;

    private float _lastRequestedSize;
    private float _currentSize;

    public float For(float pixels)
    {
        bool isStable = pixels == _lastRequestedSize;
        bool isTooDifferent = pixels > 2 * _currentSize || pixels < _currentSize / 2;
        _lastRequestedSize = pixels;
        // Rounded to quarters, so that texts of nearly the same size share their glyphs.
        if (isStable || isTooDifferent) _currentSize = Math.Clamp(MathF.Round(pixels * 4) / 4, 1, MaxSize);
        return _currentSize;
    }
}
