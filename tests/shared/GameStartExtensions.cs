using core;
using environment;
using flows;

namespace shared;

/// <summary>Starts the game on a test stage, and tells where the player is.</summary>
public static class GameStartExtensions
{
    extension(TestStage testStage)
    {
        /// <summary>Whether the main menu is open and a new game can be started.</summary>
        public bool IsInMainMenu => testStage.CanUse("newGame");

        /// <summary>Whether the HUD of the village is usable, which means that the player can walk about.</summary>
        public bool IsInVillage => testStage.CanUse("phone");

        /// <summary>Starts a flow, such as a change of place, as soon as no other one is running.</summary>
        /// <param name="tryStart">Called in each frame until it returns true.</param>
        public void StartFlow(Func<bool> tryStart) => testStage.StepUntil(tryStart);

        /// <summary>Starts the program, and plays until the main menu is open.</summary>
        public void StartProgram()
        {
            Booting.Start(testStage.Stage);
            testStage.StepUntil(() => testStage.IsInMainMenu);
        }

        /// <summary>Travels to a place, as soon as the game allows it, and plays until the player can act there.</summary>
        public void TravelTo(SceneData destination)
        {
            testStage.StepUntil(() => GLOBAL.App.FastTravel(destination));
            testStage.StepUntil(() => GLOBAL.CurrentScene == destination && !GLOBAL.App.IsInFlow);
        }
    }
}
