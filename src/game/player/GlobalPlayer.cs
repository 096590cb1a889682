using core;
using time;

namespace player;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalPlayer
{
    private static LocalizeData s_labels = null!;
    private static DateTime s_lastSave = GLOBAL.NeverSaved;
    private static (Date, Time) s_savedMoment;
    private static int s_life;
    private static bool s_isLibraryMember;

    extension(GLOBAL)
    {
        public static LocalizeData LocalizeData { get => s_labels; internal set => s_labels = value; }

        /// <summary>She may use the library.</summary>
        public static bool LibraryMember { get => s_isLibraryMember; internal set => s_isLibraryMember = value; }

        internal static ActivitySetting ActivitySetting => Stage.Current.Content.Get<ActivitySetting>("Trainings");

        /// <summary>By the clock of the real world.</summary>
        public static DateTime LastSaveTime
        {
            get => s_lastSave;
            internal set => (s_lastSave, s_savedMoment) = (value, (Date.Now, Time.Now));
        }

        /// <summary>The same by the calendar and the clock of the village.</summary>
        public static (Date Day, Time Hour) SavedMoment => s_savedMoment;

        /// <summary>Which of the lives on this computer it is: two sisters may both call their heroine Putri.</summary>
        public static int Life { get => s_life; internal set => s_life = value; }

        /// <summary>The time of the last save, for a game that has none.</summary>
        public static DateTime NeverSaved => new(2000, 1, 1);
    }

    extension(SystemLocator)
    {
        public static StatSystem StatSystem => SystemLocator.Get<StatSystem>()!;
        public static SkillSystem SkillSystem => SystemLocator.Get<SkillSystem>()!;
    }
}
