namespace core;

/// <summary>What developers switch on while they look for something. In the game that players get, all of it is off.</summary>
public static class DebugSwitches
{
    /// <summary>Lets the game believe that there is no network.</summary>
    public const bool ForceOffline = false;
}
