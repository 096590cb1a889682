/*
 * Starts one script over and over, disturbs it at random, and compares a text snapshot of the game
 * with the one taken before the first round. Each round runs either the bare steps or the whole
 * cutscene, and calls Interrupt until its share is used up or the flow is over. It then cancels,
 * stops or continues what is left, and FinishCutscene brings the game back to the Warteg at noon,
 * without which the snapshots couldn't match.
 */
using System.Numerics;
using actor;
using core;
using cutscene;
using environment;
using time;
using tovarine.util;
using userInterface;

namespace scenes;

/// <summary>
/// Interrupts a cutscene a thousand times: by taps, keys, nightfall, closing the window, or cancelling it. Afterwards the game
/// must be in the same state as before.
/// </summary>
public sealed class CutsceneInterruptionTests : IDisposable
{
    /// <summary>
    /// The total is checked only between rounds, so it can pass 1000: a round begun at 999 with 5
    /// interruptions ends at 1004.
    /// </summary>
    private const int Interruptions = 1000, MaxPerCutscene = 20;

    private const string Script = """
        ~ Player at the counter
        ~ Mama at the door
        ~ Mama has Apel on the head
        ~ together
          ~ Mama walks to the table
          ~ eni comes from Area 1 to the counter
          ~ again and again
            ~ sound sandal
            ~ wait 0.3
        Mama: Mau?
          | Hungry?
        * Mau.
          | Yes.
        * Nggak.
          | No.
        ~ she finds the table
          banner: Duduk.
            | Sit down.
        ~ Mama drops Apel at the table
        ~ black
        """;

    private readonly CutsceneHarness _harness = new(Script);
    /// <summary>
    /// The fixed seed repeats the same choices in each run, so a failure can be reached again. An
    /// added or removed draw shifts all later ones.
    /// </summary>
    private readonly RandomSource _random = new(seed: 11);
    /// <summary>
    /// Must stay below _harness: initialisers run in this order, and the current scene is the
    /// Warteg only after the harness has travelled there.
    /// </summary>
    private readonly SceneData _place = GLOBAL.CurrentScene;

    private GameDriver Driver => _harness.Driver;
    private Stage Stage => Driver.Stage;

    private IEnumerable<string> VisibleNames =>
        _harness.VisibleCharacters.Select(static character => character.Name);

    /// <summary>The current state of the game: place, visible people, props, input, clock and cutscene.</summary>
    private string CurrentState =>
        $"{GLOBAL.CurrentScene}, {Time.Now.hour}: {string.Join(", ", VisibleNames)}; "
        + $"{Stage.Persistent.Roots.Count(static sceneObject => sceneObject.Name is "Prop" && !sceneObject.IsDestroyed)} props; "
        + $"input {SystemLocator.InputService.Enabled}, clock {SystemLocator.GameClock.IsRunning}, "
        + $"cutscene {SystemLocator.CutsceneSystem.IsPlaying}";

    /// <summary>
    /// Each axis gets its own factor from 0 to 1: (0.5, 0.5) would be the centre of the view.
    /// </summary>
    private Vector2 RandomPoint =>
        Stage.World.View.Area.Corner + Stage.World.View.Area.Size * new Vector2(_random.Range(0f, 1), _random.Range(0f, 1));

    public void Dispose() => _harness.Dispose();

    [Fact]
    public void Interrupted_cutscene_leaves_no_frozen_or_duplicated_character()
    {
        string before = CurrentState;
        int interruptions = 0;
        while (interruptions < Interruptions)
        {
            // Either only the steps, which can be cancelled, or the whole cutscene as a quest would play it.
            RoutineInstance? steps = _random.Range(0, 2) == 0 ? _harness.RunSteps() : null;
            // Exactly one of the two is null, so the calls with a question mark below reach only
            // what was started.
            Coroutine? cutscene = steps is null ? _harness.Start() : null;
            int lastInterruption = interruptions + _random.Range(1, MaxPerCutscene);
            while (interruptions < lastInterruption && GLOBAL.App.IsInFlow)
            {
                Interrupt();
                Driver.Wait(_random.Range(0.02f, 0.4f));
                interruptions++;
            }
            Driver.SetTime("12:00");
            steps?.Cancel();
            if (_random.Range(0, 2) == 0) cutscene?.Stop();
            FinishCutscene();

            // The count stands on both sides only to appear in the failure message.
            Assert.Equal($"{interruptions}: {before}", $"{interruptions}: {CurrentState}");
            // Either direction is enough, as something may stand on one side.
            Assert.True(CanWalk(Key.Left) || CanWalk(Key.Right), $"The player character can't walk after {interruptions} interruptions.");
        }
    }

    private void Interrupt()
    {
        switch (_random.Range(0, 5))
        {
            case 0: Driver.PressKeys(Key.Escape); break;
            case 1: Driver.PressKeys(_random.Pick([Key.Space, Key.E, Key.D1, Key.Enter])); break;
            case 2: Driver.SetTime(_random.Pick(["02:30", "23:00"])); break;
            // Asking to quit opens a question, and "no" keeps the game running.
            case 3: Stage.Platform.RequestQuit(); Driver.Tap("no"); break;
            default: Driver.TapWorld(RandomPoint); break;
        }
    }

    private bool CanWalk(Key key)
    {
        Vector2 start = GLOBAL.Player.Position;
        Driver.HoldKey(key).Wait(seconds: 0.1f).ReleaseKey(key);
        return GLOBAL.Player.Position != start;
    }

    private void FinishCutscene()
    {
        while (GLOBAL.App.IsInFlow)
        {
            // The task to find the table would need walking, so it is marked as skipped in each
            // round of the loop.
            SystemLocator.CutsceneSystem.Playback?.IsTaskSkipped = true;
            if (UISystem.HasOpenPanel) Driver.PressKeys(Key.Escape); // settings pause the cutscene
            // D1 gives the first answer if there is a question, and Enter goes on with the speech.
            Driver.PressKeys(Key.D1, Key.Enter).Wait(seconds: 0.1f);
        }
        // If the cutscene ended before the change of time, the night has moved the player character home.
        if (GLOBAL.CurrentScene != _place) Driver.FastTravelTo("Warteg");
        Driver.SetTime("12:00").Wait(seconds: 0.3f);
    }
}
