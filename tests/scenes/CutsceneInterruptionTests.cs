using System.Numerics;
using actor;
using core;
using cutscene;
using environment;
using journeys;
using time;
using tovarine.util;
using userInterface;

namespace scenes;

/// <summary>
/// Interrupts a cutscene a thousand times: by taps, keys, nightfall, closing the window, or cancelling it. Afterwards the game
/// must be in the same state as before.
/// </summary>
public sealed class InterruptionTests : IDisposable
{
    private const int Interruptions = 1000, MostInOne = 20;

    private const string Busy = """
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

    private readonly Rehearsal _stage = new([Busy]);
    private readonly RandomSource _random = new(seed: 11);
    private readonly SceneData _place = GLOBAL.CurrentScene;

    private Play Play => _stage.Play;
    private Stage Stage => Play.Stage;

    /// <summary>The current state of the game: place, visible people, props, input, clock and cutscene.</summary>
    private string Village =>
        $"{GLOBAL.CurrentScene}, {Time.Now.hour}: {string.Join(", ", _stage.Seen.Select(static who => who.Split(' ')[0]).Order())}; "
        + $"{Stage.Persistent.Roots.Count(static thing => thing.Name is "Prop" && !thing.IsDestroyed)} props; "
        + $"input {SystemLocator.InputService.Enabled}, clock {SystemLocator.GameClock.IsRunning}, "
        + $"cutscene {SystemLocator.CutsceneSystem.IsPlaying}";

    private Vector2 Somewhere =>
        Stage.World.View.Area.Corner + Stage.World.View.Area.Size * new Vector2(_random.Range(0f, 1), _random.Range(0f, 1));

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Interrupted_cutscene_leaves_no_frozen_or_duplicated_character()
    {
        string before = Village;
        for (int done = 0; done < Interruptions;)
        {
            // Either only the steps, which can be cancelled, or the whole cutscene as a quest would play it.
            RoutineInstance? steps = _random.Range(0, 2) == 0 ? _stage.Begin(Busy) : null;
            Coroutine? scene = steps is null ? _stage.Open(Busy) : null;
            for (int left = _random.Range(1, MostInOne); left > 0 && GLOBAL.App.IsInFlow; left--, done++)
            {
                Interrupt();
                Play.Wait(_random.Range(0.02f, 0.4f));
            }
            Play.At("12:00");
            steps?.Cancel();
            if (_random.Range(0, 2) == 0) scene?.Stop();
            End();

            Assert.Equal($"{done}: {before}", $"{done}: {Village}");
            Assert.True(CanWalk(Key.Left) || CanWalk(Key.Right), $"The player character can't walk after {done} interruptions.");
        }
    }

    private void Interrupt()
    {
        switch (_random.Range(0, 5))
        {
            case 0: Play.Strike(Key.Escape); break;
            case 1: Play.Strike(_random.Pick([Key.Space, Key.E, Key.D1, Key.Enter])); break;
            case 2: Play.At(_random.Pick(["02:30", "23:00"])); break;
            case 3: Stage.Platform.AskToQuit(); Play.Tap("no"); break;
            default: Play.TapWorld(Somewhere); break;
        }
    }

    private bool CanWalk(Key key)
    {
        Vector2 start = GLOBAL.Player.Position;
        Stage.Input.KeyDown(key);
        Play.Wait(seconds: 0.1f);
        Stage.Input.KeyUp(key);
        return GLOBAL.Player.Position != start;
    }

    private void End()
    {
        while (GLOBAL.App.IsInFlow)
        {
            SystemLocator.CutsceneSystem.Playback?.IsDoneForHer = true;
            if (UISystem.HasOpenPanel) Play.Strike(Key.Escape); // settings pause the cutscene
            Play.Strike(Key.D1, Key.Enter).Wait(seconds: 0.1f);
        }
        // If the cutscene ended before the change of time, the night has moved the player character home.
        if (GLOBAL.CurrentScene != _place) Play.RideTo("Warteg");
        Play.At("12:00").Wait(seconds: 0.3f);
    }
}
