using core;
using time;

namespace actor;

/// <summary>
/// Access to the characters through <see cref="GLOBAL"/>, and to the actor system through <see cref="SystemLocator"/>.
/// </summary>
public static class GlobalPeople
{
    private static PersonPictures s_personPictures = null!;
    private static IPlayerActor s_player = null!;
    private static PlayerData s_playerData = null!;
    private static BachelorData? s_husband;
    private static ActivityData? s_husbandHomeActivity;

    extension(GLOBAL)
    {
        /// <summary>Draws all characters.</summary>
        public static PersonPictures PersonPictures { get => s_personPictures; internal set => s_personPictures = value; }

        public static IPlayerActor Player { get => s_player; internal set => s_player = value; }

        /// <summary>Whether the player can't interact with the village now, since a flow or a screen has the input.</summary>
        public static bool IsPlayerBusy =>
            GLOBAL.App.BlocksPlayer || !SystemLocator.InputService.Enabled || Stage.Current.Canvases.HasOpenScreen;

        /// <summary>Default walking speed of the player character. 50 is one world unit per second.</summary>
        public static float DefaultWalkSpeed => 210;

        /// <summary>Whether the player character has a husband. Not used by the game.</summary>
        public static bool IsMarried => s_husband is not null;
        public static BachelorData? Husband { get => s_husband; internal set => s_husband = value; }

        /// <summary>The husband's place and seats at home, for the hours when other villagers can't be seen anywhere.</summary>
        internal static ActivityData? HusbandHomeActivity { get => s_husbandHomeActivity; set => s_husbandHomeActivity = value; }

        // Authored data of the characters. Their state in the running game is in the ActorSystem.
        public static PlayerData PlayerData { get => s_playerData; internal set => s_playerData = value; }
        public static IReadOnlyList<ActorData> AllActors => Stage.Current.Content.All<ActorData>();
        public static IReadOnlyList<BachelorData> Bachelors => Stage.Current.Content.All<BachelorData>();

        /// <summary>The women who make demands. Not used by the game.</summary>
        public static IReadOnlyList<AntagonistData> Antagonists => Stage.Current.Content.All<AntagonistData>();

        /// <summary>All villagers who are neither bachelors nor antagonists. Not used by the game.</summary>
        public static IReadOnlyList<NPCData> Npcs =>
            [.. Stage.Current.Content.All<NPCData>().Where(static npcData => npcData is not (BachelorData or AntagonistData))];
    }

    extension(SystemLocator)
    {
        public static ActorSystem ActorSystem => SystemLocator.Get<ActorSystem>()!;
    }
}
