namespace engine;

/// <summary>A group of sounds with a common volume, such as music.</summary>
public sealed class SoundChannel(string name)
{
    private const float SilentDecibels = -80;

    public string Name { get; } = name;

    /// <summary>0 leaves sounds as they were recorded, -6 halves them, and -80 or less is silence.</summary>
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
