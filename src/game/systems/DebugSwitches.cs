namespace core;

/// <summary>What developers switch on here while they look for something. In the game that players get, all of it is off.</summary>
public static class DebugSwitches
{
    /// <summary>Lets the game believe that there is no network.</summary>
    public static bool ForceOffline => false;

    /// <summary>Each saved game goes on in her own house.</summary>
    public static bool ForceOwnHouse => false;

    /// <summary>Nobody speaks aloud.</summary>
    public static bool SkipVoice => false;

    /// <summary>What shows itself only after a while is there at once.</summary>
    public static bool SkipDelays => false;

    /// <summary>A new game begins with the <c>testItem</c>s of <c>content/actors/player.json</c>.</summary>
    public static bool AddTestItems => false;

    /// <summary>The name by which a developer wants to be known: the setting PELUNDI_CUSTOM_ID. Nothing asks for it yet.</summary>
    public static string CustomUserId { get; set; } = "";
}
