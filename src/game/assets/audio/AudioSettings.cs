namespace audio;

/// <summary>How loud she likes the game, in decibels, and whether steps are heard. This computer remembers it, not a saved game.</summary>
public static class AudioSettings
{
    private const float UsualDecibels = -12;

    /// <summary>One of them has been set.</summary>
    public static event Action? Changed;

    public static float Music { get => Preferences.Get("Music", UsualDecibels); set => Set("Music", value); }
    public static float Sfx { get => Preferences.Get("SFX", UsualDecibels); set => Set("SFX", value); }
    public static bool FootstepEnabled { get => Preferences.Get("Footstep", 1) == 1; set => Set("Footstep", value ? 1 : 0); }

    private static Preferences Preferences => Stage.Current.Machine.Preferences;

    /// <summary>The program starts, and nobody listens yet.</summary>
    public static void Initialize() => Changed = null;

    private static void Set(string name, double value)
    {
        Preferences.Set(name, value);
        Changed.Tell(Stage.Current.Log);
    }
}
