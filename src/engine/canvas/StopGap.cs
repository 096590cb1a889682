namespace engine;

/// <summary>
/// What was seen last stands in for a picture that has no pixels yet: without it there would be a hole for a frame or two
/// whenever something changes its look.
/// </summary>
public struct StopGap
{
    // By then something else may be meant.
    private const double LongestSeconds = 0.2;

    private Piece? _last;
    private double _seen;

    /// <summary>What is to be drawn before this piece, if anything. Ask in every frame.</summary>
    public Piece? For(Piece piece, double now)
    {
        if (piece.Picture.HasPixels) (_last, _seen) = (piece, now);
        else if (_last is { Picture.HasPixels: true } && now < _seen + LongestSeconds) return _last;
        return null;
    }
}
