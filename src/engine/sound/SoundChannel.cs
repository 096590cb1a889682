namespace engine;

/// <summary>Sounds that are turned up and down together, such as music.</summary>
public sealed class SoundChannel(string name)
{
    private const float SilentDecibels = -80;

    public string Name { get; } = name;

    /// <summary>0 leaves sounds as they were recorded, 6 less halves them, -80 and below is silence.</summary>
    public float Decibels
    {
        get;
        set
        {
            field = value;
            Gain = value > SilentDecibels ? MathF.Pow(10, value / 20) : 0;
        }
    }

    internal float Gain { get; private set; } = 1;
}
