using core;
using engine.tests;
using environment;
using flows;
using journeys;
using time;

namespace audio.tests;

public sealed class AmbienceTests
{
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
    public void Ambient_sound_fades_in_and_out_around_its_hours(string from, string until, string now, float loudness)
    {
        using var quiet = new QuietStage();
        Sound loop = quiet.Stage.Sounds.Get("ambience/river");
        var sound = new AmbientSound { sound = loop, from = Time.Parse(from), until = Time.Parse(until) };

        Assert.Equal(loudness, sound.LoudnessAt(Time.Parse(now), new RainState()), tolerance: 0.001f);
    }

    [Fact]
    public async Task Every_place_has_an_ambient_sound_at_any_hour()
    {
        using var quiet = new QuietStage();
        await quiet.Stage.Content.AddKinds().Load();
        IReadOnlyList<Soundscape> all = quiet.Stage.Content.All<Soundscape>();

        string[] silent = [.. from place in quiet.Stage.Content.All<SceneData>()
                              where place.layout is not null
                              from hour in Enumerable.Range(0, 24)
                              where !Soundscape.Of(place, all).Any(one => one.LoudnessAt(new Time(hour, 30), new RainState()) > 0)
                              select $"{place} {hour}:30"];

        Assert.Empty(silent);
    }

    [Fact]
    public void Ambient_sound_follows_the_place_and_is_softer_while_the_game_is_paused()
    {
        using var play = new Play();
        play.BeginGame().GoTo("Area 1").At("08:00").Wait(seconds: 3);
        Assert.Equal(["ambience/morningBirds"], Loops(play.Stage));

        play.GoTo("Warteg").Wait(seconds: 3);
        Assert.Equal(["ambience/fewVoices", "ambience/sizzling"], Loops(play.Stage));
        float usual = Volume(play.Stage);

        GLOBAL.App.Pause();
        play.Wait(seconds: 3);
        Assert.Equal(usual / 2, Volume(play.Stage), tolerance: 0.01f);

        SystemLocator.AudioSystem.PauseMusic(); // full volume without music
        play.Wait(seconds: 3);
        Assert.Equal(usual, Volume(play.Stage), tolerance: 0.01f);
    }

    private static string[] Loops(Stage stage) => [.. AmbientSources(stage).Select(static source => source.Sound!.Name).Order()];

    private static float Volume(Stage stage) => AmbientSources(stage).Sum(static source => source.Volume);

    private static IEnumerable<SoundSource> AmbientSources(Stage stage) =>
        stage.Sounds.Playing.Where(static source => source.Sound!.Name.StartsWith("ambience/", StringComparison.Ordinal));
}
