using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>A sound that plays on the sound device. It begins as soon as its samples are decoded.</summary>
internal sealed class Voice
{
    // Loops are faded in, since they may begin in the middle of a wave, which would click. What is stopped or paused is faded
    // out, since a sudden end startles.
    private const float RiseSeconds = 0.1f, FallSeconds = 0.2f;

    // Longest step of a fade in seconds. After a long frame, the volume would jump and click.
    private const float LongestStep = 0.02f;

    private readonly SoundBuffer _buffer;
    private SoundEffectInstance? _instance;
    private float _volume = 1;
    // Progress of the fade, from 0 for silence to 1. Squared for the volume, so that half of it sounds half as loud.
    private float _loudness;
    private float _octaves;
    private bool _isLooping;
    private bool _isPaused;
    private bool _isEnding;

    public Voice(SoundBuffer buffer)
    {
        _buffer = buffer;
        buffer.Enter();
    }

    public void Follow(SoundSource source)
    {
        _isPaused = source.IsPaused;
        if (_isPaused) return;

        _volume = Math.Clamp(source.Volume * (source.Channel?.Gain ?? 1), 0, 1);
        _octaves = MathF.Log2(source.Pitch);
        _isLooping = source.IsLooping;
    }

    /// <summary>Fades the sound out. One that isn't ended plays to its end.</summary>
    public void End() => _isEnding = true;

    /// <summary>Stops the sound at once, without a fade.</summary>
    public void Stop()
    {
        _instance?.Dispose();
        _buffer.Leave();
    }

    /// <summary>Returns false when the sound has ended.</summary>
    public bool Advance(float seconds, bool isResting)
    {
        if (_instance is null ? Wait(isResting) : Adjust(_instance, seconds, isResting)) return true;
        Stop();
        return false;
    }

    private bool Wait(bool isResting) => !_isEnding && (!_buffer.IsReady || _isPaused || isResting || Begin());

    private bool Begin()
    {
        _instance = _buffer.CreateInstance();
        if (_instance is null) return false;
        _loudness = _isLooping ? 0 : 1;
        _instance.IsLooped = _isLooping;
        _instance.Volume = _volume * _loudness;
        _instance.Pitch = _octaves;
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

    private bool Adjust(SoundEffectInstance instance, float seconds, bool isResting)
    {
        float step = Math.Min(seconds, LongestStep);
        _loudness = Math.Clamp(_loudness + (_isPaused || _isEnding ? -step / FallSeconds : step / RiseSeconds), 0, 1);
        float volume = _volume * _loudness * _loudness;
        if (instance.Volume != volume) instance.Volume = volume;
        if (instance.Pitch != _octaves) instance.Pitch = _octaves;
        if (instance.IsLooped != _isLooping) instance.IsLooped = _isLooping;

        SoundState state = instance.State;
        bool isPaused = isResting || (_isPaused && _loudness == 0);
        if (isPaused && state == SoundState.Playing) instance.Pause();
        if (!isPaused && state == SoundState.Paused) instance.Resume();
        return state != SoundState.Stopped && !(_isEnding && _loudness == 0);
    }
}
