/*
 * Checks the length, position and end of sounds by playing frames of a test stage and reading the
 * state of a SoundSource. Time passes only through the stage's frames, so the tests need not wait
 * for real seconds. Broken files are tested on a second stage, whose content folder is written by
 * the test itself.
 */
namespace engine.tests;

/// <summary>Sounds are timed without an audio device, because the game waits for their ends.</summary>
public sealed class SoundTests : IDisposable
{
    private const string LevelUp = "sfx/levelUp";
    /// <summary>
    /// Must match the length of the file; the first case below verifies it, and the other timings
    /// are computed from it.
    /// </summary>
    private const float LevelUpSeconds = 1.783f;

    private readonly TestStage _testStage = new();

    private Sounds Sounds => _testStage.Stage.Sounds;

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData(LevelUp, LevelUpSeconds)]
    [InlineData("sfx/add", 0.0426f)]
    [InlineData("music/fishing", 62.609f)] // the last packet is longer than the song
    public void The_length_of_a_sound_is_known_at_once(string name, float seconds) =>
        Assert.Equal(seconds, Sounds.Get(name).Seconds, 0.001f);

    [Theory]
    [InlineData(1, LevelUpSeconds)]
    [InlineData(2, LevelUpSeconds / 2)]
    public void A_sound_that_plays_once_ends_after_its_length(float pitch, float seconds)
    {
        // The pitch divides the playing time: at 2, the sound ends after 1.783 / 2 = 0.89 seconds.
        // The checks are 0.05 seconds before and after that end.
        SoundSource source = Sounds.Play(Sounds.Get(LevelUp));
        source.Pitch = pitch;

        _testStage.Play(seconds - 0.05f);
        Assert.True(source.IsPlaying);
        _testStage.Play(0.1f);

        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_loop_starts_again_at_its_end()
    {
        SoundSource source = PlayLoop();

        _testStage.Play(seconds: 2);

        // The part beyond the end carries over into the next round: 2 - 1.783 = 0.217.
        Assert.Equal(2 - LevelUpSeconds, source.PositionSeconds, 0.01f);
    }

    [Fact]
    public void A_paused_sound_continues_where_it_was()
    {
        SoundSource source = PlayLoop();
        _testStage.Play(seconds: 0.5f);

        source.Pause();
        _testStage.Play(seconds: 1);
        Assert.Equal(0.5f, source.PositionSeconds, 0.01f);

        source.Resume();
        // The paused second does not count: 0.5 + 1 = 1.5, which is still before the loop's end at
        // 1.783.
        _testStage.Play(seconds: 1);
        Assert.Equal(1.5f, source.PositionSeconds, 0.01f);
    }

    [Fact]
    public void A_stopped_sound_no_longer_plays()
    {
        SoundSource source = PlayLoop();
        _testStage.Step();
        // Shows that the sound was playing, so that the last check can only succeed through Stop,
        // which takes effect without another frame.
        Assert.True(source.IsPlaying);

        source.Stop();

        Assert.False(source.IsPlaying);
    }

    [Theory]
    [InlineData("text", "It is not an Ogg Vorbis file")]
    [InlineData("empty", "It is not an Ogg Vorbis file")]
    [InlineData("half", "It is truncated")]
    [InlineData("missing", "Could not find file")]
    public void A_broken_sound_is_logged_once_by_name_and_silent(string name, string reason)
    {
        var logLines = new List<LogLine>();
        var platform = new Platform { DataFolder = _testStage.Folder, ContentFolder = CreateContentWithBrokenSounds() };
        // Subscribed before the stage exists, so a line logged while it is being created would
        // count as well.
        platform.Log.Written += logLines.Add;
        using var stage = new Stage(platform);

        SoundSource source = stage.Sounds.Play(stage.Sounds.Get(name));
        stage.Step(0.02f);
        // A second request for the same sound must not log the failure again.
        stage.Sounds.Get(name);

        Assert.False(source.IsPlaying);
        string message = Assert.Single(logLines).Text;
        Assert.Contains(name, message);
        Assert.Contains(reason, message);
    }

    private SoundSource PlayLoop()
    {
        var source = new SoundSource(Sounds) { IsLooping = true };
        source.Play(Sounds.Get(LevelUp));
        return source;
    }

    /// <summary>Returns the path of a content folder with the sounds "text", "empty" and "half".</summary>
    private string CreateContentWithBrokenSounds()
    {
        string content = Path.Combine(_testStage.Folder, "content");
        string folder = Directory.CreateDirectory(Path.Combine(content, "sound")).FullName;
        byte[] whole = File.ReadAllBytes(Path.Combine(TestStage.GameContentFolder, "sound", LevelUp + ".ogg"));
        File.WriteAllText(Path.Combine(folder, "text.ogg"), "One day, a long time ago, there was a cat that could sing.");
        File.WriteAllBytes(Path.Combine(folder, "empty.ogg"), []);
        // The first half begins like a proper Ogg Vorbis file, so it is reported as truncated and
        // not as another format. Nothing is written for "missing".
        File.WriteAllBytes(Path.Combine(folder, "half.ogg"), whole[..(whole.Length / 2)]);
        return content;
    }
}
