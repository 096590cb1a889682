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
/// Moves the cutscene to another place. The screen stays black until it is cleared, so that actors can be placed unseen.
/// </summary>
public sealed record MoveScene(SceneData Target) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        if (!playback.Screen.IsCovered) yield return playback.Screen.SetBlack(time: 1);
        playback.Pawns.ClearStage();
        yield return GLOBAL.App.LoadPlace(Target);
        yield return SceneLoader.WaitForPictures();
    }
}

/// <summary>Locks a place until another cutscene unlocks it.</summary>
public sealed record ClosePlace(SceneData Place, BilingualText Reason) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => SystemLocator.EnvironmentSystem.Lock(Place, Reason);
}

/// <summary>Sets the time of day, with its light and sounds. An earlier time than the current one stands for another day.</summary>
public sealed record SetHour(Time Hour) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        playback.StoreTime();
        playback.Atmosphere.StopAdvancingTime();
        Atmosphere.SetTime(Hour);
    }
}

/// <summary>
/// Advances the clock to this time of day, or to a later one that the cutscene has already shown. Does nothing if it is later already.
/// </summary>
public sealed record SetMinimumHour(Time Until) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        Time time = playback.LatestShownTime.IsAfter(Until) ? playback.LatestShownTime : Until;
        // After midnight it is later, too, although the clock shows less.
        if (Time.Now.IsAtOrAfter(Time._6AM) && Time.Now.IsBefore(time)) Atmosphere.SetTime(time);
    }
}

/// <summary>Advances the clock by some minutes.</summary>
public sealed record AdvanceMinutes(int Minutes) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        (Time time, Date date) = Calendar.AddMinutes(Time.Now, Date.Now, Minutes);
        Atmosphere.SetTime(time, date);
    }
}

/// <summary>Advances the clock minute by minute to this time, while the cutscene goes on.</summary>
public sealed record AdvanceTimeGradually(Time Until) : InstantNode
{
    protected override void Execute(CutscenePlayback playback)
    {
        playback.StoreTime();
        playback.Atmosphere.AdvanceTimeTo(Until);
    }
}

/// <summary>
/// Keeps rain away until two hours after the cutscene. If it was raining, a text says that the rain is over.
/// </summary>
public sealed record PreventRain : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        bool wasRaining = SystemLocator.RainState.Is(Weather.Rainy);
        playback.Atmosphere.PreventsRain = true;
        SystemLocator.GameClock.Set(Time.Now, Date.Now); // the weather only updates with the clock
        if (wasRaining) yield return playback.Screen.SetNarration(StoryTexts.RainIsOver, secondsPerCharacter: 0);
    }
}

/// <summary>Darkens the place, or ends the darkness.</summary>
public sealed record Darken(Darkness Darkness) : InstantNode
{
    protected override void Execute(CutscenePlayback playback) => playback.Atmosphere.Darkness = Darkness;
}

/// <summary>
/// The player walks to another place through all doors on the way. A guide shows the next door, the others are locked.
/// </summary>
/// <param name="Target">The destination.</param>
/// <param name="Texts">The banner, and the text at locked doors.</param>
/// <param name="IsBlackOnArrival">Whether the screen is black on arrival, because the cutscene goes on there.</param>
internal sealed record WaitEnterScene(SceneData Target, TutorialLines Texts, bool IsBlackOnArrival = false) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(Target, releaseOnArrival: true);
        guide.Item?.ShowOnCutscene = true;
        using var task = new PlayerTask(playback, Texts);
        while (GLOBAL.CurrentScene != Target && guide.Item?.Current is { } next)
        {
            bool hasEntered = false;
            task.OpenDoor(next, () => hasEntered = true);
            yield return task.Play(until: () => hasEntered);
            yield return task.LoadPlace(next, staysBlack: IsBlackOnArrival && next == Target);
            guide.Item?.UpdateRoute();
        }
    }
}

/// <summary>
/// The player walks to a spot of the current place. A guide shows the spot, and actors call their texts when the player character
/// passes.
/// </summary>
internal sealed record SetGuideDirection(Spot Spot, TutorialLines Texts) : CutsceneNode, IAtSpot
{
    private const float ArrivalDistance = 1;

    // Slow enough to read the calls.
    private const float StrollSpeed = 55;

    // Distance between the player character and the feet of the first row.
    private const float RowDistance = 0.5f;

    public override IEnumerator Play(CutscenePlayback playback)
    {
        bool hasArrived = false;
        Vector2 point = Spot.Find(playback).Position;
        using var task = new PlayerTask(playback, Texts);
        using Loan<DirectionGuideInstance> guide = DirectionGuidePool.Set(
            GLOBAL.CurrentScene, point, releaseOnArrival: true, ArrivalDistance, arrivalAction: () => hasArrived = true);
        guide.Item?.ShowOnCutscene = true;
        (CutscenePawn Pawn, string Text)[] calls =
        [
            .. from call in task.Texts.Calls
               from pawn in call.Speaker.FindPawns(playback)
               select (pawn, (string)call.Text),
        ];
        if (calls.Length > 0) GLOBAL.Player.Locomotion?.Speed = StrollSpeed;
        var greetings = new Greetings(calls);
        float firstRowY = FindFirstRow(calls.Select(static call => call.Pawn));
        bool isTargetBehindFirstRow = point.Y > firstRowY;
        yield return task.Play(until: () =>
        {
            if (!isTargetBehindFirstRow) StayInFrontOf(firstRowY);
            greetings.Update();
            return hasArrived && greetings.AreRead;
        });
    }

    /// <summary>Largest Y position in front of the seated actors, or infinity if nobody is seated.</summary>
    private static float FindFirstRow(IEnumerable<CutscenePawn> guests) =>
        guests.Where(static guest => guest.Posture != Posture.Stand)
            .Select(static guest => guest.Locomotion.Position.Y - RowDistance)
            .DefaultIfEmpty(float.PositiveInfinity)
            .Min();

    /// <summary>Keeps the player character in front of the seated rows, which would hide her.</summary>
    private static void StayInFrontOf(float rowY)
    {
        ILocomotion? locomotion = GLOBAL.Player.Locomotion;
        if (locomotion is null || locomotion.Position.Y <= rowY) return;

        if (locomotion.IsWalkingPath) locomotion.Stop();
        locomotion.Position = locomotion.Position with { Y = rowY };
    }
}

/// <summary>Waits until the player taps a prop. An arrow points at it.</summary>
internal sealed record WaitTap(StageProp Prop, TutorialLines Texts) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback playback)
    {
        bool isTapped = false;
        using var task = new PlayerTask(playback, Texts);
        SceneObject marker = TutorialMarker.Show(playback.Pawns.Props.FindOrAddFree(Prop), () => isTapped = true);
        try
        {
            yield return task.Play(until: () => isTapped);
        }
        finally
        {
            marker.Destroy();
        }
    }
}
