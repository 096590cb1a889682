using userInterface;

namespace screens;

/// <summary>
/// Slider for a volume in decibels. The middle sounds half as loud as the right end, which means 10 decibels less. The left end
/// is silent.
/// </summary>
public sealed class VolumeSlider : KnobSlider
{
    private const float Step = 0.05f;
    private const float SilentDecibels = -80;
    private const float DecibelsPerHalving = 10;

    public VolumeSlider(UITheme theme) : base(theme, step: Step) => Changed = position => DecibelsChanged?.Invoke(ToDecibels(position));

    /// <summary>Called with the new volume when the player has moved the slider.</summary>
    public Action<float>? DecibelsChanged { get; set; }

    /// <summary>Moves the slider without calling <see cref="DecibelsChanged"/>.</summary>
    public float Decibels
    {
        set
        {
            Action<float>? changed = DecibelsChanged;
            DecibelsChanged = null;
            Value = value > SilentDecibels ? MathF.Pow(2, value / DecibelsPerHalving) : 0;
            DecibelsChanged = changed;
        }
    }

    private static float ToDecibels(float position) => position > 0 ? DecibelsPerHalving * MathF.Log2(position) : SilentDecibels;
}
