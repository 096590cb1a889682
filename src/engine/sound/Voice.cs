using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>A sound that plays on the sound device. It begins as soon as its samples are decoded.</summary>
internal sealed class Voice
{
    // Loops are faded in, since they may begin in the middle of a wave, which would click. What is stopped or paused is faded
    // out, since a sudden end startles.
    private const float FadeInSeconds = 0.1f, FadeOutSeconds = 0.2f;

    // Longest step of a fade. After a long frame, the volume would jump and click.
    private const float MaxFadeStepSeconds = 0.02f;

    private readonly SoundBuffer _buffer;
    private SoundEffectInstance? _instance;
    private float _volume = 1;

    // Progress of the fade, from 0 for silence to 1. Squared for the volume, so that half of it sounds half as loud.
    private float _fadeProgress;
    private float _pitchInOctaves;
    private bool _isLooping;
    private bool _isPaused;
    private bool _isFadingOut;

    public Voice(SoundBuffer buffer)
    {
        _buffer = buffer;
        buffer.Retain();
    }

    public void CopySettings(SoundSource source)
    {
        _isPaused = source.IsPaused;
        if (_isPaused) return;

        _volume = Math.Clamp(source.Volume * (source.Channel?.Gain ?? 1), 0, 1);
        _pitchInOctaves = MathF.Log2(source.Pitch);
        _isLooping = source.IsLooping;
    }

    /// <summary>Fades the sound out and ends it. Without this call, it plays to its end, and a loop goes on.</summary>
    public void FadeOut() => _isFadingOut = true;

    /// <summary>Stops the sound at once, without a fade.</summary>
    public void Stop()
    {
        _instance?.Dispose();
        _buffer.Release();
    }

    /// <summary>Returns false when the sound has ended.</summary>
    public bool Advance(float seconds, bool isSuspended)
    {
        bool continues = _instance is null ? StartWhenReady(isSuspended) : UpdateInstance(_instance, seconds, isSuspended);
        if (!continues) Stop();
        return continues;
    }

    /// <summary>Returns false if the sound was stopped before it began, or can't be played.</summary>
    private bool StartWhenReady(bool isSuspended)
    {
        if (_isFadingOut) return false;
        bool mustWait = !_buffer.IsReady || _isPaused || isSuspended;
        return mustWait || TryStart();
    }

    private bool TryStart()
    {
        _instance = _buffer.CreateInstance();
        if (_instance is null) return false;
        _fadeProgress = _isLooping ? 0 : 1;
        _instance.IsLooped = _isLooping;
        _instance.Volume = _volume * _fadeProgress;
        _instance.Pitch = _pitchInOctaves;
        try
        {
            _instance.Play();
            return true;
        }
        catch (InstancePlayLimitException)
        {
            return false; // inaudible among hundreds of sounds
        }
    }

    /// <summary>Returns false when the sound has ended or is faded out.</summary>
    private bool UpdateInstance(SoundEffectInstance instance, float seconds, bool isSuspended)
    {
        float stepSeconds = Math.Min(seconds, MaxFadeStepSeconds);
        float fadeStep = _isPaused || _isFadingOut ? -stepSeconds / FadeOutSeconds : stepSeconds / FadeInSeconds;
        _fadeProgress = Math.Clamp(_fadeProgress + fadeStep, 0, 1);
        float volume = _volume * _fadeProgress * _fadeProgress;
        if (instance.Volume != volume) instance.Volume = volume;
        if (instance.Pitch != _pitchInOctaves) instance.Pitch = _pitchInOctaves;
        if (instance.IsLooped != _isLooping) instance.IsLooped = _isLooping;

        SoundState state = instance.State;
        bool isPaused = isSuspended || (_isPaused && _fadeProgress == 0);
        if (isPaused && state == SoundState.Playing) instance.Pause();
        if (!isPaused && state == SoundState.Paused) instance.Resume();
        return state != SoundState.Stopped && !(_isFadingOut && _fadeProgress == 0);
    }
}
