/*
 * Checks when ambient sounds are heard and how loud they are. The first two tests ask VolumeAt
 * directly, for chosen hours and for the sounds of each place in the content. The others run the
 * game through GameDriver and read the sources that are playing. They wait FadeSeconds after each
 * change, since during a fade an old source could still be listed and a volume not yet be final.
 */
using core;
using environment;
using flows;
using time;

namespace audio.tests;

public sealed class AmbienceTests
{
    // A little longer than a fade.
    private const float FadeSeconds = 3;

    /// <summary>
    /// The fade is centred on the hour itself: 0 at eight minutes before 05:00, half at 05:00 and
    /// full at 05:08. Hours from 18:15 until 04:30 run over midnight, so 02:00 lies within them,
    /// and equal hours mean the whole day.
    /// </summary>
    [Theory]
    [InlineData("05:00", "10:00", "04:52", 0)]
    [InlineData("05:00", "10:00", "05:00", 0.5f)] // half faded in
    [InlineData("05:00", "10:00", "05:08", 1)]
    [InlineData("05:00", "10:00", "10:00", 0.5f)]
    [InlineData("05:00", "10:00", "10:08", 0)]
    [InlineData("18:15", "04:30", "02:00", 1)]
    [InlineData("18:15", "04:30", "04:30", 0.5f)]
    [InlineData("18:15", "04:30", "12:00", 0)]
    [InlineData("00:00", "00:00", "00:00", 1)]    // day and night
    public void Ambient_sound_fades_in_and_out_around_its_hours(string from, string until, string now, float expected)
    {
        using var testStage = new TestStage();
        Sound loop = testStage.Stage.Sounds.Get("ambience/river");
        var sound = new AmbientSound { sound = loop, from = Time.Parse(from), until = Time.Parse(until) };

        Assert.Equal(expected, sound.VolumeAt(Time.Parse(now), new RainState()), tolerance: 0.001f);
    }

    [Fact]
    public async Task Every_place_has_an_ambient_sound_at_any_hour()
    {
        using var testStage = new TestStage();
        await testStage.Stage.Content.AddKinds().Load();
        IReadOnlyList<Soundscape> soundscapes = testStage.Stage.Content.All<Soundscape>();

        var dry = new RainState();
        // Collects each place and hour at which no sound is above 0, so a failure names them.
        // Volumes are taken at half past each hour, and scenes without a layout are passed over.
        Assert.Empty(
            from place in testStage.Stage.Content.All<SceneData>()
            where place.layout is not null
            let sounds = Soundscape.Of(place, soundscapes)
            from hour in Enumerable.Range(0, 24)
            where !Array.Exists(sounds, sound => sound.VolumeAt(new Time(hour, 30), dry) > 0)
            select $"{place} {hour}:30");
    }

    [Fact]
    public void Ambient_sounds_follow_the_place()
    {
        using var driver = new GameDriver();
        driver.BeginGame().GoTo("Area 1").SetTime("08:00").Wait(FadeSeconds);
        Assert.Equal(["ambience/morningBirds"], Loops(driver.Stage));

        driver.GoTo("Warteg").Wait(FadeSeconds);
        Assert.Equal(["ambience/fewVoices", "ambience/sizzling"], Loops(driver.Stage));
    }

    [Fact]
    public void Ambient_sounds_are_half_as_loud_while_the_game_is_paused()
    {
        using var driver = new GameDriver();
        driver.BeginGame().GoTo("Area 1").SetTime("08:00").Wait(FadeSeconds);
        float fullVolume = Volume(driver.Stage);

        GLOBAL.App.Pause();
        driver.Wait(FadeSeconds);

        Assert.Equal(fullVolume / 2, Volume(driver.Stage), tolerance: 0.01f);
    }

    [Fact]
    public void Ambient_sounds_keep_their_volume_in_a_pause_without_music()
    {
        using var driver = new GameDriver();
        driver.BeginGame().GoTo("Area 1").SetTime("08:00").Wait(FadeSeconds);
        float fullVolume = Volume(driver.Stage);

        GLOBAL.App.Pause();
        // Pausing the music is the only difference from the test before, and it must cancel the
        // halving.
        SystemLocator.AudioSystem.PauseMusic();
        driver.Wait(FadeSeconds);

        Assert.Equal(fullVolume, Volume(driver.Stage), tolerance: 0.01f);
    }

    private static string[] Loops(Stage stage) => [.. AmbientSources(stage).Select(static source => source.Sound!.Name).Order()];

    private static float Volume(Stage stage) => AmbientSources(stage).Sum(static source => source.Volume);

    /// <summary>
    /// Goes by the prefix of the sound's name, so sounds from elsewhere count neither for the names
    /// nor for the volume.
    /// </summary>
    private static IEnumerable<SoundSource> AmbientSources(Stage stage) =>
        stage.Sounds.Playing.Where(static source => source.Sound!.Name.StartsWith("ambience/", StringComparison.Ordinal));
}
