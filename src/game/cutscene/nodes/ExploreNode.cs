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
/// <param name="End">Spot that ends this step.</param>
/// <param name="Companies">The groups.</param>
/// <param name="Words">Texts for the player.</param>
internal sealed record ExploreNode(Spot End, IReadOnlyList<ExploreGroup> Companies, TutorialLines Words) : CutsceneNode, IStaged
{
    private const int Enough = 3;
    private const float ArrivalDistance = 1.5f;

    // The same distances as for conversations outside of cutscenes.
    private const float StopDistance = 1.9f, GuestStopDistance = 0.1f, Reach = 2.7f;

    public override IEnumerable<CutsceneNode> ChildNodes => Companies.Select(static group => group.Way);

    public string? Validate(Setting set) => End.Validate(set);

    public override IEnumerator Play(CutscenePlayback scene)
    {
        List<ExploreGroup> unheard = [.. Companies];
        while (true)
        {
            ExploreGroup? chosen = null;
            scene.Line = Line;
            yield return Choose(scene, unheard, group => chosen = group);
            if (chosen is null) yield break;

            unheard.Remove(chosen);
            yield return scene.Scene.Script!.Parts[chosen.Way.Part].Play(scene);
        }
    }

    /// <summary>Lets the player choose a group. If <see cref="CutscenePlayback.IsDoneForHer"/> is set, takes the next one.</summary>
    private IEnumerator Choose(CutscenePlayback scene, List<ExploreGroup> unheard, Action<ExploreGroup> choose)
    {
        bool hasChosen = false, hasArrived = false, isEnough = unheard.Count == 0 || Companies.Count - unheard.Count >= Enough;
        using var hands = new GamePlayMode(scene, Words);
        using Loan<DirectionGuideInstance> guide = isEnough ? CreateGuide(scene, () => hasArrived = true) : default;
        if (isEnough && hands.Words.Enough is { } news) hands.Banner = news;
        foreach (CutscenePawn pawn in scene.Pawns.Others) SetFree(pawn, isFree: true);
        foreach (ExploreGroup group in unheard) Invite(scene, group, () => Hear(group));
        try
        {
            yield return hands.Play(until: () => hasChosen || hasArrived);
            if (hasChosen || hasArrived || unheard is not [var next, ..]) yield break;

            CutscenePawn player = scene.Pawns.Spawn(GLOBAL.Player);
            player.Place(new SpotBeside(next.Who[0]).Find(scene, player));
            choose(next);
        }
        finally
        {
            foreach (CutscenePawn pawn in scene.Pawns.Others)
            {
                SetFree(pawn, isFree: false);
                Remove(pawn);
            }
        }

        void Hear(ExploreGroup group)
        {
            hasChosen = true;
            choose(group);
        }
    }

    private Loan<DirectionGuideInstance> CreateGuide(CutscenePlayback scene, Action arrive)
    {
        Vector2 point = End.Find(scene).At;
        Loan<DirectionGuideInstance> guide =
            DirectionGuidePool.Set(GLOBAL.CurrentScene, point, releaseOnArrival: true, ArrivalDistance, arrive);
        guide.Item?.ShowOnCutscene = true;
        return guide;
    }

    /// <summary>Makes the actors of a group tappable, and shows a bubble over the first one.</summary>
    private static void Invite(CutscenePlayback scene, ExploreGroup group, Action hear)
    {
        CutscenePawn[] all = [.. group.Who.SelectMany(who => who.OnStage(scene))];
        foreach (CutscenePawn pawn in all) pawn.Body.Events.OnClick += () => WalkUpTo(scene, pawn, hear);
        if (all is [var first, ..]) first.Body.Emoticon.Show();
    }

    /// <summary>Switches the idle animations of an actor on or off.</summary>
    private static void SetFree(CutscenePawn pawn, bool isFree)
    {
        if (pawn.HasBody) pawn.Transform.Get<IdleBehaviour>()?.IsAlwaysFree = isFree;
    }

    private static void Remove(CutscenePawn pawn)
    {
        if (!pawn.HasBody) return;

        pawn.Body.Events.Clear();
        pawn.Body.Emoticon.Clear();
    }

    private static void WalkUpTo(CutscenePlayback scene, CutscenePawn pawn, Action hear)
    {
        if (TalkInteraction.IsPlayerBusy) return;

        Vector2 his = pawn.Locomotion.Position;
        IEnumerable<Vector2> guests = scene.Pawns.Others.Where(static one => one.IsOnStage).Select(static one => one.Locomotion.Position);
        Vector2? place = TalkSpotFinder.Near(pawn.Body, Reach, guests) ?? TalkSpotFinder.Before(pawn.Body);
        if (Vector2.Distance(GLOBAL.Player.Position, his) <= Reach) Meet();
        else GLOBAL.Player.WalkTo(place ?? his, Meet, stopDistance: place is null ? StopDistance : GuestStopDistance);

        void Meet()
        {
            GLOBAL.SoundLibrary.button.PlaySound();
            GLOBAL.Player.FaceDirection = Facings.IsRightward(GLOBAL.Player.Position, his);
            hear();
        }
    }
}

/// <summary>A group of actors in an <see cref="ExploreNode"/>.</summary>
/// <param name="Who">The actors, who can all be tapped.</param>
/// <param name="Way">Leads to the part that plays when the player has chosen the group.</param>
internal sealed record ExploreGroup(IReadOnlyList<Role> Who, GoOnWith Way);
