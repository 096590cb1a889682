using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using environment;
using tovarine.util;

namespace cutscene;

/// <summary>
/// The player walks about, and taps groups of actors to hear their part of the script, each once. After three of them, the player
/// may also go to the end spot, and a guide shows the way.
/// </summary>
/// <param name="EndSpot">Spot that ends this step.</param>
/// <param name="Groups">The groups of actors, each with its part of the script.</param>
/// <param name="Texts">The banners, and the text at locked doors.</param>
internal sealed record ExploreNode(Spot EndSpot, IReadOnlyList<ExploreGroup> Groups, TutorialLines Texts) : CutsceneNode, IPlaceDependent
{
    // Number of groups to hear before the player may go to the end spot.
    private const int RequiredGroups = 3;
    private const float ArrivalDistance = 1.5f;

    public override IEnumerable<CutsceneNode> ChildNodes => Groups.Select(static group => group.Link);

    public string? Validate(CutscenePlace place) => EndSpot.Validate(place);

    public override IEnumerator Play(CutscenePlayback playback)
    {
        List<ExploreGroup> remainingGroups = [.. Groups];
        while (true)
        {
            ExploreGroup? chosen = null;
            playback.Line = Line;
            yield return Choose(playback, remainingGroups, group => chosen = group);
            if (chosen is null) yield break;

            remainingGroups.Remove(chosen);
            yield return playback.Cutscene.Script!.Parts[chosen.Link.Part].Play(playback);
        }
    }

    /// <summary>Lets the player choose a group. If <see cref="CutscenePlayback.IsTaskSkipped"/> is set, takes the next one.</summary>
    private IEnumerator Choose(CutscenePlayback playback, List<ExploreGroup> remainingGroups, Action<ExploreGroup> onChosen)
    {
        bool hasChosen = false, hasArrived = false;
        bool canContinue = remainingGroups.Count == 0 || Groups.Count - remainingGroups.Count >= RequiredGroups;
        using var task = new PlayerTask(playback, Texts);
        using Loan<DirectionGuideInstance> guide = canContinue ? CreateGuide(playback, () => hasArrived = true) : default;
        if (canContinue && task.Texts.ContinueBanner is { } banner) task.Banner = banner;
        foreach (CutscenePawn pawn in playback.Pawns.Others) SetIdleAnimations(pawn, isEnabled: true);
        foreach (ExploreGroup group in remainingGroups) MakeTappable(playback, group, () => SelectGroup(group));
        try
        {
            yield return task.Play(until: () => hasChosen || hasArrived);
            bool isSkipped = !hasChosen && !hasArrived;
            if (!isSkipped || remainingGroups is not [var next, ..]) yield break;

            CutscenePawn player = playback.Pawns.Spawn(GLOBAL.Player);
            player.Place(new SpotBeside(next.Actors[0]).Find(playback, player));
            onChosen(next);
        }
        finally
        {
            foreach (CutscenePawn pawn in playback.Pawns.Others)
            {
                SetIdleAnimations(pawn, isEnabled: false);
                MakeUntappable(pawn);
            }
        }

        void SelectGroup(ExploreGroup group)
        {
            hasChosen = true;
            onChosen(group);
        }
    }

    private Loan<DirectionGuideInstance> CreateGuide(CutscenePlayback playback, Action onArrived)
    {
        Vector2 point = EndSpot.Find(playback).Position;
        Loan<DirectionGuideInstance> guide =
            DirectionGuidePool.Set(GLOBAL.CurrentScene, point, releaseOnArrival: true, ArrivalDistance, onArrived);
        guide.Item?.ShowOnCutscene = true;
        return guide;
    }

    /// <summary>Makes the actors of a group tappable, and shows a bubble over the first one.</summary>
    private static void MakeTappable(CutscenePlayback playback, ExploreGroup group, Action onTalk)
    {
        CutscenePawn[] pawns = [.. group.Actors.SelectMany(actor => actor.FindPawns(playback))];
        foreach (CutscenePawn pawn in pawns) pawn.Body.Events.OnClick += () => WalkUpTo(playback, pawn, onTalk);
        if (pawns is [var first, ..]) first.Body.Emoticon.Show();
    }

    /// <summary>Switches the idle animations of an actor on or off.</summary>
    private static void SetIdleAnimations(CutscenePawn pawn, bool isEnabled)
    {
        if (pawn.HasBody) pawn.Transform.Get<IdleBehaviour>()?.CanAlwaysPlay = isEnabled;
    }

    private static void MakeUntappable(CutscenePawn pawn)
    {
        if (!pawn.HasBody) return;

        pawn.Body.Events.Clear();
        pawn.Body.Emoticon.Clear();
    }

    private static void WalkUpTo(CutscenePlayback playback, CutscenePawn pawn, Action onTalk)
    {
        if (GLOBAL.IsPlayerBusy) return;

        Vector2 pawnPosition = pawn.Locomotion.Position;
        IEnumerable<Vector2> actorPositions =
            playback.Pawns.Others.Where(static other => other.IsOnStage).Select(static other => other.Locomotion.Position);
        Vector2? talkPosition = TalkSpotFinder.Find(pawn.Body, TalkInteraction.TalkDistance, actorPositions)
            ?? TalkSpotFinder.FindInFront(pawn.Body);
        if (Vector2.Distance(GLOBAL.Player.Position, pawnPosition) <= TalkInteraction.TalkDistance) BeginTalk();
        else if (talkPosition is { } position) GLOBAL.Player.WalkTo(position, BeginTalk, stopDistance: TalkInteraction.SpotStopDistance);
        else GLOBAL.Player.WalkTo(pawnPosition, BeginTalk, stopDistance: TalkInteraction.StopDistance);

        void BeginTalk()
        {
            GLOBAL.SoundLibrary.button.PlaySound();
            GLOBAL.Player.FaceDirection = Facings.IsRightward(GLOBAL.Player.Position, pawnPosition);
            onTalk();
        }
    }
}

/// <summary>A group of actors in an <see cref="ExploreNode"/>.</summary>
/// <param name="Actors">The actors, who can all be tapped.</param>
/// <param name="Link">Leads to the part that plays when the player has chosen the group.</param>
internal sealed record ExploreGroup(IReadOnlyList<Role> Actors, GoToPart Link);
