namespace engine;

/// <summary>Easing functions for tweens: each maps progress to a position on the way. Both begin at 0 and end at 1.</summary>
public static class Ease
{
    public static float Linear(float t) => t;
    public static float In(float t) => t * t;
    public static float Out(float t) => 1 - (1 - t) * (1 - t);
    public static float InOut(float t) => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);

    /// <summary>Overshoots by a tenth of the way and comes back: for pop-ups.</summary>
    public static float OutBack(float t)
    {
        const float overshoot = 1.70158f; // gives a tenth
        float fromEnd = t - 1;
        return 1 + fromEnd * fromEnd * ((overshoot + 1) * fromEnd + overshoot);
    }
}
