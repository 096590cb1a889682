namespace engine;

/// <summary>
/// Chooses for which size a text's letters are painted. At rest it is just the size they have on the window; while
/// that changes from frame to frame, letters of a size near to it are stretched, or a growing pop-up would paint all
/// of them anew sixty times a second.
/// </summary>
internal sealed class LetterSize
{
    // Larger letters are always stretched: they would fill whole pages.
    private const float Largest = 512;

    private float _asked;
    private float _chosen;

    public float For(float pixels)
    {
        bool isAtRest = pixels == _asked || _asked == 0;
        _asked = pixels;
        if (isAtRest) _chosen = MathF.Round(pixels * 4) / 4; // texts of almost one size share their letters
        else if (pixels > 1.5f * _chosen || pixels < 0.5f * _chosen) _chosen = MathF.Pow(2, MathF.Ceiling(MathF.Log2(pixels)));
        return _chosen = Math.Clamp(_chosen, 1, Largest);
    }
}
