using actor;
using core;
using cutscene;
using quest;
using rules;
using time;

namespace relation;

/// <summary>
/// The player's love life: partner, engagement, break-up and reconciliation. It is stored in three facts, which cutscenes and
/// dialogues can check; the cutscenes in which two people become a couple also set them. The steps with each bachelor are in his
/// <see cref="RelationEventTimeline"/>.
/// </summary>
public static class Romance
{
    // Days without requests from a bachelor whom the player has hurt.
    private const int DaysOfSilence = 14;

    // Steps at which the player may have agreed to marry, perhaps for a second time.
    private static readonly BachelorEvent[] s_engagementSteps = [BachelorEvent.Proposal, BachelorEvent.LasTry, BachelorEvent.BigRecon];

    /// <summary>The player's boyfriend, fiancé or husband, or null.</summary>
    public static BachelorRelation? Partner =>
        Relations.Bachelors.FirstOrDefault(static bachelor => bachelor.Data.id == StoryFacts.Partner.Encounter);

    /// <summary>Whether the player has announced a break-up to the partner, but their talk about it is still to come.</summary>
    public static bool WantsToBreakUp => StoryFacts.WantsToBreakUp.IsSet;

    /// <summary>Days since the engagement. Null if the player isn't engaged, is married already, or wants to break up.</summary>
    public static int? DaysEngaged
    {
        get
        {
            if (GLOBAL.Husband is not null || WantsToBreakUp || Partner is not { IsEngaged: true } partner) return null;

            int? engagementDay = s_engagementSteps.Max(step => GetCompletionDay(partner, step));
            return engagementDay is { } day ? Date.Now.GetDayOfStory() - day : 0; // the proposal is being accepted
        }
    }

    /// <summary>Whether the player has broken up with a man today. No romantic cutscene plays on the same day.</summary>
    public static bool HasBrokenUpToday => Relations.Bachelors.Any(static bachelor => DaysSinceBreakUp(bachelor) == 0);

    /// <summary>
    /// The rejected bachelor of the latest break-up. If there was none, one whom the player has turned down, or null.
    /// </summary>
    public static BachelorRelation? LastExPartner => Relations.Bachelors
        .Where(static bachelor => bachelor.IsRejected)
        .MinBy(static bachelor => DaysSinceBreakUp(bachelor) ?? int.MaxValue);

    /// <summary>The bachelor who waits for his last try, since the player is about to marry another man, or null.</summary>
    public static BachelorRelation? WaitingRival => Relations.Bachelors.FirstOrDefault(static bachelor => bachelor.IsLastTryOpen);

    private static RelationSystem Relations => SystemLocator.RelationSystem;
    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>
    /// Whether a villager makes no requests: a bachelor whom the player has hurt recently, or who waits for his last try, or who has
    /// given it up during the current engagement. The player's partner is never silent.
    /// </summary>
    public static bool IsSilent(NPCData villager)
    {
        if (villager is not BachelorData bachelorData) return false;

        BachelorRelation bachelor = Relations.Find(bachelorData);
        if (bachelor == Partner) return false;

        bool hasGivenUp = bachelor.HasGivenUp && DaysEngaged is not null;
        return bachelor.IsLastTryOpen || hasGivenUp || DaysSinceHurt(bachelor) < DaysOfSilence;
    }

    /// <summary>
    /// Whether a romantic cutscene has to wait: until tomorrow after a break-up with any man, or until the talk with a partner
    /// whom the player wants to leave.
    /// </summary>
    public static bool IsDelayed(CutsceneGraph cutscene)
    {
        BachelorEventBinding events = GLOBAL.BachelorEventBinding;
        bool isRomantic = events.GetStep(cutscene) is not (null or BachelorEvent.FirstMeet or BachelorEvent.BigBreak);
        if (!isRomantic) return false;

        return HasBrokenUpToday || (WantsToBreakUp && Partner is { } partner && events.HasCutscene(partner.Data, cutscene));
    }

    /// <summary>Breaks up with a man, or turns him down before the two are a couple.</summary>
    public static void BreakUp(BachelorRelation bachelor)
    {
        ClearFacts(bachelor);
        Relations.RejectBachelor(bachelor.Actor);
        UpdateStageQuests();
    }

    /// <summary>Lets a bachelor who was turned down hope again. Tomorrow he asks once more to become a couple.</summary>
    public static void ReviveAndAskAgain(BachelorRelation bachelor)
    {
        Relations.ReviveBachelor(bachelor.Actor);
        if (GLOBAL.BachelorEventBinding.Get(bachelor.Data, BachelorEvent.Jadian) is not { } question) return;

        Cutscenes.Postpone(question, days: 1);
        // Registered whatever his points are: he has already told the player when he will ask.
        Cutscenes.RegisterToPlay(question);
    }

    /// <summary>Chooses the rival at his last try, leaves the current partner, and plans the wedding with the rival.</summary>
    public static void ChooseRival(BachelorRelation rival)
    {
        BachelorRelation? formerPartner = Partner;
        StoryFacts.Partner.Encounter = rival.Data.id;
        StoryFacts.WantsToBreakUp.Encounter = 0;
        if (formerPartner is not null) RecordBreakUp(formerPartner, rival, Date.Now);
        Relations.ReviveBachelor(rival.Actor);
        PlanWedding(rival, formerPartner);
    }

    /// <summary>Turns down the rival at his last try, and plans the wedding with the current partner.</summary>
    public static void RejectRival(BachelorRelation rival)
    {
        rival.Rival = null; // the player may have chosen him at an earlier last try, and broken up since
        StoryFacts.WantsToBreakUp.Encounter = 0;
        if (Partner is { } partner) PlanWedding(partner, rival);
    }

    /// <summary>
    /// Starts the quest in which the couple saves up for the wedding. The rival is the man who wasn't chosen at a last try, or null if
    /// none has taken place.
    /// </summary>
    internal static void PlanWedding(BachelorRelation groom, BachelorRelation? rival)
    {
        StoryFacts.Rival.Encounter = rival?.Data.id ?? 0;
        (rival is null ? groom.Timeline.weddingQuest : groom.Timeline.weddingAfterLastTry).Start();
    }

    /// <summary>Updates the quest panel, which shows the next step with the current partner: engagement or wedding.</summary>
    internal static void UpdateStageQuests()
    {
        if (GLOBAL.Husband is not null) return;

        ScriptedQuestType? next = Partner switch
        {
            null => null,
            { IsEngaged: true } => ScriptedQuestType.NikahWithBachelor,
            _ => ScriptedQuestType.TunanganWithBachelor,
        };
        foreach (ScriptedQuest quest in Stage.Current.Content.All<ScriptedQuest>())
        {
            if (quest.type is not (ScriptedQuestType.TunanganWithBachelor or ScriptedQuestType.NikahWithBachelor)) continue;

            if (quest.type != next) SystemLocator.QuestSystem.ResetIfOpen(quest);
            else if (!SystemLocator.QuestSystem.IsActiveOrDone(quest)) quest.Start();
        }
    }

    /// <summary>Clears the facts about this man.</summary>
    internal static void ClearFacts(BachelorRelation bachelor)
    {
        if (Partner == bachelor) StoryFacts.Partner.Encounter = StoryFacts.WantsToBreakUp.Encounter = 0;
        if (StoryFacts.Rival.Encounter == bachelor.Data.id) StoryFacts.Rival.Encounter = 0;
    }

    /// <summary>
    /// Corrects older saves, which didn't mark the man who was left at a last try. Neither man could marry the player after a later
    /// change of mind.
    /// </summary>
    internal static void FinishLastTries()
    {
        foreach (BachelorRelation formerPartner in Relations.Bachelors)
        {
            bool isRival = StoryFacts.Rival.Encounter == formerPartner.Data.id;
            if (!isRival || formerPartner is not { IsRejected: false, Rival: { } chosen }) continue;

            if (GetCompletionDay(chosen, BachelorEvent.LasTry) is { } day) RecordBreakUp(formerPartner, chosen, Date.FromDayOfStory(day));
        }
        if (Partner is { } partner) Relations.ReviveBachelor(partner.Actor);
    }

    /// <summary>Records the end of the relationship as a normal break-up, so that the two can make up a week later.</summary>
    private static void RecordBreakUp(BachelorRelation formerPartner, BachelorRelation chosen, Date day)
    {
        chosen.Rival = formerPartner;
        formerPartner.Rival = null;
        Relations.RejectBachelor(formerPartner.Actor);
        if (GLOBAL.BachelorEventBinding.Get(formerPartner.Data, BachelorEvent.BigBreak) is { } breakUpCutscene)
        {
            Cutscenes.SetComplete(breakUpCutscene, day);
        }
    }

    /// <summary>
    /// Days since the player last hurt this man: by a break-up, at his last try, or by marrying another man after he had asked for
    /// it. Null if never.
    /// </summary>
    private static int? DaysSinceHurt(BachelorRelation bachelor)
    {
        int? breakUpDay = GetCompletionDay(bachelor, BachelorEvent.BigBreak);
        int? lastTryDay = GetCompletionDay(bachelor, BachelorEvent.LasTry);
        int? weddingDay = bachelor.HasAskedForLastTry && GLOBAL.Husband is { } husband
            ? GetCompletionDay(Relations.Find(husband), BachelorEvent.Wedding)
            : null;
        return Date.Now.GetDayOfStory() - new[] { breakUpDay, lastTryDay, weddingDay }.Max();
    }

    private static int? DaysSinceBreakUp(BachelorRelation bachelor) =>
        Date.Now.GetDayOfStory() - GetCompletionDay(bachelor, BachelorEvent.BigBreak);

    private static int? GetCompletionDay(BachelorRelation bachelor, BachelorEvent step) =>
        GLOBAL.BachelorEventBinding.Get(bachelor.Data, step) is { } cutscene ? Cutscenes.DateCompleted(cutscene)?.GetDayOfStory() : null;
}
