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
/// She steals past a goose. At "green" the goose looks away. At "red" she turns round and comes nearer, and whoever moves then
/// is honked back to where it all began. After the third time the goose has had enough of her.
/// </summary>
internal sealed class RedLight
{
    // A spot of the scene: who has come so far has made it. A tap on it may lead her to the ground just before it.
    private const string Goal = "the amber light";
    private const float JustBefore = 0.6f;

    private const float TiptoeSpeed = 120, FlightHaste = 3, GooseSpeed = 90;
    private const float ShortestGreen = 1.7f, LongestGreen = 2.8f, RedSeconds = 2.4f, HonkSeconds = 0.9f;

    // She has to hear it before she can be a statue.
    private const float ReactionSeconds = 0.8f;

    private const int Patience = 3;
    private const float LightHeight = 1.1f;

    // So far before him hangs the light, or her own head would cover it as she goes by.
    private const float BeforeHim = 4;

    // How much nearer the goose comes each time, and how near she ever gets.
    private const float Advance = 1.5f, Nearest = 2.4f;

    private readonly Performance _scene;
    private readonly LessonWords _words;
    private readonly CutscenePawn _player, _goose, _sleeper;
    private readonly ILocomotion _legs;
    private readonly Vector2 _start, _post, _goal;
    private StageProp? _light;
    private int _honks;

    private RedLight(Performance scene, GamePlayMode hands)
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

    public static IEnumerator Play(Performance scene, GamePlayMode hands) => new RedLight(scene, hands).Play();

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
        double end = Now + Stage.Current.Chance.Range(ShortestGreen, LongestGreen);
        while (Now < end && !HasMadeIt) yield return null;
    }

    /// <summary>Whatever she taps now, it makes her stand still.</summary>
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

    /// <summary>He says it, and over him it is seen what he means.</summary>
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
