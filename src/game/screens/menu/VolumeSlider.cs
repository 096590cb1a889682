using userInterface;

namespace screens;

/// <summary>
/// Sets a volume. Half the way sounds half as loud: ten decibels less do that, so the way in decibels is long where it is
/// quiet. At its left end it is silent.
/// </summary>
public sealed class VolumeSlider : KnobSlider
{
    private const float Step = 0.05f;
    private const float Silence = -80;
    private const float HalfAsLoud = 10;

    public VolumeSlider(Kit kit) : base(kit, step: Step) => Changed = share => DecibelsChanged?.Invoke(ToDecibels(share));

    /// <summary>She has moved it.</summary>
    public Action<float>? DecibelsChanged { get; set; }

    /// <summary>Moves the knob, and tells nobody.</summary>
    public float Decibels
    {
        set
        {
            (Action<float>? changed, DecibelsChanged) = (DecibelsChanged, null);
            Value = value > Silence ? MathF.Pow(2, value / HalfAsLoud) : 0;
            DecibelsChanged = changed;
        }
    }

    private static float ToDecibels(float share) => share > 0 ? HalfAsLoud * MathF.Log2(share) : Silence;
}
