namespace engine;

/// <summary>
/// Everything that can be heard. <see cref="Get"/> returns a sound of the content folder, and <see cref="Play"/> plays it once. A
/// <see cref="SoundSource"/> can also loop, pause and fade it. Sounds advance with game time, so a game without a sound device
/// plays the same.
/// </summary>
public sealed class Sounds
{
    private readonly string _folder;
    private readonly Log _log;
    private readonly Dictionary<string, Sound> _sounds = [];
    private readonly Dictionary<string, SoundChannel> _channels = [];
    private readonly List<SoundSource> _playing = [];
    private volatile AudioDevice? _device;

    internal Sounds(Platform platform)
    {
        _folder = Path.Combine(platform.ContentFolder, "sound");
        _log = platform.Log;
    }

    /// <summary>Sources whose sound has begun and not ended. One that was stopped is removed in the next frame.</summary>
    public IReadOnlyList<SoundSource> Playing => _playing;

    /// <summary>
    /// An Ogg Vorbis file in content/sound, by its path without the extension, such as "sfx/button". A broken one is logged and
    /// stays silent. Can be called from background threads while content loads.
    /// </summary>
    public Sound Get(string name)
    {
        lock (_sounds)
        {
            if (_sounds.TryGetValue(name, out Sound? existing)) return existing;

            return _sounds[name] = Create(name, () => File.OpenRead(PathOf(name)), isShared: true);
        }
    }

    /// <summary>A sound from outside the content folder. Its samples are freed when it isn't played any more.</summary>
    public Sound FromOgg(string name, byte[] ogg) => Create(name, () => new MemoryStream(ogg), isShared: false);

    /// <summary>The channel of this name, created when it is first used.</summary>
    public SoundChannel Channel(string name)
    {
        if (!_channels.TryGetValue(name, out SoundChannel? channel)) _channels[name] = channel = new SoundChannel(name);
        return channel;
    }

    /// <summary>Plays a sound once. The returned source can change or stop it.</summary>
    public SoundSource Play(Sound sound, SoundChannel? channel = null)
    {
        var source = new SoundSource(this) { Channel = channel };
        source.Play(sound);
        return source;
    }

    /// <summary>Opens the sound device in the background. Without one, the game is silent.</summary>
    public void OpenDevice() => Task.Run(() => _device = AudioDevice.Open(_log)).LogFailure(_log);

    internal Voice? StartVoice(Sound sound, float startSeconds) => _device?.StartVoice(sound, startSeconds);

    internal void AddPlaying(SoundSource source)
    {
        if (!_playing.Contains(source)) _playing.Add(source);
    }

    internal void Advance(float seconds, bool isSuspended)
    {
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            _playing[i].Advance(seconds);
            if (!_playing[i].IsPlaying) _playing.RemoveAt(i);
        }
        _device?.Advance(seconds, isSuspended);
    }

    internal void StopVoices() => _device?.StopVoices();

    private string PathOf(string name) => Path.Combine(_folder, name + ".ogg");

    private Sound Create(string name, Func<Stream> open, bool isShared)
    {
        try
        {
            using Stream file = open();
            return new Sound(name, OggVorbis.ReadFormat(file), open, isShared);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            _log.Error($"The sound '{name}' cannot be played: {error.Message}");
            return new Sound(name, default, open, isShared);
        }
    }
}
