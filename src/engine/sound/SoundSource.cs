namespace engine;

/// <summary>
/// Plays one sound at a time. Volume and pitch can change while it plays, so that a tween fades it:
/// <c>stage.Tweens.Run(1, 0, seconds: 2, volume => music.Volume = volume).Then(music.Stop)</c>.
/// </summary>
public sealed class SoundSource(Sounds sounds)
{
    private Voice? _voice;
    private float _start;

    /// <summary>What it plays or has played last.</summary>
    public Sound? Sound { get; private set; }
    public SoundChannel? Channel { get; set; }

    /// <summary>From 0 to 1, on top of the channel's.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>From 0.5, an octave lower and half as fast, to 2, an octave higher and twice as fast.</summary>
    public float Pitch { get; set => field = Math.Clamp(value, 0.5f, 2); } = 1;
    public bool IsLooping { get; set; }

    /// <summary>It has begun and not ended, though it may be paused.</summary>
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    /// <summary>How far it has come in the sound.</summary>
    public float Seconds { get; private set; }

    /// <summary>
    /// Begins a sound; what it played before falls silent. A long loop without a seam may
    /// start anywhere: give the seconds.
    /// </summary>
    public void Play(Sound sound, float start = 0)
    {
        Stop();
        Sound = sound;
        Seconds = _start = start;
        IsPlaying = true;
        sounds.Join(this);
    }

    public void Pause() => IsPaused = IsPlaying;
    public void Resume() => IsPaused = false;

    public void Stop()
    {
        _voice?.End();
        End();
    }

    internal void Advance(float seconds)
    {
        if (!IsPlaying) return;
        _voice ??= sounds.Begin(Sound!, _start);
        _voice?.Follow(this);
        if (!IsPaused) MoveOn(seconds * Pitch);
    }

    private void MoveOn(float seconds)
    {
        Seconds += seconds;
        if (Seconds < Sound!.Seconds) return;
        if (IsLooping) Seconds = Sound.Seconds > 0 ? Seconds % Sound.Seconds : 0;
        else End(); // the voice rings out by itself: it may have begun a little later
    }

    private void End()
    {
        _voice = null;
        IsPlaying = IsPaused = false;
        Seconds = 0;
    }
}
