using core;

namespace time;

/// <summary>
/// Shows the rain in a place: clouds, drops and thunder. Indoors, light and sound are weaker. When it rains is the same for the
/// whole village: see <see cref="RainState"/>.
/// </summary>
public sealed class WeatherSystem(bool isUnderOpenSky) : Component
{
    /// <summary>Strength of light and sound indoors.</summary>
    private const float IndoorStrength = 0.35f;

    // Clouds also make the light bluer.
    private static readonly Color s_cloudColor = Color.Hex("#050D21");

    private readonly float _strength = isUnderOpenSky ? 1 : IndoorStrength;
    private Climate _climate = null!;
    private GlobalLight _sky = null!;
    private GlobalLight _clouds = null!;
    private ThunderController _thunder = null!;
    private Rain? _rain;

    private static RainState RainState => SystemLocator.RainState;

    protected override void OnCreate()
    {
        _climate = Stage.Content.Get<Climate>("Pelundi");
        _sky = Object.Get<GlobalLight>()!;
        _clouds = Object.AddChild("clouds").Add(new GlobalLight { Color = s_cloudColor });
        _thunder = Object.AddChild("thunder").Add(new ThunderController(_strength) { IsEnabled = false });
        if (isUnderOpenSky) _rain = Object.AddChild("rain").Add(new Rain());
    }

    protected override void OnEnable()
    {
        GameEvents.TimeChanged += OnTimeChanged;
        Show();
    }

    protected override void OnDisable() => GameEvents.TimeChanged -= OnTimeChanged;

    private void OnTimeChanged()
    {
        RainState.Advance(Date.Now, Time.Now, _climate, Stage.Random);
        Show();
    }

    /// <summary>Shows the current rain. Updates once per game minute are enough for smooth changes.</summary>
    private void Show()
    {
        float clouds = RainState.Clouds * _strength;
        _sky.Intensity = float.Lerp(1, _climate.rainGlobalLightIntensity, clouds);
        _clouds.Intensity = clouds;
        _thunder.IsEnabled = RainState.HasThunder;
        _rain?.Strength = RainState.Strength;
        _rain?.IsEnabled = RainState.Strength > 0;
    }
}
