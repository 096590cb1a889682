using System.Collections;
using core;
using localization;
using minigame;

namespace cutscene;

/// <summary>Tutorial for work: the player washes dishes in the first or the second of two shifts, which end by themselves.</summary>
internal static class WorkTutorial
{
    private const string JobName = "Cuci Piring";

    /// <summary>Plays the mini-game. The first call of the script is shown at its start.</summary>
    public static IEnumerator Work(PlayerTask task, bool isFirstShift)
    {
        Work job = Stage.Current.Content.Get<Work>(JobName);
        BilingualText welcome = task.Texts.Calls.Select(static call => call.Text).FirstOrDefault();
        while (!GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, SetUp)) yield return null;
        yield return Wait.Until(static () => !GLOBAL.App.BlocksPlayer);

        void SetUp(WorkMiniGameUI shift) =>
            shift.SetTutorial(job, isFirstShift, static clock => GLOBAL.App.QuitMiniGame(clock, onlyUnload: true), welcome);
    }
}
