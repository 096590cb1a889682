namespace core;

/// <summary>Debug flags. Developers change them here in the code; all are off in a release.</summary>
public static class DebugSwitches
{
    /// <summary>Simulates a missing network connection.</summary>
    public static bool ForceOffline => false;

    /// <summary>Loaded games always have the player's own house.</summary>
    public static bool ForceOwnHouse => false;

    /// <summary>Turns off voices.</summary>
    public static bool SkipVoice => false;

    /// <summary>Shows at once what normally appears after a delay.</summary>
    public static bool SkipDelays => false;

    /// <summary>Adds the <c>testItem</c>s of <c>content/actors/player.json</c> to a new game.</summary>
    public static bool AddTestItems => false;

    /// <summary>User id set by a developer, from the setting PELUNDI_CUSTOM_ID. Not used by the game.</summary>
    public static string CustomUserId { get; set; } = "";
}
