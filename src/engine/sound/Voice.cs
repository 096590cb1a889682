using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>One sound on the loudspeakers. It begins as soon as its samples are there.</summary>
internal sealed class Voice
{
    // A loop begins in the middle of a wave, which cracks, and a song that breaks off startles.
    private const float RiseSeconds = 0.1f, FallSeconds = 0.2f;

    // However long a frame was: what jumps would crack, too.
    private const float LongestStep = 0.02f;

    private readonly Samples _samples;
    private SoundEffectInstance? _instance;
    private float _volume = 1;
    private float _loudness; // 0 is silence, 1 all of its volume; a half sounds half as loud
    private float _octaves;
    private bool _isLooping;
    private bool _isPaused;
    private bool _isEnding;

    public Voice(Samples samples)
    {
        _samples = samples;
        samples.Enter();
    }

    public void Follow(SoundSource source)
    {
        _isPaused = source.IsPaused;
        if (_isPaused) return;

        _volume = Math.Clamp(source.Volume * (source.Channel?.Gain ?? 1), 0, 1);
        _octaves = MathF.Log2(source.Pitch);
        _isLooping = source.IsLooping;
    }

    /// <summary>Lets it die away. One that is not ended rings out.</summary>
    public void End() => _isEnding = true;

    /// <summary>Silences it at once.</summary>
    public void Stop()
    {
        _instance?.Dispose();
        _samples.Leave();
    }

    /// <summary>False when there is nothing more to hear.</summary>
    public bool Advance(float seconds, bool isResting)
    {
        if (_instance is null ? Wait(isResting) : Adjust(_instance, seconds, isResting)) return true;
        Stop();
        return false;
    }

    private bool Wait(bool isResting) => !_isEnding && (!_samples.IsReady || _isPaused || isResting || Begin());

    private bool Begin()
    {
        _instance = _samples.CreateInstance();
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
            return false; // among hundreds of sounds nobody misses one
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
