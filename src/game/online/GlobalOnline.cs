using core;

namespace online;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalOnline
{
    private static DateTime s_serverTime;
    private static int s_reportSlotIndex;

    extension(GLOBAL)
    {
        /// <summary>Whoever keeps her saves can be reached. Inside the program that is always so.</summary>
        public static bool IsOnline => !DebugSwitches.ForceOffline && (WebServices.Endpoints.IsLocal || Stage.Current.Machine.HasNetwork());

        /// <summary>By the clock of the real world: the server's, or this computer's when no answer came.</summary>
        public static DateTime LastServerTime { get => s_serverTime; internal set => s_serverTime = value; }

        /// <summary>Where <see cref="save.ServerCloudSaveStorage"/> saved last, in the game itself 0. Reports of faults name it.</summary>
        public static int ReportSlotIndex { get => s_reportSlotIndex; internal set => s_reportSlotIndex = value; }
    }
}
