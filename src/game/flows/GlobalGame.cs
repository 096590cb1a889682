using actor;
using core;
using cutscene;
using environment;
using player;
using rules;
using save;
using time;

namespace flows;

/// <summary>What the top floor adds for itself and for those who start the game.</summary>
public static class GlobalGame
{
    private static GlobalData s_data = null!;

    extension(GLOBAL)
    {
        public static GlobalData GlobalData { get => s_data; internal set => s_data = value; }

        /// <summary>Forgets the last game. Another one begins, or she goes back to the main menu.</summary>
        public static void ResetForNewGame()
        {
            GLOBAL.CurrentScene = GLOBAL.PreviousScene = SceneData.Empty;
            GLOBAL.HomeScene = GLOBAL.MotherHouseScene;
            GLOBAL.Player.Locomotion?.Speed = GLOBAL.DefaultWalkSpeed;
            GLOBAL.Player.Locomotion?.Unfreeze(); // whatever has held her is over
            GLOBAL.AppBlackboard.Reset();
            GLOBAL.SceneBlackboard.Reset();
            GLOBAL.DayBlackboard.Reset();
            GLOBAL.LastSaveTime = GLOBAL.NeverSaved;
            GLOBAL.Life = 0;
            SystemLocator.RainState = new RainState();
            GLOBAL.InMainMenu = GLOBAL.LibraryMember = GLOBAL.HaveHouse = false;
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
        /// <summary>She goes on where she has saved.</summary>
        public bool PlayFromSaveFile(UserFile saved) => app.Play(SavedGame.GoOn(saved), rescue: MenuAndGame.Leave, AppTexts.CannotOpen);
    }
}
