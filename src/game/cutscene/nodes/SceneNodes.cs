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
public sealed record MoveScene(SceneData Target) : CutsceneNode, ILeadsElsewhere
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        if (!scene.Screen.IsCovered) yield return scene.Screen.SetBlack(time: 1);
        scene.Pawns.Empty();
        yield return GLOBAL.App.LoadPlace(Target);
        yield return SceneLoader.WaitForPictures();
    }
}

/// <summary>Locks a place until another cutscene unlocks it.</summary>
public sealed record ClosePlace(SceneData Place, BilingualText Reason) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => SystemLocator.EnvironmentSystem.Lock(Place, Reason);
}

/// <summary>Sets the time of day, with its light and sounds. An earlier time than the current one stands for another day.</summary>
public sealed record SetHour(Time Hour) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        scene.LeaveHour();
        scene.Atmosphere.LetTimePass(until: Hour);
        Atmosphere.SetHour(Hour);
    }
}

/// <summary>Sets the time of day, unless it is later already, or the cutscene has already shown a later one.</summary>
public sealed record LetHoursPass(Time Until) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        Time hour = scene.Latest.IsAfter(Until) ? scene.Latest : Until;
        // After midnight it is later, too, although the clock shows less.
        if (Time.Now.IsAtOrAfter(Time._6AM) && Time.Now.IsBefore(hour)) Atmosphere.SetHour(hour);
    }
}

/// <summary>Advances the clock by some minutes.</summary>
public sealed record LetMinutesPass(int Minutes) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        (Time time, Date date) = Calendar.Later(Time.Now, Date.Now, Minutes);
        Atmosphere.SetHour(time, date);
    }
}

/// <summary>Advances the clock minute by minute to this time, while the cutscene goes on.</summary>
public sealed record LetTimePass(Time Until) : PromptNode
{
    protected override void Do(CutscenePlayback scene)
    {
        scene.LeaveHour();
        scene.Atmosphere.LetTimePass(Until);
    }
}

/// <summary>Keeps rain away until the cutscene has ended. If it was raining, a text says that the rain is over.</summary>
public sealed record KeepDry : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        bool hasRained = SystemLocator.RainState.Is(Weather.Rainy);
        scene.Atmosphere.StaysDry = true;
        SystemLocator.GameClock.Set(Time.Now, Date.Now); // the weather only updates with the clock
        if (hasRained) yield return scene.Screen.SetNarration(StoryTexts.RainIsOver, secondsPerLetter: 0);
    }
}

/// <summary>Darkens the place, or ends the darkness.</summary>
public sealed record Darken(Darkness Darkness) : PromptNode
{
    protected override void Do(CutscenePlayback scene) => scene.Atmosphere.Darkness = Darkness;
}

/// <summary>
/// The player walks to another place through all doors on the way. A guide shows the next door, the others are locked.
/// </summary>
/// <param name="Target">The destination.</param>
/// <param name="Words">Texts for the player.</param>
/// <param name="ExitGameplay">Whether the screen is black on arrival.</param>
internal sealed record WaitEnterScene(SceneData Target, TutorialLines Words, bool ExitGameplay = false) : CutsceneNode, ILeadsElsewhere
{
    public override IEnumerator Play(CutscenePlayback scene)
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
/// The player walks to a spot of the current place. A guide shows the spot, and actors call their texts when the player character
/// passes.
/// </summary>
internal sealed record SetGuideDirection(Spot Where, TutorialLines Words) : CutsceneNode, IAtSpot
{
    private const float ArrivalDistance = 1;

    // Slow enough to read the calls.
    private const float StrollSpeed = 55;

    // Distance between the player character and the feet of the first row.
    private const float Aisle = 0.5f;

    public override IEnumerator Play(CutscenePlayback scene)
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

    /// <summary>Largest Y position in front of the seated actors, or infinity if nobody is seated.</summary>
    private static float FindFirstRow(IEnumerable<CutscenePawn> guests) =>
        guests.Where(static guest => guest.Posture != Posture.Stand).Select(static guest => guest.Locomotion.Position.Y - Aisle)
            .DefaultIfEmpty(float.PositiveInfinity).Min();

    /// <summary>Keeps the player character in front of the seated rows, which would hide her.</summary>
    private static void StayBefore(float row)
    {
        ILocomotion? legs = GLOBAL.Player.Locomotion;
        if (legs is null || legs.Position.Y <= row) return;

        if (legs.IsWalkingPath) legs.Stop();
        legs.Position = legs.Position with { Y = row };
    }
}

/// <summary>Waits until the player taps a prop. An arrow points at it.</summary>
internal sealed record WaitTap(StageProp What, TutorialLines Words) : CutsceneNode
{
    public override IEnumerator Play(CutscenePlayback scene)
    {
        bool isTapped = false;
        using var hands = new GamePlayMode(scene, Words);
        SceneObject sign = TutorialMarker.Show(scene.Pawns.Things.FindFree(What), () => isTapped = true);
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
