using System.Collections;
using System.Numerics;
using actor;
using core;
using environment;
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

/// <summary>The light and the sounds are those of this hour. When the scene is over, it is as late as it was before.</summary>
public sealed record SetHour(Time Hour) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        scene.ClockBefore ??= (Time.Now, Date.Now);
        SystemLocator.GameClock.Set(Hour, Date.Now);
        yield break;
    }
}

/// <summary>The sun stands where it stands at this hour, unless it is later already.</summary>
public sealed record LetHoursPass(Time Until) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        // At night it is later, too, although the calendar has turned.
        if (Time.Now.IsAtOrAfter(Time._6AM) && Time.Now.IsBefore(Until)) SystemLocator.GameClock.Set(Until, Date.Now);
        yield break;
    }
}

/// <summary>Something large stands before the window, or has gone.</summary>
public sealed record Darken(bool IsDark) : CutsceneNode
{
    public override IEnumerator Play(Performance scene)
    {
        scene.Atmosphere.IsDark = IsDark;
        yield break;
    }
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
        while (GLOBAL.CurrentScene != Target && guide.Item?.NextScene is { } next)
        {
            bool hasEntered = false;
            hands.OpenDoor(next, () => hasEntered = true);
            yield return hands.Play(until: () => hasEntered);
            yield return hands.Change(next, isBlack: ExitGameplay && next == Target);
            guide.Item?.OnSceneLoaded();
        }
    }
}

/// <summary>She walks to a spot of the place where she is. A guide shows it to her.</summary>
internal sealed record SetGuideDirection(Spot Destination, LessonWords Words) : CutsceneNode, IStaged
{
    private const float ArrivalDistance = 1;

    public string? FaultIn(Setting set) => Destination.FaultIn(set);

    public override IEnumerator Play(Performance scene)
    {
        bool isThere = false;
        Vector2 point = Destination.Find(scene, scene.Pawns.Spawn(GLOBAL.Player)).At;
        using var hands = new GamePlayMode(scene, Words);
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(
            GLOBAL.CurrentScene, point, releaseOnArrival: true, ArrivalDistance, arrivalAction: () => isThere = true);
        guide.Item?.ShowOnCutscene = true;
        yield return hands.Play(until: () => isThere);
    }
}
