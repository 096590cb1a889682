using System.Collections;
using core;
using userInterface;

namespace audio;

/// <summary>
/// Lets her hear the game: one music at a time, and sounds that play once. Which clips there are stands in the
/// <see cref="SoundLibrary"/>, how loud they are in <see cref="AudioSettings"/>.
/// </summary>
public sealed class AudioSystem : IGameSystem, IButtonSounds
{
    // Nobody taps twice in so short a time.
    private const float MomentSeconds = 0.05f;

    private readonly SoundChannel _music = Sounds.Channel("Music");
    private readonly SoundChannel _sfx = Sounds.Channel("SFX");

    public AudioSystem() => Theme = new SoundSource(Sounds) { Channel = _music, IsLooping = true };

    public string Alias => "AudioSystem";

    /// <summary>The first of all: whoever starts after it can already be heard.</summary>
    public int Priority => -20;

    /// <summary>The music that plays now.</summary>
    public SoundSource Theme { get; }

    /// <summary>What plays suits the place and the hour: nobody has chosen anything else.</summary>
    public bool IsSceneMusic => !Theme.IsPaused && Theme.Sound == GLOBAL.SoundLibrary.MusicNow;

    private static Sounds Sounds => Stage.Current.Sounds;

    public bool Matches(string key) => false;

    public IEnumerator Initialize()
    {
        ApplyVolumes();
        AudioSettings.Changed += ApplyVolumes;
        yield break;
    }

    /// <summary>Some sounds take ten seconds. In the menu nothing of her life is heard any more.</summary>
    public void Clear()
    {
        foreach (SoundSource sound in Sounds.Playing)
        {
            if (!sound.IsLooping) sound.Stop();
        }
    }

    /// <summary>Plays what suits the place and the hour. The main menu has its own music, which begins anew each time.</summary>
    public void PlaySceneMusic()
    {
        SoundLibrary clips = GLOBAL.SoundLibrary;
        if (GLOBAL.InMainMenu) PlayMusic(clips.mainMenu, restart: true);
        else PlayMusic(clips.MusicNow);
    }

    /// <summary>
    /// Plays it over and over. The same clip goes on as it is, unless it is to
    /// <paramref name="restart"/>; without a clip the last one does.
    /// </summary>
    public void PlayMusic(Sound? clip, bool restart = false)
    {
        if (clip is not null && (restart || clip != Theme.Sound)) Theme.Play(clip);
        else Theme.Resume();
    }

    public void PauseMusic() => Theme.Pause();

    /// <summary>Plays it once. Who wants to can stop it early, also when it has long ended. Null when there is nothing to play.</summary>
    public SoundSource? PlaySfx(Sound? clip)
    {
        if (clip is null) return null;

        // What begins twice in one moment would only be louder.
        SoundSource? begun = Sounds.Playing.FirstOrDefault(one =>
            one.Sound == clip && one is { IsPlaying: true, Seconds: < MomentSeconds });
        return begun ?? Sounds.Play(clip, _sfx);
    }

    void IButtonSounds.Play(ButtonSound sound) => PlaySfx(GLOBAL.SoundLibrary.ClipFor(sound));

    private void ApplyVolumes()
    {
        _music.Decibels = AudioSettings.Music;
        _sfx.Decibels = AudioSettings.Sfx;
    }
}
