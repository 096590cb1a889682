using core;
using environment;
using time;

namespace audio;

/// <summary>
/// Plays the ambient sounds of the current place under the music, as its <see cref="Soundscape"/> defines them. When the place
/// changes, the old sounds fade out while the new ones fade in; those that both places have go on.
/// </summary>
public sealed class Ambience : Component
{
    private const float FadeSeconds = 2;

    // Ambience is quieter during dialogues and while the phone is open, but not if the music is paused.
    private const float QuietShare = 0.5f;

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
        float share = SystemLocator.GameClock.IsRunning || SystemLocator.AudioSystem.Theme.IsPaused ? 1 : QuietShare;
        foreach ((Sound sound, SoundSource source) in _sources) Fade(source, sound, share * LoudnessOf(sound, here));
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

    // Silent loops are stopped to free memory, about 4 MB each. They resume at the position they would have reached by now, or
    // the rooster would crow each time a door opens.
    private void Fade(SoundSource source, Sound sound, float volume)
    {
        float step = Stage.DeltaSeconds / FadeSeconds;
        source.Volume += Math.Clamp(volume - source.Volume, -step, step);
        if (source.Volume == 0) source.Stop();
        else if (!source.IsPlaying) source.Play(sound, start: (float)(Stage.Now % sound.Seconds));
    }
}
