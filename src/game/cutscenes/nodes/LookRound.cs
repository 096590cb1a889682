using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using environment;
using tovarine.util;

namespace cutscene;

/// <summary>
/// She walks about among people who have something to tell, and taps whom she likes. Each company has a part of the scene, which
/// she hears once. After some of them a guide leads her on, but nobody hurries her.
/// </summary>
/// <param name="End">Where the scene goes on, when she has heard enough and comes there.</param>
/// <param name="Companies">Who stands together, and what she hears there.</param>
/// <param name="Words">What she is told meanwhile.</param>
internal sealed record LookRound(Spot End, IReadOnlyList<Company> Companies, LessonWords Words) : CutsceneNode, IStaged
{
    private const int Enough = 3;
    private const float ArrivalDistance = 1.5f;

    // As in her everyday life.
    private const float StopDistance = 1.9f, GuestStopDistance = 0.1f, Reach = 2.7f;

    public override IEnumerable<CutsceneNode> Inner => Companies.Select(static company => company.Way);

    public string? FaultIn(Setting set) => End.FaultIn(set);

    public override IEnumerator Play(Performance scene)
    {
        List<Company> unheard = [.. Companies];
        while (true)
        {
            Company? chosen = null;
            scene.Line = Line;
            yield return Choose(scene, unheard, company => chosen = company);
            if (chosen is null) yield break;

            unheard.Remove(chosen);
            yield return scene.Scene.Script!.Parts[chosen.Way.Part].Play(scene);
        }
    }

    /// <summary>Whoever plays this without her hears them all, one after the other.</summary>
    private IEnumerator Choose(Performance scene, List<Company> unheard, Action<Company> choose)
    {
        bool hasChosen = false, hasArrived = false, isEnough = unheard.Count == 0 || Companies.Count - unheard.Count >= Enough;
        using var hands = new GamePlayMode(scene, Words);
        using Loan<DirectionGuideInstance> guide = isEnough ? Lead(scene, () => hasArrived = true) : default;
        if (isEnough && hands.Words.Enough is { } news) hands.Banner = news;
        foreach (CutscenePawn pawn in scene.Pawns.Others) SetFree(pawn, isFree: true);
        foreach (Company company in unheard) Invite(scene, company, () => Hear(company));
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
                Forget(pawn);
            }
        }

        void Hear(Company company)
        {
            hasChosen = true;
            choose(company);
        }
    }

    private Loan<DirectionGuideInstance> Lead(Performance scene, Action arrive)
    {
        Vector2 point = End.Find(scene).At;
        Loan<DirectionGuideInstance> guide =
            DirectionGuidePool.Set(GLOBAL.CurrentScene, point, releaseOnArrival: true, ArrivalDistance, arrive);
        guide.Item?.ShowOnCutscene = true;
        return guide;
    }

    /// <summary>The first of them has a bubble over his head, and each can be tapped.</summary>
    private static void Invite(Performance scene, Company company, Action hear)
    {
        CutscenePawn[] all = [.. company.Who.SelectMany(who => who.OnStage(scene))];
        foreach (CutscenePawn pawn in all) pawn.Body.Events.OnClick += () => WalkUpTo(scene, pawn, hear);
        if (all is [var first, ..]) first.Body.Emoticon.Show();
    }

    /// <summary>Nobody stands about like a statue at a feast.</summary>
    private static void SetFree(CutscenePawn pawn, bool isFree)
    {
        if (pawn.HasBody) pawn.Transform.Get<Pastime>()?.IsAlwaysFree = isFree;
    }

    private static void Forget(CutscenePawn pawn)
    {
        if (!pawn.HasBody) return;

        pawn.Body.Events.Clear();
        pawn.Body.Emoticon.Clear();
    }

    private static void WalkUpTo(Performance scene, CutscenePawn pawn, Action hear)
    {
        if (Approach.IsPlayerBusy) return;

        Vector2 his = pawn.Locomotion.Position;
        IEnumerable<Vector2> guests = scene.Pawns.Others.Where(static one => one.IsOnStage).Select(static one => one.Locomotion.Position);
        Vector2? place = GuestPlace.Near(pawn.Body, Reach, guests) ?? GuestPlace.Before(pawn.Body);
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

/// <summary>Some who stand together in a <see cref="LookRound"/>.</summary>
/// <param name="Who">Each of them can be tapped.</param>
/// <param name="Way">The part in which she hears what they have to tell.</param>
internal sealed record Company(IReadOnlyList<Role> Who, GoOnWith Way);
