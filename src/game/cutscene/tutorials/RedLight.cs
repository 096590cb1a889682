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
    private const float JustBefore = 0.6f;

    private const float TiptoeSpeed = 120, FlightHaste = 3, GooseSpeed = 90;
    private const float ShortestGreen = 1.7f, LongestGreen = 2.8f, RedSeconds = 2.4f, HonkSeconds = 0.9f;

    // Time for the player to react before movement counts.
    private const float ReactionSeconds = 0.8f;

    private const int Patience = 3;
    private const float LightHeight = 1.1f;

    // Draws the light in front of the sleeper, or the head of the passing player character would cover it.
    private const float BeforeHim = 4;

    // How far the goose comes nearer each time, and its smallest distance to the player character.
    private const float Advance = 1.5f, Nearest = 2.4f;

    private readonly CutscenePlayback _scene;
    private readonly TutorialLines _words;
    private readonly CutscenePawn _player, _goose, _sleeper;
    private readonly ILocomotion _legs;
    private readonly Vector2 _start, _post, _goal;
    private StageProp? _light;
    private int _honks;

    private RedLight(CutscenePlayback scene, GamePlayMode hands)
    {
        (_scene, _words) = (scene, hands.Words);
        _player = scene.Pawns.Spawn(GLOBAL.Player);
        _goose = _words.Calls.First(static call => call.Moment == "caught").Speaker.OnStage(scene)[0];
        _sleeper = _words.Calls.First(static call => call.Moment == "green").Speaker.OnStage(scene)[0];
        _legs = _player.Locomotion;
        (_start, _post) = (_legs.Position, _goose.Locomotion.Position);
        _goal = scene.Setting.FindSpot(Goal)!.Foot;
    }

    private static double Now => Stage.Current.Now;
    private bool HasMadeIt => _legs.Position.X >= _goal.X - JustBefore;

    public static IEnumerator Play(CutscenePlayback scene, GamePlayMode hands) => new RedLight(scene, hands).Play();

    private IEnumerator Play()
    {
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(GLOBAL.CurrentScene, _goal);
        guide.Item?.ShowOnCutscene = true;
        _legs.Speed = TiptoeSpeed;
        _goose.Locomotion.Speed = GooseSpeed;
        while (!HasMadeIt)
        {
            yield return Green();
            if (!HasMadeIt && _honks < Patience) yield return Red();
        }
        Show("amber");
    }

    private IEnumerator Green()
    {
        Show("green");
        _goose.Locomotion.MoveTo(_post, canInterrupted: false, onReachDestination: LookAway);
        double end = Now + Stage.Current.Random.Range(ShortestGreen, LongestGreen);
        while (Now < end && !HasMadeIt) yield return null;
    }

    /// <summary>Catches the player character if she moves after the time to react. A tap makes her stand still.</summary>
    private IEnumerator Red()
    {
        Show("red");
        Stage.Current.Sounds.Get("sfx/hiss").PlaySound();
        _goose.Locomotion.Stop();
        _goose.Locomotion.FaceToward(_legs.Position);
        GLOBAL.Player.DisableTapWalk();
        SystemLocator.InputService.AddTapListener(BeStatue);
        try
        {
            double begin = Now;
            while (Now < begin + ReactionSeconds) yield return null;
            ComeNearer();
            while (Now < begin + RedSeconds && _legs.Velocity == Vector2.Zero) yield return null;
            if (Now < begin + RedSeconds) yield return ChaseBack();
        }
        finally
        {
            SystemLocator.InputService.RemoveTapListener(BeStatue);
            GLOBAL.Player.EnableTapWalk();
        }
    }

    /// <summary>Lets the sleeper call out the colour, and shows the light over him.</summary>
    private void Show(string light)
    {
        _words.Call(_scene, light, LightHeight);
        if (_light is { } old) _scene.Pawns.Things.Remove(old);
        _light = new StageProp(null, Stage.Current.Pictures.Get($"places/small/light-{light}"));
        _scene.Pawns.Things.Put(_light.Value, _sleeper.Locomotion.Position - new Vector2(0, BeforeHim), _sleeper.Body.Height + BeforeHim);
    }

    private IEnumerator ChaseBack()
    {
        _honks++;
        SystemLocator.InputService.Disable();
        _legs.Stop();
        _goose.Locomotion.Stop();
        _goose.Locomotion.FaceToward(_legs.Position);
        _words.Call(_scene, "caught");
        Stage.Current.Sounds.Get("sfx/honkAngry").PlaySound();
        _player.Transform.Get<PersonFigure>()?.Face = Face.Kaget;
        GooseFigure? figure = _goose.Transform.Get<GooseFigure>();
        try
        {
            figure?.IsActing = true;
            yield return Wait.Seconds(HonkSeconds);
        }
        finally
        {
            figure?.IsActing = false;
        }
        yield return _player.Walk(new StagePlace(_start, FaceDirection.Right), FlightHaste);
        _player.Transform.Get<PersonFigure>()?.Face = Face.Normal;
        SystemLocator.InputService.Enable();
    }

    private void ComeNearer()
    {
        Vector2 way = _legs.Position - _goose.Locomotion.Position;
        float room = way.Length() - Nearest;
        if (room <= 0) return;

        Vector2 step = Vector2.Normalize(way) * MathF.Min(room, Advance);
        _goose.Locomotion.MoveTo(_goose.Locomotion.Position + step, canInterrupted: false);
    }

    private void LookAway() => _goose.Locomotion.FaceDirection = Facings.IsRightward(_goose.Locomotion.Position, _legs.Position).Opposite();

    private void BeStatue(Vector2 point) => _legs.Stop();
}
