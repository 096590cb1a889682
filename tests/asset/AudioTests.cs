/*
 * Plays music and sounds on a simulated stage and checks what AudioSystem, AudioSettings and
 * SoundLibrary make of them. The constructor sets up events, then settings, then runs the audio
 * system's start routine, so a test can play at once. Time passes only through Play and Step of
 * the test stage, which is why positions can be compared with exact or nearly exact numbers.
 */
using core;
using environment;
using flows;
using gameEvent;
using tovarine.util;

namespace audio.tests;

public sealed class AudioTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly AudioSystem _audio = new();

    public AudioTests()
    {
        EVENT.Create();
        AudioSettings.Initialize();
        RoutineRunner.Run(SystemRegistry.Initialize([_audio]), "boot");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Music_continues_between_places_that_share_it()
    {
        Sound indoorMusic = Clip("music/indoorMusic");
        _audio.PlayMusic(indoorMusic);
        _testStage.Play(seconds: 2);

        // Asking for the clip that is already playing must neither restart nor replace it, so the
        // position stays near 2 seconds.
        _audio.PlayMusic(indoorMusic);
        Assert.Equal(2, _audio.Theme.PositionSeconds, tolerance: 0.1f);

        _audio.PlayMusic(null); // a place without music of its own
        // The position is rounded because the simulated steps need not add up to exactly 2
        // seconds.
        Assert.Equal((indoorMusic, 2), (_audio.Theme.Sound, MathF.Round(_audio.Theme.PositionSeconds)));
    }

    [Fact]
    public void Music_can_be_restarted()
    {
        Sound indoorMusic = Clip("music/indoorMusic");
        _audio.PlayMusic(indoorMusic);
        _testStage.Play(seconds: 2);

        _audio.PlayMusic(indoorMusic, restart: true);

        // No step passes after the restart, so the position is exactly 0.
        Assert.Equal(0, _audio.Theme.PositionSeconds);
    }

    [Fact]
    public void New_music_replaces_the_current_one()
    {
        _audio.PlayMusic(Clip("music/indoorMusic"));
        _audio.PlayMusic(Clip("music/dayOutdoor"));

        Assert.Equal(Clip("music/dayOutdoor"), _audio.Theme.Sound);
    }

    [Fact]
    public void Paused_music_resumes_when_played_again()
    {
        Sound indoorMusic = Clip("music/indoorMusic");
        // Music has to resume both when the same clip is requested and when a place requests none,
        // so the loop pauses it once for each case.
        foreach (Sound? requested in (Sound?[])[indoorMusic, null])
        {
            _audio.PlayMusic(indoorMusic);
            _audio.PauseMusic();
            Assert.True(_audio.Theme.IsPaused);

            _audio.PlayMusic(requested);
            Assert.False(_audio.Theme.IsPaused);
        }
    }

    [Fact]
    public void Stopping_a_sound_twice_does_not_stop_another()
    {
        Sound levelUp = Clip("sfx/levelUp");
        SoundSource first = levelUp.PlaySound()!;
        first.Stop();
        SoundSource second = levelUp.PlaySound()!, third = levelUp.PlaySound()!;

        // The first handle is stale by now. Stopping it again must not reach a sound that started
        // later, as could happen if sources were reused.
        first.Stop();

        Assert.True(second.IsPlaying);
        Assert.True(third.IsPlaying);
    }

    [Fact]
    public void Same_sound_plays_only_once_within_a_moment()
    {
        Sound ring = Clip("sfx/phoneNotif");
        ring.PlaySound();
        ring.PlaySound();
        // A single step is too short for the sound to be allowed again, so three requests leave
        // one playing source.
        _testStage.Step();
        ring.PlaySound();

        Assert.Single(_testStage.Stage.Sounds.Playing);
    }

    [Fact]
    public void Same_sound_can_play_again_a_moment_later()
    {
        Sound ring = Clip("sfx/phoneNotif");
        ring.PlaySound();
        // A tenth of a second is long enough for a repeat, and the first sound is still playing
        // then, hence a count of 2.
        _testStage.Play(seconds: 0.1f);
        ring.PlaySound();

        Assert.Equal(2, _testStage.Stage.Sounds.Playing.Count);
    }

    [Fact]
    public void Volume_settings_take_effect_at_once()
    {
        AudioSettings.Music = -30.5f;
        AudioSettings.Sfx = 0;

        // No step passes between setting and reading, so the setters themselves must reach the
        // channels.
        Assert.Equal(-30.5f, _testStage.Stage.Sounds.Channel("Music").Decibels);
        Assert.Equal(0, _testStage.Stage.Sounds.Channel("SFX").Decibels);
    }

    [Fact]
    public void Audio_settings_are_kept_after_a_restart()
    {
        const float defaultDecibels = -12;
        Assert.Equal((defaultDecibels, defaultDecibels), (AudioSettings.Music, AudioSettings.Sfx));
        Assert.True(AudioSettings.FootstepEnabled);
        AudioSettings.Music = -30.5f;
        AudioSettings.Sfx = 0;
        AudioSettings.FootstepEnabled = false;
        _testStage.Stage.Dispose();

        // Only the data folder is handed to the second stage, so the changed values have to come
        // through it.
        using var restarted = new Stage(new Platform { DataFolder = _testStage.Folder });

        Assert.Equal((-30.5f, 0), (AudioSettings.Music, AudioSettings.Sfx));
        Assert.False(AudioSettings.FootstepEnabled);
    }

    /// <summary>
    /// The rows sit on the limits between periods: at 5 there is no outdoor music, at 6 the morning
    /// begins. The Cafe has its own clip at 21, but at 22 it falls back to the general outdoor
    /// music.
    /// </summary>
    [Theory]
    [InlineData("Area 1", 5, null)]
    [InlineData("Area 1", 6, "morningOutdoor")]
    [InlineData("Area 1", 11, "dayOutdoor")]
    [InlineData("Kebun Rumah Ibu", 15, "noonOutdoor")]
    [InlineData("Kebun Rumah Ibu", 21, "afterNoonOutdoor")]
    [InlineData("Bank", 5, "indoorMusic")]
    [InlineData("Bank", 21, "indoorMusic")]
    [InlineData("Cafe", 21, "work")] // has music of its own
    [InlineData("Cafe", 22, "afterNoonOutdoor")]
    public async Task Each_place_and_hour_has_its_music(string place, int hour, string? music)
    {
        await _testStage.Stage.Content.AddKinds().Load();
        var overrides = new Dictionary<SceneData, Sound> { [Place("Cafe")] = Clip("music/work") };
        // The copy made by "with" replaces the overrides, so the result does not depend on those
        // in the content, and the loaded library stays as it is.
        SoundLibrary library = _testStage.Stage.Content.Get<SoundLibrary>("Sounds") with { overrideScene = overrides };

        Assert.Equal(music is null ? null : Clip("music/" + music), library.MusicFor(Place(place), hour));
    }

    private SceneData Place(string name) => _testStage.Stage.Content.Get<SceneData>("so_Scene - " + name);

    private Sound Clip(string name) => _testStage.Stage.Sounds.Get(name);
}
