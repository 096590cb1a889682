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
    private const float QuietVolume = 0.5f;

    private readonly Dictionary<SceneData, AmbientSound[]> _soundsByPlace = [];
    private readonly Dictionary<Sound, SoundSource> _sources = [];

    protected override void OnCreate()
    {
        IReadOnlyList<Soundscape> all = Stage.Content.All<Soundscape>();
        foreach (SceneData place in all.SelectMany(static soundscape => soundscape.places).Distinct())
        {
            _soundsByPlace[place] = Soundscape.Of(place, all);
        }
        foreach (Sound sound in all.SelectMany(static soundscape => soundscape.sounds).Select(static ambient => ambient.sound).Distinct())
        {
            _sources[sound] = NewLoop();
        }
    }

    protected override void OnUpdate()
    {
        AmbientSound[] currentSounds = _soundsByPlace.GetValueOrDefault(GLOBAL.CurrentScene) ?? [];
        float volume = SystemLocator.GameClock.IsRunning || SystemLocator.AudioSystem.Theme.IsPaused ? 1 : QuietVolume;
        foreach ((Sound sound, SoundSource source) in _sources) Fade(source, sound, volume * VolumeOf(sound, currentSounds));
    }

    private static float VolumeOf(Sound sound, AmbientSound[] currentSounds)
    {
        float volume = 0;
        foreach (AmbientSound ambientSound in currentSounds)
        {
            if (ambientSound.sound == sound) volume = Math.Max(volume, ambientSound.VolumeAt(Time.Now, SystemLocator.RainState));
        }
        return volume;
    }

    private SoundSource NewLoop() => new(Stage.Sounds) { Channel = Stage.Sounds.Channel("SFX"), IsLooping = true, Volume = 0 };

    // Silent loops are stopped to free memory, about 4 MB each. They resume at the position they would have reached by now, or
    // the rooster would crow each time a door opens.
    private void Fade(SoundSource source, Sound sound, float volume)
    {
        float step = Stage.DeltaSeconds / FadeSeconds;
        source.Volume += Math.Clamp(volume - source.Volume, -step, step);
        if (source.Volume == 0) source.Stop();
        else if (!source.IsPlaying) source.Play(sound, startSeconds: (float)(Stage.Now % sound.Seconds));
    }
}
