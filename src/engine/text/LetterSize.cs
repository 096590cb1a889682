namespace engine;

/// <summary>
/// Chooses for how many pixels a text's letters are painted: for just as many as they have on the window. Only while
/// that changes from frame to frame are those at hand stretched, or a zoom would paint all letters anew sixty times
/// a second.
/// </summary>
internal sealed class LetterSize
{
    // Larger letters are always stretched: they would fill whole pages.
    private const float Largest = 512;

    private float _asked;
    private float _chosen;

    public float For(float pixels)
    {
        bool isAtRest = pixels == _asked, isFarOff = pixels > 2 * _chosen || pixels < _chosen / 2;
        _asked = pixels;
        // In quarters: texts of almost one size share their letters.
        if (isAtRest || isFarOff) _chosen = Math.Clamp(MathF.Round(pixels * 4) / 4, 1, Largest);
        return _chosen;
    }
}
