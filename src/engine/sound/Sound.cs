namespace engine;

/// <summary>A recorded sound. Its length is known at once; its samples are only decoded when it is played.</summary>
public sealed class Sound
{
    // Longer sounds don't stay in memory: a minute of music takes 10 MB, and is decoded again in a tenth of a second.
    private const float MaxCachedSeconds = 10;

    private readonly Func<Stream> _open;

    internal Sound(string name, OggFormat format, Func<Stream> open, bool isShared)
    {
        Name = name;
        Format = format;
        _open = open;
        CachesSamples = isShared && Seconds <= MaxCachedSeconds;
    }

    public string Name { get; }

    /// <summary>Duration at normal pitch, or 0 if the sound is broken.</summary>
    public float Seconds => Format.SampleRate == 0 ? 0 : (float)((double)Format.FrameCount / Format.SampleRate);

    internal OggFormat Format { get; }

    /// <summary>Whether the sound can't be played. The log says why.</summary>
    internal bool IsBroken => Format.FrameCount == 0;

    /// <summary>Whether its samples stay in memory while it isn't played.</summary>
    internal bool CachesSamples { get; }

    /// <summary>The decoded samples, or null while they aren't in memory.</summary>
    internal SoundBuffer? Buffer { get; set; }

    internal Stream Open() => _open();

    public override string ToString() => Name;
}
