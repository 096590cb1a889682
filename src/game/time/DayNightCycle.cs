using core;

namespace time;

/// <summary>
/// Tints the light or the picture of its object by the time of day and the weather: the sky, lamps, or sunlight on the floor. The
/// tint is multiplied with the original color.
/// </summary>
/// <param name="gradient">Tint over the day. If null, only the weather has an effect.</param>
public sealed class DayNightCycle(Gradient? gradient) : Component
{
    private Light? _light;
    private WorldDrawable? _drawable;
    private Color _originalColor;

    /// <summary>Weather in which the object is visible.</summary>
    public Weather Weather { get; init; }

    /// <summary>The current tint.</summary>
    public Color Color { get; private set; }

    protected override void OnCreate()
    {
        _light = Object.Get<Light>();
        _drawable = Object.Get<WorldDrawable>();
        _originalColor = _light?.Color ?? _drawable?.Tint ?? Color.White;
    }

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += UpdateLight;
        UpdateLight();
    }

    protected override void OnDisable() => GameEvents.TimeChanged -= UpdateLight;

    private void UpdateLight()
    {
        Color = (gradient?.At(Time.Now) ?? Color.White).Fade(SystemLocator.RainState.OpacityIn(Weather));
        _light?.Color = Color * _originalColor;
        _drawable?.Tint = Color * _originalColor;
    }
}
