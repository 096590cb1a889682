using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using environment;
using pawn;
using tovarine.util;

namespace cutscene;

/// <summary>
/// The game "red light, green light" with a goose. At green, the goose looks away. At red, it turns round, comes nearer, and
/// chases the player character back to the start if she moves. After three times, red no longer comes.
/// </summary>
internal sealed class RedLight
{
    // Spot in the script that the player character has to reach. A tap on it may lead her to a point just before it, which
    // counts, too.
    private const string Goal = "the amber light";
    private const float GoalTolerance = 0.6f;

    // Moments of the calls in the script. The first three are also the colours of the light.
    private const string Green = "green", Red = "red", Amber = "amber", Caught = "caught";

    private const float TiptoeSpeed = 120, FleeSpeedFactor = 3, GooseSpeed = 90;
    private const float MinGreenSeconds = 1.7f, MaxGreenSeconds = 2.8f, RedSeconds = 2.4f, HonkSeconds = 0.9f;

    // Time for the player to react before movement counts.
    private const float ReactionSeconds = 0.8f;

    private const int MaxCatches = 3;
    private const float LightHeight = 1.1f;

    // Draws the light in front of the sleeper, or the head of the passing player character would cover it.
    private const float DepthOffset = 4;

    // How far the goose comes nearer each time, and its smallest distance to the player character.
    private const float ApproachStep = 1.5f, MinGooseDistance = 2.4f;

    private readonly CutscenePlayback _playback;
    private readonly TutorialLines _texts;
    private readonly CutscenePawn _player, _goose, _sleeper;
    private readonly ILocomotion _locomotion;
    private readonly Vector2 _start, _gooseStart, _goal;
    private StageProp? _light;
    private int _catches;

    private RedLight(CutscenePlayback playback, PlayerTask task)
    {
        _playback = playback;
        _texts = task.Texts;
        _player = playback.Pawns.Spawn(GLOBAL.Player);
        _goose = FindSpeaker(Caught);
        _sleeper = FindSpeaker(Green);
        _locomotion = _player.Locomotion;
        _start = _locomotion.Position;
        _gooseStart = _goose.Locomotion.Position;
        _goal = playback.Place.FindSpot(Goal)!.Foot;

        CutscenePawn FindSpeaker(string moment) => _texts.Calls.First(call => call.Moment == moment).Speaker.FindPawns(playback)[0];
    }

    private static double Now => Stage.Current.Now;
    private bool HasReachedGoal => _locomotion.Position.X >= _goal.X - GoalTolerance;

    public static IEnumerator Play(CutscenePlayback playback, PlayerTask task) => new RedLight(playback, task).Play();

    private IEnumerator Play()
    {
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.CurrentScene, _goal);
        guide.Item?.ShowOnCutscene = true;
        _locomotion.Speed = TiptoeSpeed;
        _goose.Locomotion.Speed = GooseSpeed;
        while (!HasReachedGoal)
        {
            yield return PlayGreen();
            if (!HasReachedGoal && _catches < MaxCatches) yield return PlayRed();
        }
        ShowLight(Amber);
    }

    private IEnumerator PlayGreen()
    {
        ShowLight(Green);
        _goose.Locomotion.MoveTo(_gooseStart, canInterrupted: false, onReachDestination: LookAway);
        double end = Now + Stage.Current.Random.Range(MinGreenSeconds, MaxGreenSeconds);
        while (Now < end && !HasReachedGoal) yield return null;
    }

    /// <summary>Catches the player character if she moves after the time to react. A tap makes her stand still.</summary>
    private IEnumerator PlayRed()
    {
        ShowLight(Red);
        Stage.Current.Sounds.Get("sfx/hiss").PlaySound();
        _goose.Locomotion.Stop();
        _goose.Locomotion.FaceToward(_locomotion.Position);
        GLOBAL.Player.DisableTapWalk();
        SystemLocator.InputService.AddTapListener(StopWalking);
        try
        {
            double end = Now + RedSeconds;
            yield return Wait.Seconds(ReactionSeconds);
            ApproachPlayer();
            while (Now < end && _locomotion.Velocity == Vector2.Zero) yield return null;
            if (Now < end) yield return ChaseBack();
        }
        finally
        {
            SystemLocator.InputService.RemoveTapListener(StopWalking);
            GLOBAL.Player.EnableTapWalk();
        }
    }

    /// <summary>Lets the sleeper call out the colour, and shows the light over him.</summary>
    private void ShowLight(string color)
    {
        _texts.ShowCalls(_playback, color, LightHeight);
        if (_light is { } previousLight) _playback.Pawns.Props.Remove(previousLight);
        _light = new StageProp(null, Stage.Current.Pictures.Get($"places/small/light-{color}"));
        Vector2 position = _sleeper.Locomotion.Position - new Vector2(0, DepthOffset);
        _playback.Pawns.Props.Place(_light.Value, position, _sleeper.Body.Height + DepthOffset);
    }

    private IEnumerator ChaseBack()
    {
        _catches++;
        SystemLocator.InputService.Disable();
        _locomotion.Stop();
        _goose.Locomotion.Stop();
        _goose.Locomotion.FaceToward(_locomotion.Position);
        _texts.ShowCalls(_playback, Caught);
        Stage.Current.Sounds.Get("sfx/honkAngry").PlaySound();
        _player.Transform.Get<PersonFigure>()?.Face = Face.Kaget;
        GooseFigure? figure = _goose.Transform.Get<GooseFigure>();
        try
        {
            figure?.IsWorking = true;
            yield return Wait.Seconds(HonkSeconds);
        }
        finally
        {
            figure?.IsWorking = false;
        }
        yield return _player.Walk(new StagePlacement(_start, FaceDirection.Right), FleeSpeedFactor);
        _player.Transform.Get<PersonFigure>()?.Face = Face.Normal;
        SystemLocator.InputService.Enable();
    }

    private void ApproachPlayer()
    {
        Vector2 toPlayer = _locomotion.Position - _goose.Locomotion.Position;
        float distance = toPlayer.Length() - MinGooseDistance;
        if (distance <= 0) return;

        Vector2 step = Vector2.Normalize(toPlayer) * MathF.Min(distance, ApproachStep);
        _goose.Locomotion.MoveTo(_goose.Locomotion.Position + step, canInterrupted: false);
    }

    private void LookAway() =>
        _goose.Locomotion.FaceDirection = Facings.IsRightward(_goose.Locomotion.Position, _locomotion.Position).Opposite();

    private void StopWalking(Vector2 tappedPoint) => _locomotion.Stop();
}
