using core;

namespace audio;

/// <summary>Gives access to the <see cref="AudioSystem"/> and its sounds.</summary>
public static class GlobalSounds
{
    // Silent until the content is loaded. Created without its required members, which have no value yet.
    private static SoundLibrary s_sounds = Activator.CreateInstance<SoundLibrary>();

    extension(GLOBAL)
    {
        public static SoundLibrary SoundLibrary { get => s_sounds; internal set => s_sounds = value; }
    }

    /// <summary>
    /// Plays a sound effect once: see <see cref="AudioSystem.PlaySfx"/>. Does nothing before the systems have started.
    /// </summary>
    public static SoundSource? PlaySound(this Sound? clip) => SystemLocator.Get<AudioSystem>()?.PlaySfx(clip);

    extension(SystemLocator)
    {
        public static AudioSystem AudioSystem => SystemLocator.Get<AudioSystem>()!;
    }
}
