using System.Collections;
using System.Numerics;
using actor;
using core;
using environment;
using localization;
using pawn;
using time;
using tovarine.util;

namespace cutscene;

/// <summary>
/// The scene goes on in another place. It is black from here until the screen is cleared, so that people can come on stage
/// unseen.
/// </summary>
public sealed record MoveScene(SceneData Target) : CutsceneNode, ILeadsElsewhere
{
    public override IEnumerator Play(Performance scene)
    {
        if (!scene.Screen.IsCovered) yield return scene.Screen.SetBlack(time: 1);
        scene.Pawns.Empty();
        yield return GLOBAL.App.PutUp(Target);
        yield return SceneLoader.Settle();
    }
}

/// <summary>From now on she cannot go there, until another scene unlocks it.</summary>
public sealed record ClosePlace(SceneData Place, Wording Reason) : PromptNode
{
    protected override void Do(Performance scene) => SystemLocator.EnvironmentSystem.Lock(Place, Reason);
}

/// <summary>The light and the sounds are those of this hour, also if it is earlier than the one before: then it is another day.</summary>
public sealed record SetHour(Time Hour) : PromptNode
{
    protected override void Do(Performance scene)
    {
        scene.LeaveHour();
        scene.Atmosphere.LetTimePass(until: Hour);
        Atmosphere.SetHour(Hour);
    }
}

/// <summary>The sun stands where it stands at this hour, unless it is later already, or was before the scene showed another hour.</summary>
public sealed record LetHoursPass(Time Until) : PromptNode
{
    protected override void Do(Performance scene)
    {
        Time hour = scene.Latest.IsAfter(Until) ? scene.Latest : Until;
        // At night it is later, too, although the calendar has turned.
        if (Time.Now.IsAtOrAfter(Time._6AM) && Time.Now.IsBefore(hour)) Atmosphere.SetHour(hour);
    }
}

/// <summary>It gets so much later, whenever she has come.</summary>
public sealed record LetMinutesPass(int Minutes) : PromptNode
{
    protected override void Do(Performance scene)
    {
        (Time time, Date date) = Calendar.Later(Time.Now, Date.Now, Minutes);
        Atmosphere.SetHour(time, date);
    }
}

/// <summary>From now on the evening falls while all else goes on, until it is so late.</summary>
public sealed record LetTimePass(Time Until) : PromptNode
{
    protected override void Do(Performance scene)
    {
        scene.LeaveHour();
        scene.Atmosphere.LetTimePass(Until);
    }
}

/// <summary>No cloud comes near before the scene is over. Who has come in the rain is told where it has gone.</summary>
public sealed record KeepDry : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        bool hasRained = SystemLocator.RainState.Is(Weather.Rainy);
        scene.Atmosphere.StaysDry = true;
        SystemLocator.GameClock.Set(Time.Now, Date.Now); // the sky changes with the minutes, and in a scene none goes by
        if (hasRained) yield return scene.Screen.SetNarration(StoryTexts.RainIsOver, secondsPerLetter: 0);
    }
}

/// <summary>Something large stands before the window, the light goes out, or all is as before.</summary>
public sealed record Darken(Darkness Darkness) : PromptNode
{
    protected override void Do(Performance scene) => scene.Atmosphere.Darkness = Darkness;
}

/// <summary>She goes to another place herself, from door to door. A guide leads her, and all other doors stay shut.</summary>
/// <param name="Target">Where to.</param>
/// <param name="Words">What she is told meanwhile.</param>
/// <param name="ExitGameplay">Whether it is black when she has arrived.</param>
internal sealed record WaitEnterScene(SceneData Target, LessonWords Words, bool ExitGameplay = false) : CutsceneNode, ILeadsElsewhere
{
    public override IEnumerator Play(Performance scene)
    {
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(Target, releaseOnArrival: true);
        guide.Item?.ShowOnCutscene = true;
        using var hands = new GamePlayMode(scene, Words);
        while (GLOBAL.CurrentScene != Target && guide.Item?.Current is { } next)
        {
            bool hasEntered = false;
            hands.OpenDoor(next, () => hasEntered = true);
            yield return hands.Play(until: () => hasEntered);
            yield return hands.Change(next, isBlack: ExitGameplay && next == Target);
            guide.Item?.FindWay();
        }
    }
}

/// <summary>
/// She walks to a spot of the place where she is. A guide shows it to her, and whoever has something to say calls it as she passes.
/// </summary>
internal sealed record SetGuideDirection(Spot Where, LessonWords Words) : CutsceneNode, IAtSpot
{
    private const float ArrivalDistance = 1;

    // So that she can read what those say whom she passes.
    private const float StrollSpeed = 55;

    // Between her and their feet.
    private const float Aisle = 0.5f;

    public override IEnumerator Play(Performance scene)
    {
        bool isThere = false;
        Vector2 point = Where.Find(scene).At;
        using var hands = new GamePlayMode(scene, Words);
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(
            GLOBAL.CurrentScene, point, releaseOnArrival: true, ArrivalDistance, arrivalAction: () => isThere = true);
        guide.Item?.ShowOnCutscene = true;
        (CutscenePawn Guest, string Words)[] calls =
            [.. hands.Words.Calls.SelectMany(call => call.Speaker.OnStage(scene).Select(pawn => (pawn, (string)call.Words)))];
        if (calls.Length > 0) GLOBAL.Player.Locomotion?.Speed = StrollSpeed;
        var greetings = new Greetings(calls);
        float firstRow = FindFirstRow(calls.Select(static call => call.Guest));
        bool sitsAmongThem = point.Y > firstRow;
        yield return hands.Play(until: () =>
        {
            if (!sitsAmongThem) StayBefore(firstRow);
            greetings.Update();
            return isThere && greetings.AreRead;
        });
    }

    /// <summary>Right before whoever sits in front. Without seats it is out of her reach.</summary>
    private static float FindFirstRow(IEnumerable<CutscenePawn> guests) =>
        guests.Where(static guest => guest.Posture != Posture.Stand).Select(static guest => guest.Locomotion.Position.Y - Aisle)
            .DefaultIfEmpty(float.PositiveInfinity).Min();

    /// <summary>Behind those who sit in rows nobody would see her.</summary>
    private static void StayBefore(float row)
    {
        ILocomotion? legs = GLOBAL.Player.Locomotion;
        if (legs is null || legs.Position.Y <= row) return;

        if (legs.IsWalkingPath) legs.Stop();
        legs.Position = legs.Position with { Y = row };
    }
}

/// <summary>She taps something that the scene has brought. A sign over it shows her what.</summary>
internal sealed record WaitTap(StageProp What, LessonWords Words) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        bool isTapped = false;
        using var hands = new GamePlayMode(scene, Words);
        SceneObject sign = LessonSign.Show(scene.Pawns.Things.FindFree(What), () => isTapped = true);
        try
        {
            yield return hands.Play(until: () => isTapped);
        }
        finally
        {
            sign.Destroy();
        }
    }
}
