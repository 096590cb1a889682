using audio;
using core;
using time;

namespace cutscene;

/// <summary>Background sounds, darkness and time of day of a cutscene. Its sounds and darkness end with it.</summary>
public sealed class Atmosphere : Component
{
    // Light intensities. In the shade all actors stay visible, at night only those near a candle.
    private const float ShadeIntensity = -0.22f, NightIntensity = -0.62f;

    // Colour of the light that the night removes. The rest is slightly blue.
    private static readonly Color s_nightColor = new(1, 0.98f, 0.75f);

    // Change of the light intensity per second: shade comes slowly, but a lamp is switched off and on.
    private const float ShadeRate = 0.28f, LampRate = 6;

    // Real time per minute of the game, while the clock runs in a cutscene.
    private const float MinuteSeconds = 1.2f;

    private readonly Dictionary<Sound, SoundSource> _sounds = [];
    private GlobalLight _shade = null!;
    private Time? _targetTime;
    private float _secondsSinceMinute;

    /// <summary>Darkness in addition to the time of day.</summary>
    public Darkness Darkness { get; set; }

    /// <summary>Whether rain is held back during the cutscene, and for two hours after it.</summary>
    public bool PreventsRain
    {
        get;
        set => SystemLocator.RainState.IsHeldOff = field = value;
    }

    public void StartSound(Sound sound)
    {
        if (_sounds.ContainsKey(sound)) return;

        var source = new SoundSource(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX"), IsLooping = true };
        source.Play(sound);
        _sounds[sound] = source;
    }

    public void StopSound(Sound sound)
    {
        if (_sounds.Remove(sound, out SoundSource? source)) source.Stop();
    }

    /// <summary>
    /// Sets the clock, and with it the light and the music of the place. Music that the cutscene has chosen goes on.
    /// </summary>
    public static void SetTime(Time time) => SetTime(time, Date.Now);

    /// <inheritdoc cref="SetTime(Time)"/>
    public static void SetTime(Time time, Date date)
    {
        bool isPlaceMusic = SystemLocator.AudioSystem.IsSceneMusic;
        SystemLocator.GameClock.Set(time, date);
        if (isPlaceMusic) SystemLocator.AudioSystem.PlaySceneMusic();
    }

    /// <summary>Advances the clock minute by minute until this time.</summary>
    public void AdvanceTimeTo(Time until)
    {
        _targetTime = until;
        _secondsSinceMinute = 0;
    }

    /// <summary>Ends <see cref="AdvanceTimeTo"/> early.</summary>
    public void StopAdvancingTime() => _targetTime = null;

    protected override void OnCreate() => _shade = Object.AddChild("shade").Add(new GlobalLight { Intensity = 0 });

    protected override void OnUpdate()
    {
        float targetIntensity = Darkness switch { Darkness.Shade => ShadeIntensity, Darkness.Night => NightIntensity, _ => 0 };
        _shade.Color = Darkness == Darkness.Night ? s_nightColor : Color.White;
        bool isLampSwitched = MathF.Min(targetIntensity, _shade.Intensity) < ShadeIntensity; // only night is darker than shade
        float step = Stage.DeltaSeconds * (isLampSwitched ? LampRate : ShadeRate);
        _shade.Intensity += Math.Clamp(targetIntensity - _shade.Intensity, -step, step);
        if (!GLOBAL.App.IsFlowSuspended && _targetTime is { } until && Time.Now.IsBefore(until)) AdvanceTime();
    }

    protected override void OnDestroy()
    {
        if (PreventsRain) PreventsRain = false;
        foreach (SoundSource source in _sounds.Values) source.Stop();
    }

    private void AdvanceTime()
    {
        _secondsSinceMinute += Stage.DeltaSeconds;
        if (_secondsSinceMinute < MinuteSeconds) return;

        _secondsSinceMinute = 0;
        (Time time, Date date) = Calendar.AddMinutes(Time.Now, Date.Now, minutes: 1);
        SystemLocator.GameClock.Set(time, date);
    }
}

/// <summary>How dark a cutscene makes the place: shade from something large before the window, or night without a lamp.</summary>
public enum Darkness { None, Shade, Night }
