namespace engine;

/// <summary>The bodies and triggers of the world, moved in fixed steps.</summary>
public sealed class Bodies
{
    private float _seconds;

    internal void Step(float seconds) => _seconds += seconds;
}
