using audio;
using core;
using time;

namespace cutscene;

/// <summary>What a scene does with the air of a place: what goes on to be heard, and how dark it is. It is over with the scene.</summary>
public sealed class Atmosphere : Component
{
    // In the shade one still sees who is there, at night who stands near a candle.
    private const float Shade = -0.22f, Night = -0.62f;

    // What the night takes away: it is a little blue.
    private static readonly Color s_allButBlue = new(1, 0.98f, 0.75f);

    // How fast that comes and goes, in a second.
    private const float ShadePace = 0.28f, SwitchPace = 6;

    // An evening falls while one hears three or four people out.
    private const float MinuteSeconds = 1.2f;

    private readonly Dictionary<Sound, SoundSource> _sounds = [];
    private GlobalLight _shade = null!;
    private Time? _until;
    private float _seconds;

    /// <summary>How much less light there is than the hour gives.</summary>
    public Darkness Darkness { get; set; }

    /// <summary>Some feasts would drown in a shower. It waits until they are over.</summary>
    public bool StaysDry
    {
        get;
        set => SystemLocator.RainState.IsHeldOff = field = value;
    }

    public void Begin(Sound sound)
    {
        if (_sounds.ContainsKey(sound)) return;

        var source = new SoundSource(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX"), IsLooping = true };
        source.Play(sound);
        _sounds[sound] = source;
    }

    public void End(Sound sound)
    {
        if (_sounds.Remove(sound, out SoundSource? source)) source.Stop();
    }

    /// <summary>The light and the music are those of this hour. What the scene has chosen itself plays on.</summary>
    public static void SetHour(Time hour) => SetHour(hour, Date.Now);

    /// <inheritdoc cref="SetHour(Time)"/>
    public static void SetHour(Time hour, Date date)
    {
        bool isSceneMusic = SystemLocator.AudioSystem.IsSceneMusic;
        SystemLocator.GameClock.Set(hour, date);
        if (isSceneMusic) SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Lets it get later, minute by minute.</summary>
    public void LetTimePass(Time until) => (_until, _seconds) = (until, 0);

    protected override void OnCreate() => _shade = Object.AddChild("shade").Add(new GlobalLight { Intensity = 0 });

    protected override void OnUpdate()
    {
        float dark = Darkness switch { Darkness.Shade => Shade, Darkness.Night => Night, _ => 0 };
        _shade.Color = Darkness == Darkness.Night ? s_allButBlue : Color.White;
        float step = Stage.DeltaSeconds * (MathF.Min(dark, _shade.Intensity) < Shade ? SwitchPace : ShadePace);
        _shade.Intensity += Math.Clamp(dark - _shade.Intensity, -step, step);
        if (!GLOBAL.App.IsOnHold && _until is { } until && Time.Now.IsBefore(until)) PassTime();
    }

    protected override void OnDestroy()
    {
        if (StaysDry) StaysDry = false;
        foreach (SoundSource source in _sounds.Values) source.Stop();
    }

    private void PassTime()
    {
        _seconds += Stage.DeltaSeconds;
        if (_seconds < MinuteSeconds) return;

        _seconds = 0;
        (Time time, Date date) = Calendar.Later(Time.Now, Date.Now, minutes: 1);
        SystemLocator.GameClock.Set(time, date);
    }
}

/// <summary>Something large stands before the window, or no lamp burns.</summary>
public enum Darkness { None, Shade, Night }
