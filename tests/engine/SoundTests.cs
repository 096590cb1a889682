namespace engine.tests;

/// <summary>Sounds are timed without an audio device, because the game waits for their ends.</summary>
public sealed class SoundTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private Sounds Sounds => _testStage.Stage.Sounds;

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData("sfx/levelUp", 1.783f)]
    [InlineData("sfx/add", 0.0426f)]
    [InlineData("music/fishing", 62.609f)] // the last packet is longer than the song
    public void The_length_of_a_sound_is_known_at_once(string name, float seconds) =>
        Assert.Equal(seconds, Sounds.Get(name).Seconds, 0.001f);

    [Theory]
    [InlineData(1, 1.783f)]
    [InlineData(2, 0.892f)]
    public void A_sound_that_plays_once_ends_after_its_length(float pitch, float seconds)
    {
        SoundSource source = Sounds.Play(Sounds.Get("sfx/levelUp"));
        source.Pitch = pitch;

        _testStage.Play(seconds - 0.05f);
        Assert.True(source.IsPlaying);
        _testStage.Play(0.1f);

        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_loop_plays_until_it_is_stopped_and_waits_while_it_is_paused()
    {
        var source = new SoundSource(Sounds) { IsLooping = true };
        source.Play(Sounds.Get("sfx/levelUp"));
        _testStage.Play(seconds: 2);
        Assert.Equal(2 - 1.783f, source.PositionSeconds, 0.01f);

        source.Pause();
        _testStage.Play(seconds: 1);
        Assert.Equal(2 - 1.783f, source.PositionSeconds, 0.01f);

        source.Resume();
        _testStage.Play(seconds: 1);
        Assert.Equal(3 - 1.783f, source.PositionSeconds, 0.01f);

        source.Stop();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Sound_emitter_stops_when_its_object_is_deactivated()
    {
        SoundEmitter emitter = _testStage.Add("radio").Add(new SoundEmitter());
        emitter.Source.Play(Sounds.Get("music/work"));

        emitter.Object.IsActive = false;

        Assert.False(emitter.Source.IsPlaying);
    }

    [Theory]
    [InlineData("text", "It is not an Ogg Vorbis file")]
    [InlineData("empty", "It is not an Ogg Vorbis file")]
    [InlineData("half", "It is truncated")]
    [InlineData("missing", "Could not find file")]
    public void A_broken_sound_is_logged_by_name_and_silent(string name, string reason)
    {
        string folder = Directory.CreateDirectory(Path.Combine(_testStage.Folder, "content", "sound")).FullName;
        File.WriteAllText(Path.Combine(folder, "text.ogg"), "One day, a long time ago, there was a cat that could sing.");
        File.WriteAllBytes(Path.Combine(folder, "empty.ogg"), []);
        byte[] whole = File.ReadAllBytes(Path.Combine(_testStage.Stage.Platform.ContentFolder, "sound/sfx/levelUp.ogg"));
        File.WriteAllBytes(Path.Combine(folder, "half.ogg"), whole[..7000]);
        var logLines = new List<LogLine>();
        var platform = new Platform { DataFolder = _testStage.Folder, ContentFolder = Path.GetDirectoryName(folder)! };
        platform.Log.Written += logLines.Add;
        using var stage = new Stage(platform);

        SoundSource source = stage.Sounds.Play(stage.Sounds.Get(name));
        stage.Step(0.02f);
        stage.Sounds.Get(name);

        Assert.False(source.IsPlaying);
        string message = Assert.Single(logLines).Text;
        Assert.Contains(name, message);
        Assert.Contains(reason, message);
    }
}
