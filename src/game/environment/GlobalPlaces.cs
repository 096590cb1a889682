using core;

namespace environment;

/// <summary>
/// Access to the current place and the player character's home through <see cref="GLOBAL"/>, and to the environment system through
/// <see cref="SystemLocator"/>.
/// </summary>
public static class GlobalPlaces
{
    private static SceneData s_current = SceneData.Empty;
    private static SceneData s_previous = SceneData.Empty;
    private static SceneData s_home = SceneData.Empty;
    private static SceneData s_motherHouse = SceneData.Empty;
    private static SceneData s_playerHouse = SceneData.Empty;
    private static bool s_haveHouse;

    extension(GLOBAL)
    {
        public static SceneData CurrentScene { get => s_current; internal set => s_current = value; }
        public static SceneData PreviousScene { get => s_previous; internal set => s_previous = value; }

        /// <summary>The place where the player character sleeps: her mother's house, until she has her own.</summary>
        public static SceneData HomeScene { get => s_home; internal set => s_home = value; }
        public static SceneData MotherHouseScene { get => s_motherHouse; internal set => s_motherHouse = value; }
        public static SceneData PlayerHouseScene { get => s_playerHouse; internal set => s_playerHouse = value; }
        public static bool HaveHouse { get => s_haveHouse; internal set => s_haveHouse = value; }

        /// <summary>
        /// Returns a function that checks whether the player character is still in the place where she is now. Texts that wait for
        /// their turn are dropped when she has left it.
        /// </summary>
        public static Func<bool> WhileInThisPlace() => s_current.IsCurrent;
    }

    extension(SystemLocator)
    {
        public static EnvironmentSystem EnvironmentSystem => SystemLocator.Get<EnvironmentSystem>()!;
    }
}
