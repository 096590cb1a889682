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
    private static readonly BachelorEvent[] s_promises = [BachelorEvent.Proposal, BachelorEvent.LasTry, BachelorEvent.BigRecon];

    /// <summary>The player's boyfriend, fiancé or husband, or null.</summary>
    public static BachelorRelation? Partner => Relations.Bachelors.FirstOrDefault(static man => man.Data.id == PartnerFact.Encounter);

    /// <summary>Whether the player has announced a break-up to the partner, but their talk about it is still to come.</summary>
    public static bool WantsToPart => BreakUpFact.IsSet;

    /// <summary>Days since the engagement. Null if the player isn't engaged, is married already, or wants to break up.</summary>
    public static int? DaysEngaged
    {
        get
        {
            if (GLOBAL.Husband is not null || WantsToPart || Partner is not { IsPromised: true } man) return null;

            int? lastYes = s_promises.Max(step => DayOf(man, step));
            return lastYes is { } day ? Date.Now.GetDayOfStory() - day : 0; // the proposal is being accepted
        }
    }

    /// <summary>Whether the player has broken up with a man today. No romantic cutscene plays on the same day.</summary>
    public static bool HasPartedToday => Relations.Bachelors.Any(static man => DaysSinceBreakUp(man) == 0);

    /// <summary>The rejected bachelor of the latest break-up, or null.</summary>
    public static BachelorRelation? LeftLast =>
        Relations.Bachelors.Where(static man => man.IsRejected).MinBy(static man => DaysSinceBreakUp(man) ?? int.MaxValue);

    /// <summary>The bachelor who waits for a last meeting before the player marries another man, or null.</summary>
    public static BachelorRelation? Asking => Relations.Bachelors.FirstOrDefault(static man => man.IsAsking);

    private static Fact PartnerFact => Find("Pacar");
    private static Fact BreakUpFact => Find("Minta Putus");

    /// <summary>The man who wasn't chosen. He attends the wedding.</summary>
    private static Fact RivalFact => Find("Yang Lain");

    private static RelationSystem Relations => SystemLocator.RelationSystem;
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    /// <summary>
    /// Whether a bachelor makes no requests: the player has hurt him recently, or he waits for the last meeting or has given it
    /// up.
    /// </summary>
    public static bool IsSilent(NPCData person) => person is BachelorData data && Relations.Find(data) is var man && man != Partner
        && (man.IsAsking || (man.HasWritten && DaysEngaged is not null) || DaysSinceHurt(man) < DaysOfSilence);

    /// <summary>
    /// Whether a romantic cutscene has to wait: until tomorrow after a break-up with any man, or until the talk with a partner
    /// whom the player wants to leave.
    /// </summary>
    public static bool PutsOff(CutsceneGraph scene) =>
        GLOBAL.BachelorEventBinding.KindOf(scene) is not (null or BachelorEvent.FirstMeet or BachelorEvent.BigBreak)
        && (HasPartedToday || (WantsToPart && Partner is { } man && GLOBAL.BachelorEventBinding.IsWith(man.Data, scene)));

    /// <summary>Breaks up with a man. A week later, the two can make up.</summary>
    public static void Part(BachelorRelation man)
    {
        ClearFacts(man);
        Relations.RejectBachelor(man.Actor);
        UpdateStage();
    }

    /// <summary>Lets a bachelor who was turned down hope again. Tomorrow he asks once more to become a couple.</summary>
    public static void Reopen(BachelorRelation man)
    {
        Relations.ReviveBachelor(man.Actor);
        if (GLOBAL.BachelorEventBinding.Get(man.Data, BachelorEvent.Jadian) is not { } question) return;

        Scenes.Postpone(question, days: 1);
        // Registered whatever his points are: he has already told the player when he will ask.
        Scenes.RegisterToPlay(question);
    }

    /// <summary>Chooses the rival at the last meeting, and leaves the current partner.</summary>
    public static void Choose(BachelorRelation rival)
    {
        BachelorRelation? left = Partner;
        (PartnerFact.Encounter, BreakUpFact.Encounter) = (rival.Data.id, 0);
        if (left is not null) Leave(left, rival, Date.Now);
        Relations.ReviveBachelor(rival.Actor);
        PlanWedding(rival, left);
    }

    /// <summary>Stays with the current partner, and turns down the rival.</summary>
    public static void Refuse(BachelorRelation rival)
    {
        rival.Rival = null; // undoes an earlier choice for him
        BreakUpFact.Encounter = 0;
        if (Partner is { } man) PlanWedding(man, rival);
    }

    /// <summary>Starts the quest in which the couple saves up for the wedding.</summary>
    /// <param name="man">The groom.</param>
    /// <param name="other">The rival who has told the player of his love, or null.</param>
    internal static void PlanWedding(BachelorRelation man, BachelorRelation? other)
    {
        RivalFact.Encounter = other?.Data.id ?? 0;
        (other is null ? man.Timeline.weddingQuest : man.Timeline.weddingAfterLastTry).Start();
    }

    /// <summary>Updates the quest panel, which shows the next step with the current partner: engagement or wedding.</summary>
    internal static void UpdateStage()
    {
        if (GLOBAL.Husband is not null) return;

        ScriptedQuestType? next = Partner switch
        {
            null => null,
            { IsPromised: true } => ScriptedQuestType.NikahWithBachelor,
            _ => ScriptedQuestType.TunanganWithBachelor,
        };
        foreach (ScriptedQuest stage in Stage.Current.Content.All<ScriptedQuest>())
        {
            if (stage.type is not (ScriptedQuestType.TunanganWithBachelor or ScriptedQuestType.NikahWithBachelor)) continue;

            var asked = new RegisterQuest(stage);
            if (stage.type != next) asked.Cancel();
            else if (!SystemLocator.QuestSystem.IsActiveOrDone(stage)) stage.Start();
        }
    }

    /// <summary>Clears the facts about this man.</summary>
    internal static void ClearFacts(BachelorRelation man)
    {
        if (Partner == man) PartnerFact.Encounter = BreakUpFact.Encounter = 0;
        if (RivalFact.Encounter == man.Data.id) RivalFact.Encounter = 0;
    }

    /// <summary>
    /// Corrects older saves, which didn't mark the man who was left at a last meeting. Neither man could marry the player after a
    /// later change of mind.
    /// </summary>
    internal static void FinishLastTries()
    {
        foreach (BachelorRelation left in Relations.Bachelors)
        {
            if (RivalFact.Encounter != left.Data.id || left is not { IsRejected: false, Rival: { } chosen }) continue;

            if (DayOf(chosen, BachelorEvent.LasTry) is { } day) Leave(left, chosen, Date.FromDayOfStory(day));
        }
        if (Partner is { } man) Relations.ReviveBachelor(man.Actor);
    }

    /// <summary>Records the end of the relationship as a normal break-up, so that the two can make up a week later.</summary>
    private static void Leave(BachelorRelation left, BachelorRelation chosen, Date day)
    {
        (chosen.Rival, left.Rival) = (left, null);
        Relations.RejectBachelor(left.Actor);
        if (GLOBAL.BachelorEventBinding.Get(left.Data, BachelorEvent.BigBreak) is { } parting) Scenes.SetComplete(parting, day);
    }

    /// <summary>
    /// Days since the player last hurt this man, by a break-up, a last meeting, or marrying another man after it. Null if never.
    /// </summary>
    private static int? DaysSinceHurt(BachelorRelation man) => Date.Now.GetDayOfStory() - new[]
    {
        DayOf(man, BachelorEvent.BigBreak),
        DayOf(man, BachelorEvent.LasTry),
        man.HasDoLastTry && GLOBAL.Husband is { } husband ? DayOf(Relations.Find(husband), BachelorEvent.Wedding) : null,
    }.Max();

    private static int? DaysSinceBreakUp(BachelorRelation man) => Date.Now.GetDayOfStory() - DayOf(man, BachelorEvent.BigBreak);

    private static int? DayOf(BachelorRelation man, BachelorEvent step) =>
        GLOBAL.BachelorEventBinding.Get(man.Data, step) is { } scene ? Scenes.DateCompleted(scene)?.GetDayOfStory() : null;

    private static Fact Find(string name) =>
        GLOBAL.AppBlackboard[name] ?? throw new InvalidOperationException($"Romances need the fact \"{name}\".");
}
