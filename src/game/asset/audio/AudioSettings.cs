namespace audio;

/// <summary>Volumes in decibels, and whether footsteps are heard. Stored on this computer, not in saved games.</summary>
public static class AudioSettings
{
    private const float DefaultDecibels = -12;

    /// <summary>Raised when a setting has changed.</summary>
    public static event Action? Changed;

    public static float Music { get => Preferences.Get("Music", DefaultDecibels); set => Set("Music", value); }
    public static float Sfx { get => Preferences.Get("SFX", DefaultDecibels); set => Set("SFX", value); }
    public static bool FootstepEnabled { get => Preferences.Get("Footstep", 1) == 1; set => Set("Footstep", value ? 1 : 0); }

    private static Preferences Preferences => Stage.Current.Platform.Preferences;

    /// <summary>Removes all listeners. Call when the program starts.</summary>
    public static void Initialize() => Changed = null;

    private static void Set(string name, double value)
    {
        Preferences.Set(name, value);
        Changed.RaiseSafely(Stage.Current.Log);
    }
}
