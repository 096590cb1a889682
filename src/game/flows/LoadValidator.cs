using actor;
using core;
using cutscene;
using environment;
using quest;
using relation;
using rules;
using time;

namespace flows;

/// <summary>
/// Repairs contradictions in a loaded game, mostly from saves of older versions: a wedding without a husband, a house into which
/// the player character has not moved, a date that can't take place any more.
/// </summary>
internal static class LoadValidator
{
    private const string MovingInCutscene = "Antar Rumah";

    // Values of the facts "Minta Waktu ...": what the player character has postponed.
    private const int PostponedDating = 1, PostponedProposal = 2;

    private static QuestSystem Quests => SystemLocator.QuestSystem;
    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;
    private static RelationSystem Relations => SystemLocator.RelationSystem;

    /// <summary>
    /// Sets the husband if a wedding has been seen; of several, the first one in the content. Call before the villagers appear,
    /// as he lives with the player character.
    /// </summary>
    public static void FixHusband()
    {
        RelationEventTimeline? husbandTimeline = Stage.Current.Content.All<RelationEventTimeline>()
            .FirstOrDefault(static timeline => timeline.Weddings.Any(static wedding => HasSeen(wedding.cutscene)));
        if (husbandTimeline is null) return;

        GLOBAL.Husband = GLOBAL.Bachelors.First(bachelor => bachelor.name == husbandTimeline.name);
        GameLog.Log($"Husband {husbandTimeline.name}");
    }

    /// <summary>Makes all other repairs. Call before the events that announce the start of the game.</summary>
    public static void Validate()
    {
        GameLog.Log("========= validate save file =============");
        if (GLOBAL.AppBlackboard["Eni"] is { Encounter: > 1 } eni) eni.Encounter = 1; // the dialogues know only 0 and 1
        RestoreBedFact();
        CompleteMovingIn();
        Romance.FinishLastTries();
        RestoreBoyfriendFact();
        RestorePostponedFacts();
        ResetUnseenLastTries();
        RemoveFormerRivals();
        ResetDemandsOfUnmetAntagonists();
        UnlockMetActors();
    }

    /// <summary>
    /// Sets the fact that the player character has slept in bed. Older saves don't have it. The first night in the game
    /// follows day 2.
    /// </summary>
    private static void RestoreBedFact()
    {
        if (Date.Now.GetDayOfStory() > 2) StoryFacts.HasSleptInBed.Encounter = 1;
    }

    private static void CompleteMovingIn()
    {
        CutsceneGraph movingIn = Stage.Current.Content.Get<CutsceneGraph>(MovingInCutscene);
        if (GLOBAL.HaveHouse && !Cutscenes.IsComplete(movingIn)) Cutscenes.SetComplete(movingIn, Date.Now);
    }

    /// <summary>
    /// Sets the fact that tells who the boyfriend is. Older saves don't have it. Of several candidates, takes the one with the
    /// best relation.
    /// </summary>
    private static void RestoreBoyfriendFact()
    {
        if (!StoryFacts.Partner.IsZero) return;

        StoryFacts.Partner.Encounter = Relations.Bachelors
            .Where(static bachelor => !bachelor.IsRejected
                && GLOBAL.BachelorEventBinding.WasCompletedWith(bachelor.Data, BachelorEvent.Jadian))
            .MaxBy(static bachelor => bachelor.Relation)?.Data.id ?? 0;
    }

    /// <summary>
    /// Sets the facts about men whom the player character has asked for time to think. Older saves don't have them. They decide
    /// whether a man asks again some days later, and with which lines.
    /// </summary>
    private static void RestorePostponedFacts()
    {
        foreach (BachelorData bachelor in GLOBAL.Bachelors)
        {
            if (GLOBAL.AppBlackboard[$"Minta Waktu {bachelor.name}"] is not { Encounter: 0 } postponedFact) continue;

            if (IsWaitingFor(BachelorEvent.Proposal)) postponedFact.Encounter = PostponedProposal;
            else if (IsWaitingFor(BachelorEvent.Jadian)) postponedFact.Encounter = PostponedDating;

            bool IsWaitingFor(BachelorEvent step) =>
                GLOBAL.BachelorEventBinding.Get(bachelor, step) is { } cutscene && Cutscenes.IsPostponed(cutscene);
        }
    }

    /// <summary>
    /// Resets each last try that counts as completed though the player hasn't seen its cutscene, unless the man has given up.
    /// </summary>
    private static void ResetUnseenLastTries()
    {
        foreach (BachelorRelation bachelor in Relations.Bachelors)
        {
            AppointmentQuest lastTry = bachelor.Timeline.lastTryQuest;
            if (!Quests.IsCompleted(lastTry) || HasSeen(lastTry.cutsceneToPlay) || bachelor.HasGivenUp) continue;

            GameLog.Log($"reset quest {lastTry}");
            Quests.ResetQuest(lastTry);
            StoryFacts.Rival.Encounter = 0;
        }
    }

    /// <summary>
    /// Removes rivals who have asked for a last try that is neither open nor done, so that they can ask again. A last try
    /// makes sense only against the player's partner: all others are cancelled.
    /// </summary>
    private static void RemoveFormerRivals()
    {
        BachelorRelation[] formerRivals =
            [.. Relations.Bachelors.Where(static man => man.HasAskedForLastTry && !Quests.IsActiveOrDone(man.Timeline.lastTryQuest))];
        foreach (BachelorRelation formerRival in formerRivals) formerRival.HasAskedForLastTry = false;
        foreach (BachelorRelation bachelor in Relations.Bachelors)
        {
            // Also clears the saved id of a rival who no longer exists.
            if (bachelor.Rival is not { } rival || formerRivals.Contains(rival)) bachelor.Rival = null;
            if (bachelor != Romance.Partner) RelationSystem.CancelLastTry(bachelor);
        }
    }

    /// <summary>Resets demands of antagonists whom the player hasn't met, and so can't find.</summary>
    private static void ResetDemandsOfUnmetAntagonists()
    {
        foreach (AntagonistRelation antagonist in Relations.Records.Values.OfType<AntagonistRelation>())
        {
            if (!antagonist.HasMet && antagonist.CurrentQuest is { } demand) Quests.ResetQuest(demand);
        }
    }

    private static void UnlockMetActors()
    {
        ActorSystem actorSystem = SystemLocator.ActorSystem;
        foreach (ActorRelation relation in Relations.Records.Values)
        {
            if (relation.HasMet && !actorSystem.IsBanned(relation.Actor)) actorSystem.UnlockActor(relation.Actor.Data);
        }
    }

    private static bool HasSeen(CutsceneGraph? cutscene) => cutscene is not null && Cutscenes.IsComplete(cutscene);
}
