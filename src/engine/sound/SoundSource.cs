namespace engine;

/// <summary>
/// Plays one sound at a time. Volume and pitch can change while it plays, for example in a tween that fades it out:
/// <c>stage.Tweens.Run(1, 0, seconds: 2, volume => music.Volume = volume).Then(music.Stop)</c>.
/// </summary>
public sealed class SoundSource(Sounds sounds)
{
    private Voice? _voice;
    private float _startSeconds;

    /// <summary>The current sound, or the last one.</summary>
    public Sound? Sound { get; private set; }
    public SoundChannel? Channel { get; set; }

    /// <summary>Volume from 0 to 1. The volume of the channel is applied, too.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>From 0.5, an octave lower and half as fast, to 2, an octave higher and twice as fast.</summary>
    public float Pitch { get; set => field = Math.Clamp(value, 0.5f, 2); } = 1;
    public bool IsLooping { get; set; }

    /// <summary>Whether a sound has begun and not ended. Also true while it is paused.</summary>
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    /// <summary>Current position in the sound.</summary>
    public float PositionSeconds { get; private set; }

    /// <summary>
    /// Starts a sound, and stops the previous one. A sound of up to ten seconds is always heard from its beginning. A longer one can
    /// start at any second, and should then be a seamless loop, since it goes on with its beginning.
    /// </summary>
    public void Play(Sound sound, float startSeconds = 0)
    {
        Stop();
        Sound = sound;
        PositionSeconds = _startSeconds = startSeconds;
        IsPlaying = true;
        sounds.AddPlaying(this);
    }

    public void Pause() => IsPaused = IsPlaying;
    public void Resume() => IsPaused = false;

    public void Stop()
    {
        _voice?.FadeOut();
        End();
    }

    internal void Advance(float seconds)
    {
        if (!IsPlaying) return;
        _voice ??= sounds.StartVoice(Sound!, _startSeconds);
        _voice?.CopySettings(this);
        if (!IsPaused) AdvancePosition(seconds * Pitch);
    }

    private void AdvancePosition(float seconds)
    {
        PositionSeconds += seconds;
        if (PositionSeconds < Sound!.Seconds) return;
        // The voice isn't ended here: it may have begun a little later, and still plays to its end.
        if (IsLooping) PositionSeconds = Sound.Seconds > 0 ? PositionSeconds % Sound.Seconds : 0;
        else End();
    }

    private void End()
    {
        _voice = null;
        IsPlaying = IsPaused = false;
        PositionSeconds = 0;
    }
}
