using System.Collections;
using core;
using localization;
using minigame;

namespace cutscene;

/// <summary>She washes up for Bu Nina: three hours and one for talking, or four, and fewer in the afternoon. Each ends by itself.</summary>
internal static class FirstShift
{
    private const string Job = "Cuci Piring";

    /// <summary>Whoever has something to say meanwhile does so when she starts.</summary>
    public static IEnumerator Work(GamePlayMode hands, bool isLong)
    {
        Work job = Stage.Current.Content.Get<Work>(Job);
        Wording welcome = hands.Words.Calls.Select(static call => call.Words).FirstOrDefault();
        while (!GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, SetUp)) yield return null;
        yield return Wait.Until(static () => !GLOBAL.App.IsBusy);

        void SetUp(WorkMiniGameUI shift) =>
            shift.SetTutorial(job, isLong, static clock => GLOBAL.App.QuitMiniGame(clock, onlyUnload: true), welcome);
    }
}
