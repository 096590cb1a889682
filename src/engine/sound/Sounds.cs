namespace engine;

/// <summary>
/// Everything that can be heard. <see cref="Get"/> gives a sound of the content folder; <see cref="Play"/> plays it once,
/// a <see cref="SoundSource"/> also loops, pauses and fades it. All of it runs on the time of the stage, so a game
/// without loudspeakers plays just the same.
/// </summary>
public sealed class Sounds
{
    private readonly string _folder;
    private readonly Log _log;
    private readonly Dictionary<string, Sound> _sounds = [];
    private readonly Dictionary<string, SoundChannel> _channels = [];
    private readonly List<SoundSource> _playing = [];
    private volatile Loudspeakers? _loudspeakers;

    internal Sounds(Machine machine)
    {
        _folder = Path.Combine(machine.ContentFolder, "sound");
        _log = machine.Log;
    }

    /// <summary>All that has begun and not ended.</summary>
    public IReadOnlyList<SoundSource> Playing => _playing;

    /// <summary>
    /// The Ogg Vorbis file of this name in content/sound, as in "sfx/button". A broken one is logged and stays silent.
    /// Content that names sounds may ask for them in the background.
    /// </summary>
    public Sound Get(string name)
    {
        lock (_sounds)
        {
            if (_sounds.TryGetValue(name, out Sound? known)) return known;

            return _sounds[name] = Measure(name, () => File.OpenRead(PathOf(name)), isShared: true);
        }
    }

    /// <summary>A sound that came from elsewhere. Its samples go when nobody plays it any more.</summary>
    public Sound FromOgg(string name, byte[] ogg) => Measure(name, () => new MemoryStream(ogg), isShared: false);

    /// <summary>Sounds that are turned up and down together. It is there as soon as somebody names it.</summary>
    public SoundChannel Channel(string name)
    {
        if (!_channels.TryGetValue(name, out SoundChannel? channel)) _channels[name] = channel = new SoundChannel(name);
        return channel;
    }

    /// <summary>Plays it once. The source that does so can still be changed or stopped.</summary>
    public SoundSource Play(Sound sound, SoundChannel? channel = null)
    {
        var source = new SoundSource(this) { Channel = channel };
        source.Play(sound);
        return source;
    }

    /// <summary>Lets the computer's loudspeakers join in, as soon as the system has them ready. Without any, the game is silent.</summary>
    public void OpenLoudspeakers() => Task.Run(() => _loudspeakers = Loudspeakers.Open(_log)).LogFailure(_log);

    internal Voice? Begin(Sound sound, float start) => _loudspeakers?.Begin(sound, start);

    internal void Join(SoundSource source)
    {
        if (!_playing.Contains(source)) _playing.Add(source);
    }

    internal void Advance(float seconds, bool isResting)
    {
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            _playing[i].Advance(seconds);
            if (!_playing[i].IsPlaying) _playing.RemoveAt(i);
        }
        _loudspeakers?.Advance(seconds, isResting);
    }

    internal void Silence() => _loudspeakers?.Silence();

    private string PathOf(string name) => Path.Combine(_folder, name + ".ogg");

    private Sound Measure(string name, Func<Stream> open, bool isShared)
    {
        try
        {
            using Stream file = open();
            return new Sound(name, OggVorbis.Measure(file), open, isShared);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            _log.Error($"The sound '{name}' stays silent: {error.Message}");
            return new Sound(name, default, open, isShared);
        }
    }
}
