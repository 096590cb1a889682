namespace engine;

/// <summary>A recorded sound. Its length is known at once; its samples come when it is first heard.</summary>
public sealed class Sound
{
    // A minute of music takes 10 MB; it is decoded again in a tenth of a second.
    private const float LongestKeptSeconds = 10;

    private readonly Func<Stream> _open;

    internal Sound(string name, OggLength length, Func<Stream> open, bool isShared)
    {
        Name = name;
        Length = length;
        _open = open;
        KeepsSamples = isShared && Seconds <= LongestKeptSeconds;
    }

    public string Name { get; }

    /// <summary>How long it plays at its own pitch; 0 when it is broken.</summary>
    public float Seconds => Length.Rate == 0 ? 0 : (float)((double)Length.Frames / Length.Rate);

    internal OggLength Length { get; }

    /// <summary>It cannot be heard. Why, stands in the log.</summary>
    internal bool IsBroken => Length.Frames == 0;

    /// <summary>Whether its samples stay in memory when nobody plays it.</summary>
    internal bool KeepsSamples { get; }

    /// <summary>What the loudspeakers have made of it, as long as they need it.</summary>
    internal Samples? Samples { get; set; }

    internal Stream Open() => _open();

    public override string ToString() => Name;
}
