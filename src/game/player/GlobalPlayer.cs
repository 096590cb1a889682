using core;
using time;

namespace player;

/// <summary>Gives access to stats and skills, and to data about the player and the last save.</summary>
public static class GlobalPlayer
{
    private static LocalizeData s_labels = null!;
    private static DateTime s_lastSave = GLOBAL.NeverSaved;
    private static (Date, Time) s_lastSaveGameTime;
    private static int s_lifeId;
    private static bool s_isLibraryMember;

    extension(GLOBAL)
    {
        public static LocalizeData LocalizeData { get => s_labels; internal set => s_labels = value; }

        /// <summary>Whether the player has a library card.</summary>
        public static bool LibraryMember { get => s_isLibraryMember; internal set => s_isLibraryMember = value; }

        internal static ActivitySetting ActivitySetting => Stage.Current.Content.Get<ActivitySetting>("Trainings");

        /// <summary>Real time of the last save. Setting it also stores the current game time as <c>LastSaveGameTime</c>.</summary>
        public static DateTime LastSaveTime
        {
            get => s_lastSave;
            internal set
            {
                s_lastSave = value;
                s_lastSaveGameTime = (Date.Now, Time.Now);
            }
        }

        /// <summary>Game date and time of the last save.</summary>
        public static (Date Day, Time Hour) LastSaveGameTime => s_lastSaveGameTime;

        /// <summary>
        /// Random id of this playthrough. The player's name isn't enough: two players on one computer may choose the same one.
        /// </summary>
        public static int LifeId { get => s_lifeId; internal set => s_lifeId = value; }

        /// <summary>Time of the last save in a game that was never saved.</summary>
        public static DateTime NeverSaved => new(2000, 1, 1);
    }

    extension(SystemLocator)
    {
        public static StatSystem StatSystem => SystemLocator.Get<StatSystem>()!;
        public static SkillSystem SkillSystem => SystemLocator.Get<SkillSystem>()!;
    }
}
