using actor;
using core;
using cutscene;
using environment;
using player;
using rules;
using save;
using time;

namespace flows;

/// <summary>Global members that need types from all areas.</summary>
public static class GlobalGame
{
    private static GlobalData s_data = null!;

    extension(GLOBAL)
    {
        /// <inheritdoc cref="flows.GlobalData"/>
        public static GlobalData GlobalData { get => s_data; internal set => s_data = value; }

        /// <summary>Resets the global state, before another game starts or the main menu opens.</summary>
        public static void ResetForNewGame()
        {
            GLOBAL.CurrentScene = SceneData.Empty;
            GLOBAL.PreviousScene = SceneData.Empty;
            GLOBAL.HomeScene = GLOBAL.MotherHouseScene;
            GLOBAL.Player.Locomotion?.Speed = GLOBAL.DefaultWalkSpeed;
            GLOBAL.Player.Locomotion?.Unfreeze(); // the last game may have frozen it
            GLOBAL.AppBlackboard.Reset();
            GLOBAL.SceneBlackboard.Reset();
            GLOBAL.DayBlackboard.Reset();
            GLOBAL.LastSaveTime = GLOBAL.NeverSaved;
            GLOBAL.LifeId = 0;
            SystemLocator.RainState = new RainState();
            GLOBAL.InMainMenu = false;
            GLOBAL.LibraryMember = false;
            GLOBAL.HaveHouse = false;
            GLOBAL.Husband = null;
            GLOBAL.WeddingCutscene = null;
        }
    }

    extension(SystemLocator)
    {
        public static PlayerSystem PlayerSystem => SystemLocator.Get<PlayerSystem>()!;
    }

    extension(IApp app)
    {
        /// <summary>Loads a saved game and continues it.</summary>
        public bool PlayFromSaveFile(UserFile saved) =>
            app.Play(SaveAndLoad.Load(saved), rescue: MenuAndGame.ReturnToMainMenu, AppTexts.CannotOpen);
    }
}
