namespace engine;

/// <summary>
/// Chooses the font size in pixels for which the glyphs of a text are rendered: exactly that on the screen. While it changes in every
/// frame, as in a zoom, the existing glyphs are scaled instead, since rendering them all sixty times a second would be too slow.
/// </summary>
internal sealed class LetterSize
{
    // Larger glyphs are always scaled, as they would fill whole pages.
    private const float Largest = 512;

    private float _asked;
    private float _chosen;

    public float For(float pixels)
    {
        bool isAtRest = pixels == _asked, isFarOff = pixels > 2 * _chosen || pixels < _chosen / 2;
        _asked = pixels;
        // Rounded to quarters, so that texts of nearly the same size share their glyphs.
        if (isAtRest || isFarOff) _chosen = Math.Clamp(MathF.Round(pixels * 4) / 4, 1, Largest);
        return _chosen;
    }
}
