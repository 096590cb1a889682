using core;
using environment;
using time;

namespace audio;

/// <summary>
/// What she hears around her, under the music. Which sounds those are in each place stands in its <see cref="Soundscape"/>.
/// It outlives the change of place: the old place dies away while the new one begins, and what both have goes on.
/// </summary>
public sealed class Ambience : Component
{
    private const float GlideSeconds = 2;

    // While somebody talks to her, or she looks at her phone, the village keeps its voice down. In a silence it is all she hears.
    private const float ShareAtRest = 0.5f;

    private readonly Dictionary<SceneData, AmbientSound[]> _places = [];
    private readonly Dictionary<Sound, SoundSource> _sources = [];

    protected override void OnCreate()
    {
        IReadOnlyList<Soundscape> all = Stage.Content.All<Soundscape>();
        foreach (SceneData place in all.SelectMany(one => one.places).Distinct()) _places[place] = Soundscape.Of(place, all);
        foreach (Sound sound in all.SelectMany(one => one.sounds).Select(one => one.sound).Distinct()) _sources[sound] = NewLoop();
    }

    protected override void OnUpdate()
    {
        AmbientSound[] here = _places.GetValueOrDefault(GLOBAL.CurrentScene) ?? [];
        float share = SystemLocator.GameClock.IsRunning || SystemLocator.AudioSystem.Theme.IsPaused ? 1 : ShareAtRest;
        foreach ((Sound sound, SoundSource source) in _sources) Glide(source, sound, share * LoudnessOf(sound, here));
    }

    private static float LoudnessOf(Sound sound, AmbientSound[] here)
    {
        float loudness = 0;
        foreach (AmbientSound one in here)
        {
            if (one.sound == sound) loudness = Math.Max(loudness, one.LoudnessAt(Time.Now, SystemLocator.RainState));
        }
        return loudness;
    }

    private SoundSource NewLoop() => new(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX"), IsLooping = true, Volume = 0 };

    // What has died away is stopped, so that it leaves the memory: a loop takes 4 MB. When she is back, it has gone on
    // meanwhile: the rooster does not crow each time she opens the door.
    private void Glide(SoundSource source, Sound sound, float volume)
    {
        float step = Stage.DeltaSeconds / GlideSeconds;
        source.Volume += Math.Clamp(volume - source.Volume, -step, step);
        if (source.Volume == 0) source.Stop();
        else if (!source.IsPlaying) source.Play(sound, start: (float)(Stage.Now % sound.Seconds));
    }
}
