namespace engine;

/// <summary>Everything that can be heard.</summary>
public sealed class Sounds
{
    private float _seconds;

    internal void Advance(float seconds) => _seconds += seconds;
}
