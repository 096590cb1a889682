namespace cutscene;

/// <summary>What a scene does with the air of a place: what goes on to be heard, and how dark it is. It is over with the scene.</summary>
public sealed class Atmosphere : Component
{
    private const float FadeSeconds = 0.3f;

    // Something large stands before the window: one still sees who is there.
    private const float Dark = -0.22f;
    private const float DarkenSeconds = 0.8f;

    private readonly Dictionary<Sound, SoundSource> _sounds = [];
    private GlobalLight _shade = null!;

    /// <summary>Less light than the hour gives.</summary>
    public bool IsDark { get; set; }

    public void Begin(Sound sound)
    {
        if (_sounds.ContainsKey(sound)) return;

        var source = new SoundSource(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX"), IsLooping = true };
        source.Play(sound);
        _sounds[sound] = source;
    }

    public void End(Sound sound)
    {
        if (_sounds.Remove(sound, out SoundSource? source)) Fade(source);
    }

    protected override void OnCreate() => _shade = Object.AddChild("shade").Add(new GlobalLight { Intensity = 0 });

    protected override void OnUpdate()
    {
        float step = Stage.DeltaSeconds * -Dark / DarkenSeconds;
        _shade.Intensity += Math.Clamp((IsDark ? Dark : 0) - _shade.Intensity, -step, step);
    }

    protected override void OnDestroy()
    {
        foreach (SoundSource source in _sounds.Values) Fade(source);
    }

    private void Fade(SoundSource source) =>
        Stage.Tweens.Run(1, 0, FadeSeconds, volume => source.Volume = volume).Then(source.Stop);
}
