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
/// Puts right what does not agree in a saved game, mostly because an older version has written it: she is married, and nobody is
/// her husband; she has a house, and nobody has moved her in; a man waits for a day that never comes.
/// </summary>
internal static class LoadValidator
{
    private const string MovingIn = "Antar Rumah";

    private static QuestSystem Quests => SystemLocator.QuestSystem;
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;
    private static RelationSystem Relations => SystemLocator.RelationSystem;

    /// <summary>Comes before the village lives, since he lives with her. Of several men it is the upper one in their file.</summary>
    public static void FixHusband()
    {
        RelationEventTimeline? married = Stage.Current.Content.All<RelationEventTimeline>()
            .FirstOrDefault(static man => man.Weddings.Any(static wedding => HasSeen(wedding.cutscene)));
        if (married is null) return;

        GLOBAL.Husband = GLOBAL.Bachelors.First(man => man.name == married.name);
        GameLog.Log($"Husband {married.name}");
    }

    /// <summary>All the rest, before anybody is told that play begins. How far her romance is, its own quests know.</summary>
    public static void Validate()
    {
        GameLog.Log("========= validate save file =============");
        if (GLOBAL.AppBlackboard["Eni"] is { Encounter: > 1 } eni) eni.Encounter = 1;
        RecallHerBed();
        FinishMovingIn();
        Romance.FinishLastTries();
        FindBoyfriend();
        RecallWhoWaits();
        UndoUnfinishedLastTries();
        ForgetDemandsOfStrangers();
        UnlockMetActors();
    }

    /// <summary>She has slept there since before anybody wrote it down. Play begins in the morning of her second day.</summary>
    private static void RecallHerBed()
    {
        if (Date.Now.GetDayOfStory() > 2) GLOBAL.AppBlackboard["Kasur"]!.Encounter = 1;
    }

    private static void FinishMovingIn()
    {
        CutsceneGraph movingIn = Stage.Current.Content.Get<CutsceneGraph>(MovingIn);
        if (GLOBAL.HaveHouse && !Scenes.IsComplete(movingIn)) Scenes.SetComplete(movingIn, Date.Now);
    }

    /// <summary>They have been going steady since before anybody wrote it down. Of several men it is the fondest.</summary>
    private static void FindBoyfriend()
    {
        if (GLOBAL.AppBlackboard["Pacar"] is not { Encounter: 0 } together) return;

        together.Encounter = Relations.Bachelors
            .Where(static man => !man.IsRejected && GLOBAL.BachelorEventBinding.HasHad(man.Data, BachelorEvent.Jadian))
            .MaxBy(static man => man.Relation)?.Data.id ?? 0;
    }

    /// <summary>
    /// She has asked him for time since before anybody wrote it down. Only for that does he ask again some days later, and he must not
    /// begin as if it were the first time.
    /// </summary>
    private static void RecallWhoWaits()
    {
        foreach (BachelorData man in GLOBAL.Bachelors)
        {
            if (GLOBAL.AppBlackboard[$"Minta Waktu {man.name}"] is not { Encounter: 0 } asked) continue;

            asked.Encounter = Waits(BachelorEvent.Proposal) ? 2 : Waits(BachelorEvent.Jadian) ? 1 : 0;

            bool Waits(BachelorEvent step) => GLOBAL.BachelorEventBinding.Get(man, step) is { } scene && Scenes.IsPostponed(scene);
        }
    }

    /// <summary>
    /// She has said that she will come, and that day is lost: he asks her anew. Whoever waits for a man who does not ask any more
    /// waits no longer, and nobody asks when she is not about to marry.
    /// </summary>
    private static void UndoUnfinishedLastTries()
    {
        List<BachelorRelation> silent = [];
        foreach (BachelorRelation rival in Relations.Bachelors)
        {
            AppointmentQuest date = rival.Timeline.lastTryQuest;
            if (Quests.IsCompleted(date) && !HasSeen(date.cutsceneToPlay) && !rival.HasWritten)
            {
                GameLog.Log($"reset quest {date}");
                Quests.ResetQuest(date);
                if (GLOBAL.AppBlackboard["Yang Lain"] is { IsZero: false } other) other.Encounter = 0;
            }
            if (!rival.HasDoLastTry || Quests.IsActiveOrDone(date)) continue;

            rival.HasDoLastTry = false;
            silent.Add(rival);
        }
        foreach (BachelorRelation man in Relations.Bachelors)
        {
            if (man.Rival is not { } rival || silent.Contains(rival)) man.Rival = null;
            if (man != Romance.Partner) RelationSystem.CallOffLastTry(man);
        }
    }

    /// <summary>She could not know to whom to bring it.</summary>
    private static void ForgetDemandsOfStrangers()
    {
        foreach (AntagonistRelation stranger in Relations.Records.Values.OfType<AntagonistRelation>())
        {
            if (!stranger.HasMet && stranger.CurrentQuest is { } demand) Quests.ResetQuest(demand);
        }
    }

    private static void UnlockMetActors()
    {
        ActorSystem people = SystemLocator.ActorSystem;
        foreach (ActorRelation relation in Relations.Records.Values)
        {
            if (relation.HasMet && !people.IsBanned(relation.Actor)) people.UnlockActor(relation.Actor.Data);
        }
    }

    private static bool HasSeen(CutsceneGraph? scene) => scene is not null && Scenes.IsComplete(scene);
}
