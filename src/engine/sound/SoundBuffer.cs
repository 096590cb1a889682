using System.Buffers;
using Microsoft.Xna.Framework.Audio;

namespace engine;

/// <summary>The decoded samples of a sound. Decoded in the background, then shared by all voices that play it.</summary>
internal sealed class SoundBuffer
{
    private readonly Sound _sound;
    private readonly float _start;
    private readonly Log _log;
    private readonly Lock _lock = new();
    private SoundEffect? _effect;
    private volatile bool _isReady;
    private bool _isGone;
    private int _users;

    public SoundBuffer(Sound sound, float start, Log log)
    {
        _sound = sound;
        // Samples that stay in memory are shared with later voices, so they always begin at 0.
        _start = sound.KeepsSamples ? 0 : start;
        _log = log;
        Task.Run(Load).LogFailure(log);
    }

    public bool IsReady => _isReady;

    /// <summary>Whether a voice that starts at this second can use them.</summary>
    public bool Suit(float start) => _sound.KeepsSamples || _start == start;

    /// <summary>Adds a reference, for a voice that uses the samples.</summary>
    public void Enter() => _users++;

    /// <summary>Removes a reference. The last one frees the samples, unless they stay in memory.</summary>
    public void Leave()
    {
        if (--_users > 0 || _sound.KeepsSamples) return;
        if (_sound.Buffer == this) _sound.Buffer = null; // may have been replaced meanwhile
        lock (_lock)
        {
            _isGone = true;
            _effect?.Dispose();
        }
    }

    /// <summary>Null if the sound is broken.</summary>
    public SoundEffectInstance? CreateInstance() => _effect?.CreateInstance();

    private void Load()
    {
        SoundEffect? effect = Decode();
        lock (_lock)
        {
            if (_isGone) effect?.Dispose();
            else _effect = effect;
        }
        _isReady = true;
    }

    private SoundEffect? Decode()
    {
        OggLength length = _sound.Length;
        if (_sound.IsBroken) return null; // already logged when it was measured

        // Uses a rented buffer, since a song takes 10 MB, and the device makes its own copy.
        int byteCount = (int)length.Frames * length.Channels * sizeof(short);
        byte[] samples = ArrayPool<byte>.Shared.Rent(byteCount);
        try
        {
            using Stream file = _sound.Open();
            OggVorbis.Decode(file, samples.AsSpan(0, byteCount));
            int start = (int)(_start * length.Rate % length.Frames);
            BeginAt(start * length.Channels * sizeof(short), samples.AsSpan(0, byteCount));
            return new SoundEffect(samples, 0, byteCount, length.Rate, (AudioChannels)length.Channels, 0, 0);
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
    private static void BeginAt(int start, Span<byte> loop)
    {
        if (start == 0) return;
        loop[..start].Reverse();
        loop[start..].Reverse();
        loop.Reverse();
    }
}
