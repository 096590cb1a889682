using core;

namespace audio;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalSounds
{
    private static SoundLibrary s_sounds = Activator.CreateInstance<SoundLibrary>(); // silence, until the content has come

    extension(GLOBAL)
    {
        public static SoundLibrary SoundLibrary { get => s_sounds; internal set => s_sounds = value; }
    }

    /// <summary>Plays it once: see <see cref="AudioSystem.PlaySfx"/>. Before the systems have started, nothing is heard.</summary>
    public static SoundSource? PlaySound(this Sound? clip) => SystemLocator.Get<AudioSystem>()?.PlaySfx(clip);

    extension(SystemLocator)
    {
        public static AudioSystem AudioSystem => SystemLocator.Get<AudioSystem>()!;
    }
}
