using core;
using time;

namespace actor;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalPeople
{
    private static People s_people = null!;
    private static IPlayerActor s_player = null!;
    private static PlayerData s_playerData = null!;
    private static BachelorData? s_husband;
    private static ActivityData? s_husbandAtHome;

    extension(GLOBAL)
    {
        /// <summary>Draws everybody in the village.</summary>
        public static People People { get => s_people; internal set => s_people = value; }

        public static IPlayerActor Player { get => s_player; internal set => s_player = value; }

        /// <summary>How fast she walks when nothing hurries or holds her. 50 is one world unit a second.</summary>
        public static float DefaultWalkSpeed => 210;

        public static bool IsMarried => s_husband is not null;
        public static BachelorData? Husband { get => s_husband; internal set => s_husband = value; }

        /// <summary>Where he is at home, when the other villagers go to where nobody sees them.</summary>
        internal static ActivityData? HusbandAtHome { get => s_husbandAtHome; set => s_husbandAtHome = value; }

        // Who lives here, as authors wrote them down. What becomes of them in play is known by the ActorSystem.
        public static PlayerData PlayerData { get => s_playerData; internal set => s_playerData = value; }
        public static IReadOnlyList<ActorData> AllActors => Stage.Current.Content.All<ActorData>();
        public static IReadOnlyList<BachelorData> Bachelors => Stage.Current.Content.All<BachelorData>();
        public static IReadOnlyList<AntagonistData> Antagonists => Stage.Current.Content.All<AntagonistData>();
        public static IReadOnlyList<NPCData> Npcs =>
            [.. Stage.Current.Content.All<NPCData>().Where(static person => person is not (BachelorData or AntagonistData))];
    }

    extension(SystemLocator)
    {
        public static ActorSystem ActorSystem => SystemLocator.Get<ActorSystem>()!;
    }
}
