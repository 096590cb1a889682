using System.Collections;
using core;
using userInterface;

namespace audio;

/// <summary>
/// Plays music, one piece at a time, and sound effects. The clips are in the <see cref="SoundLibrary"/>, the volumes in
/// <see cref="AudioSettings"/>.
/// </summary>
public sealed class AudioSystem : IGameSystem, IButtonSounds
{
    // A sound isn't started again within this time. It is shorter than the time between two taps.
    private const float MinRepeatSeconds = 0.05f;

    private readonly SoundChannel _music = Sounds.Channel("Music");
    private readonly SoundChannel _sfx = Sounds.Channel("SFX");

    public AudioSystem() => Theme = new SoundSource(Sounds) { Channel = _music, IsLooping = true };

    public string Alias => "AudioSystem";

    /// <summary>Before all other systems, so that they can play sounds while they start.</summary>
    public int Priority => -20;

    /// <summary>The current music.</summary>
    public SoundSource Theme { get; }

    /// <summary>
    /// Whether the current music is the default for the place and time, not one that a cutscene has chosen. False outdoors after
    /// midnight, where there is no default.
    /// </summary>
    public bool IsSceneMusic => !Theme.IsPaused && Theme.Sound == GLOBAL.SoundLibrary.MusicNow;

    private static Sounds Sounds => Stage.Current.Sounds;

    public bool Matches(string key) => false;

    public IEnumerator Initialize()
    {
        ApplyVolumes();
        AudioSettings.Changed += ApplyVolumes;
        yield break;
    }

    /// <summary>Stops all sounds that aren't loops, since some last ten seconds and would go on in the main menu.</summary>
    public void Clear()
    {
        foreach (SoundSource sound in Sounds.Playing)
        {
            if (!sound.IsLooping) sound.Stop();
        }
    }

    /// <summary>Plays the default music for the place and time. In the main menu, its own music starts from the beginning.</summary>
    public void PlaySceneMusic()
    {
        SoundLibrary clips = GLOBAL.SoundLibrary;
        if (GLOBAL.InMainMenu) PlayMusic(clips.mainMenu, restart: true);
        else PlayMusic(clips.MusicNow);
    }

    /// <summary>
    /// Plays music in a loop. If it is playing already, it goes on, unless <paramref name="restart"/> is set. Null resumes the
    /// last music.
    /// </summary>
    public void PlayMusic(Sound? clip, bool restart = false)
    {
        if (clip is not null && (restart || clip != Theme.Sound)) Theme.Play(clip);
        else Theme.Resume();
    }

    public void PauseMusic() => Theme.Pause();

    /// <summary>Plays a sound effect once. The returned source can stop it early. Null if there is no clip.</summary>
    public SoundSource? PlaySfx(Sound? clip)
    {
        if (clip is null) return null;

        // The same sound twice at one moment would only be louder.
        SoundSource? playing = Sounds.Playing.FirstOrDefault(source =>
            source.Sound == clip && source is { IsPlaying: true, PositionSeconds: < MinRepeatSeconds });
        return playing ?? Sounds.Play(clip, _sfx);
    }

    void IButtonSounds.Play(ButtonSound sound) => PlaySfx(GLOBAL.SoundLibrary.ClipFor(sound));

    private void ApplyVolumes()
    {
        _music.Decibels = AudioSettings.Music;
        _sfx.Decibels = AudioSettings.Sfx;
    }
}
