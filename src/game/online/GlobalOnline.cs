using core;

namespace online;

/// <summary>Gives access to the state of the online services.</summary>
public static class GlobalOnline
{
    private static DateTime s_serverTime;
    private static int s_reportSlotIndex;

    extension(GLOBAL)
    {
        /// <summary>Whether the store of the saved games can be reached. Always true if it is on this computer.</summary>
        public static bool IsOnline =>
            !DebugSwitches.ForceOffline && (WebServices.Endpoints.IsLocal || Stage.Current.Platform.HasNetwork());

        /// <summary>Last known real time: from the server, or from this computer if the server didn't answer.</summary>
        public static DateTime LastServerTime { get => s_serverTime; internal set => s_serverTime = value; }

        /// <summary>
        /// Slot of the last save by <see cref="save.ServerCloudSaveStorage"/>, for bug reports. Always 0 in the game itself.
        /// </summary>
        public static int ReportSlotIndex { get => s_reportSlotIndex; internal set => s_reportSlotIndex = value; }
    }
}
