using core;

namespace time;

/// <summary>
/// Gives the light or the picture of its object the colour of the hour. So the sky turns, lamps go on at dusk, and the
/// sun wanders off the floor. The colour that they were made with shows through.
/// </summary>
/// <param name="gradient">Without one only the weather changes it.</param>
public sealed class DayNightCycle(Gradient? gradient) : Component
{
    private Light? _light;
    private Thing? _thing;
    private Color _own;

    /// <summary>The weather that it shows in.</summary>
    public Weather Weather { get; init; }

    /// <summary>The colour of the hour.</summary>
    public Color Color { get; private set; }

    protected override void OnCreate()
    {
        (_light, _thing) = (Object.Get<Light>(), Object.Get<Thing>());
        _own = _light?.Color ?? _thing?.Tint ?? Color.White;
    }

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += UpdateLight;
        UpdateLight();
    }

    protected override void OnDisable() => GameEvents.TimeChanged -= UpdateLight;

    private void UpdateLight()
    {
        Color = (gradient?.At(Time.Now) ?? Color.White).Fade(SystemLocator.RainState.ShareOf(Weather));
        _light?.Color = Color * _own;
        _thing?.Tint = Color * _own;
    }
}
