using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>One sound on the loudspeakers. It begins as soon as its samples are there.</summary>
internal sealed class Voice
{
    private readonly Samples _samples;
    private SoundEffectInstance? _instance;
    private float _volume = 1;
    private float _octaves;
    private bool _isLooping;
    private bool _isPaused;
    private bool _isStopped;

    public Voice(Samples samples)
    {
        _samples = samples;
        samples.Enter();
    }

    public void Follow(SoundSource source)
    {
        _volume = Math.Clamp(source.Volume * (source.Channel?.Gain ?? 1), 0, 1);
        _octaves = MathF.Log2(source.Pitch);
        _isLooping = source.IsLooping;
        _isPaused = source.IsPaused;
    }

    /// <summary>Silences it at once. One that is not stopped rings out.</summary>
    public void Stop()
    {
        if (_isStopped) return;
        _isStopped = true;
        _instance?.Dispose();
        _samples.Leave();
    }

    /// <summary>False when there is nothing more to hear.</summary>
    public bool Advance(bool isResting)
    {
        if (_isStopped) return false;
        bool isPaused = _isPaused || isResting;
        if (!_samples.IsReady || (_instance is null && isPaused)) return true;
        if (_instance is null ? Begin() : Adjust(_instance, isPaused)) return true;
        Stop();
        return false;
    }

    private bool Begin()
    {
        _instance = _samples.CreateInstance();
        if (_instance is null) return false;
        _instance.IsLooped = _isLooping;
        _instance.Volume = _volume;
        _instance.Pitch = _octaves;
        try
        {
            _instance.Play();
            return true;
        }
        catch (InstancePlayLimitException)
        {
            return false; // among hundreds of sounds nobody misses one
        }
    }

    private bool Adjust(SoundEffectInstance instance, bool isPaused)
    {
        if (instance.Volume != _volume) instance.Volume = _volume;
        if (instance.Pitch != _octaves) instance.Pitch = _octaves;
        if (instance.IsLooped != _isLooping) instance.IsLooped = _isLooping;

        SoundState state = instance.State;
        if (isPaused && state == SoundState.Playing) instance.Pause();
        if (!isPaused && state == SoundState.Paused) instance.Resume();
        return state != SoundState.Stopped;
    }
}
