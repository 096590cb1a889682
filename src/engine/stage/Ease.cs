namespace engine;

/// <summary>How a tween spreads its way over its time: each takes and gives 0 to 1.</summary>
public static class Ease
{
    public static float Linear(float t) => t;
    public static float In(float t) => t * t;
    public static float Out(float t) => 1 - (1 - t) * (1 - t);
    public static float InOut(float t) => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);

    /// <summary>Runs a little past the end and comes back: for things that pop up.</summary>
    public static float OutBack(float t)
    {
        const float overshoot = 1.70158f;
        float rest = t - 1;
        return 1 + rest * rest * ((overshoot + 1) * rest + overshoot);
    }
}
