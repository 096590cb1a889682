/*
 * Drives two view-filling particle systems, created once and switched on and off with this
 * component, at rates that follow the strength.
 */
namespace engine;

/// <summary>Rain over the whole view, with splashes on the ground.</summary>
public sealed class Rain : Component
{
    private Particles _drops = null!;
    private Particles _splashes = null!;

    /// <summary>From 0, dry, to 1, a downpour.</summary>
    public float Strength { get; set; } = 1;

    protected override void OnCreate()
    {
        _drops = Object.Add(new Particles(Stage.Pictures.Get("weather/drop"))
        {
            IsLit = false,
            FillsView = true,
            LifeSeconds = 0.4f,
            Velocity = new(-4, -20),
            Spread = 1,
        });
        // With no velocity they stay put, growing from 0.3 to the default EndSize of 1.
        _splashes = Object.Add(new Particles(Stage.Pictures.Get("weather/splash"))
        {
            Layer = Layer.Ground,
            Order = int.MaxValue, // above paths and rugs, below people
            FillsView = true,
            LifeSeconds = 0.35f,
            StartSize = 0.3f,
        });
    }

    protected override void OnEnable() => _drops.IsEnabled = _splashes.IsEnabled = true;
    /// <summary>
    /// Disabled particles are cleared at once, whereas at zero Strength the last ones live out
    /// their time.
    /// </summary>
    protected override void OnDisable() => _drops.IsEnabled = _splashes.IsEnabled = false;

    protected override void OnUpdate()
    {
        // At full strength about 1800 * 0.4 = 720 drops are alive together.
        _drops.PerSecond = 1800 * Strength;
        _splashes.PerSecond = 600 * Strength;
    }
}
