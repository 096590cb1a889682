using System.Buffers;
using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>The decoded samples of a sound. Decoded in the background, then shared by all voices that play it.</summary>
internal sealed class SoundBuffer
{
    private readonly Sound _sound;
    private readonly float _startSeconds;
    private readonly Log _log;
    private readonly Lock _lock = new();
    private SoundEffect? _effect;
    private volatile bool _isReady;
    private bool _isReleased;
    private int _referenceCount;

    public SoundBuffer(Sound sound, float startSeconds, Log log)
    {
        _sound = sound;
        // Samples that stay in memory are shared with later voices, so they always begin at 0.
        _startSeconds = sound.CachesSamples ? 0 : startSeconds;
        _log = log;
        Task.Run(Load).LogFailure(log);
    }

    public bool IsReady => _isReady;

    /// <summary>Whether a voice that should start at this second can use these samples. Those of short sounds always begin at 0.</summary>
    public bool CanStartAt(float startSeconds) => _sound.CachesSamples || _startSeconds == startSeconds;

    /// <summary>Adds a reference, for a voice that uses the samples.</summary>
    public void Retain() => _referenceCount++;

    /// <summary>Removes a reference. The last one frees the samples, unless they stay in memory.</summary>
    public void Release()
    {
        if (--_referenceCount > 0 || _sound.CachesSamples) return;
        if (_sound.Buffer == this) _sound.Buffer = null; // may have been replaced meanwhile
        lock (_lock)
        {
            _isReleased = true;
            _effect?.Dispose();
        }
    }

    /// <summary>Creates an instance that can be played, or returns null if the sound is broken.</summary>
    public SoundEffectInstance? CreateInstance() => _effect?.CreateInstance();

    private void Load()
    {
        SoundEffect? effect = Decode();
        lock (_lock)
        {
            if (_isReleased) effect?.Dispose();
            else _effect = effect;
        }
        _isReady = true;
    }

    private SoundEffect? Decode()
    {
        OggFormat format = _sound.Format;
        if (_sound.IsBroken) return null; // already logged when its format was read

        // Uses a rented buffer, since a song takes 10 MB, and the device makes its own copy.
        int byteCount = (int)format.FrameCount * format.Channels * sizeof(short);
        byte[] samples = ArrayPool<byte>.Shared.Rent(byteCount);
        try
        {
            using Stream file = _sound.Open();
            OggVorbis.Decode(file, samples.AsSpan(0, byteCount));
            int startFrame = (int)(_startSeconds * format.SampleRate % format.FrameCount);
            Rotate(startFrame * format.Channels * sizeof(short), samples.AsSpan(0, byteCount));
            return new SoundEffect(samples, offset: 0, byteCount, format.SampleRate, (AudioChannels)format.Channels, loopStart: 0,
                loopLength: 0);
        }
        catch (Exception error) // a damaged file fails in many ways
        {
            _log.Error($"The sound '{_sound}' cannot be played: {error.Message}");
            return null;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(samples);
        }
    }

    /// <summary>Rotates a loop so that it begins at this byte. Reversing both parts, and then the whole, does so in place.</summary>
    private static void Rotate(int startByte, Span<byte> loop)
    {
        if (startByte == 0) return;
        loop[..startByte].Reverse();
        loop[startByte..].Reverse();
        loop.Reverse();
    }
}
