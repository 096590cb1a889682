using actor;
using core;
using cutscene;
using quest;
using rules;
using time;

namespace relation;

/// <summary>
/// With whom she is, and what becomes of it when she changes her mind. Stories ask three facts about it. They are written here, and
/// in the scenes that make two people a couple. How it goes on with each man is his <see cref="RelationEventTimeline"/>.
/// </summary>
public static class Romance
{
    // So long he asks nothing of her.
    private const int DaysOfSilence = 14;

    // When she can have said yes to somebody, also anew.
    private static readonly BachelorEvent[] s_promises = [BachelorEvent.Proposal, BachelorEvent.LasTry, BachelorEvent.BigRecon];

    /// <summary>The man whom she is with, also when he is her husband.</summary>
    public static BachelorRelation? Partner => Relations.Bachelors.FirstOrDefault(static man => man.Data.id == Together.Encounter);

    /// <summary>She has told him so, and they have yet to talk about it.</summary>
    public static bool WantsToPart => WishToPart.IsSet;

    /// <summary>
    /// For how many days she has been engaged: she has said yes to the man whom she is with, and has not married him yet. Null when
    /// she is not, or has told him that she wants to part.
    /// </summary>
    public static int? DaysEngaged
    {
        get
        {
            if (GLOBAL.Husband is not null || WantsToPart || Partner is not { IsPromised: true } man) return null;

            int? lastYes = s_promises.Max(step => DayOf(man, step));
            return lastYes is { } day ? Date.Now.GetDayOfStory() - day : 0; // she is just saying it
        }
    }

    /// <summary>On such an evening she has no heart for another man.</summary>
    public static bool HasPartedToday => Relations.Bachelors.Any(static man => DaysSinceParting(man) == 0);

    /// <summary>Whom she has parted from, the last one if there are several.</summary>
    public static BachelorRelation? LeftLast =>
        Relations.Bachelors.Where(static man => man.IsRejected).MinBy(static man => DaysSinceParting(man) ?? int.MaxValue);

    /// <summary>He comes to see her before she marries somebody else, and she has yet to hear him.</summary>
    public static BachelorRelation? Asking => Relations.Bachelors.FirstOrDefault(static man => man.IsAsking);

    private static Fact Together => Find("Pacar");
    private static Fact WishToPart => Find("Minta Putus");

    /// <summary>Whom she has not chosen, when she had to. He brings the rice to her wedding.</summary>
    private static Fact OtherOne => Find("Yang Lain");

    private static RelationSystem Relations => SystemLocator.RelationSystem;
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    /// <summary>He waits for her to hear him, has told her in vain, or she has left him: he would not write to her for a coffee.</summary>
    public static bool IsSilent(NPCData person) => person is BachelorData data && Relations.Find(data) is var man && man != Partner
        && (man.IsAsking || (man.HasWritten && DaysEngaged is not null) || DaysSinceHurt(man) < DaysOfSilence);

    /// <summary>
    /// It is a scene of love, with whomever, and she has parted from somebody today: it comes tomorrow at the earliest. Or it is with the
    /// man from whom she wants to part: first they talk about what she has said.
    /// </summary>
    public static bool PutsOff(CutsceneGraph scene) =>
        GLOBAL.BachelorEventBinding.KindOf(scene) is not (null or BachelorEvent.FirstMeet or BachelorEvent.BigBreak)
        && (HasPartedToday || (WantsToPart && Partner is { } man && GLOBAL.BachelorEventBinding.IsWith(man.Data, scene)));

    /// <summary>She parts from him. A week later she may be sorry.</summary>
    public static void Part(BachelorRelation man)
    {
        Forget(man);
        Relations.RejectBachelor(man.Actor);
        UpdateStage();
    }

    /// <summary>She has thought better of it: whom she has turned down may hope again, and asks her tomorrow.</summary>
    public static void Reopen(BachelorRelation man)
    {
        Relations.ReviveBachelor(man.Actor);
        if (GLOBAL.BachelorEventBinding.Get(man.Data, BachelorEvent.Jadian) is not { } question) return;

        Scenes.Postpone(question, days: 1);
        Scenes.RegisterToPlay(question); // he has told her the hour, also if he has become a little less fond of her meanwhile
    }

    /// <summary>She takes the one who has asked to see her once more, and has to leave the one whom she is with.</summary>
    public static void Choose(BachelorRelation rival)
    {
        BachelorRelation? left = Partner;
        (Together.Encounter, WishToPart.Encounter) = (rival.Data.id, 0);
        if (left is not null) Leave(left, rival, Date.Now);
        Relations.ReviveBachelor(rival.Actor);
        PlanWedding(rival, left);
    }

    /// <summary>She stays with the one whom she is with, whatever she has said before.</summary>
    public static void Refuse(BachelorRelation rival)
    {
        rival.Rival = null; // if she had decided for him once, this is over
        WishToPart.Encounter = 0;
        if (Partner is { } man) PlanWedding(man, rival);
    }

    /// <summary>They save up for it.</summary>
    /// <param name="man">The groom.</param>
    /// <param name="other">Who has hoped for her, too, and told her so.</param>
    internal static void PlanWedding(BachelorRelation man, BachelorRelation? other)
    {
        OtherOne.Encounter = other?.Data.id ?? 0;
        (other is null ? man.Timeline.weddingQuest : man.Timeline.weddingAfterLastTry).Start();
    }

    /// <summary>Her board speaks of an engagement or of a wedding only as long as there is somebody for it.</summary>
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
            if (stage.type != next) asked.CallOff();
            else if (!SystemLocator.QuestSystem.IsActiveOrDone(stage)) stage.Start();
        }
    }

    /// <summary>He is out of her life. What she has said about him no longer counts.</summary>
    internal static void Forget(BachelorRelation man)
    {
        if (Partner == man) Together.Encounter = WishToPart.Encounter = 0;
        if (OtherOne.Encounter == man.Data.id) OtherOne.Encounter = 0;
    }

    /// <summary>
    /// Older games did not write down whom she had left at a last try, and whom she had chosen there: neither of them could ever
    /// marry her, once she had changed her mind.
    /// </summary>
    internal static void FinishLastTries()
    {
        foreach (BachelorRelation left in Relations.Bachelors)
        {
            if (OtherOne.Encounter != left.Data.id || left is not { IsRejected: false, Rival: { } chosen }) continue;

            if (DayOf(chosen, BachelorEvent.LasTry) is { } day) Leave(left, chosen, Date.FromDayOfStory(day));
        }
        if (Partner is { } man) Relations.ReviveBachelor(man.Actor);
    }

    /// <summary>It is a parting like any other: a week later she may be sorry.</summary>
    private static void Leave(BachelorRelation left, BachelorRelation chosen, Date day)
    {
        (chosen.Rival, left.Rival) = (left, null);
        Relations.RejectBachelor(left.Actor);
        if (GLOBAL.BachelorEventBinding.Get(left.Data, BachelorEvent.BigBreak) is { } parting) Scenes.SetComplete(parting, day);
    }

    /// <summary>The wedding hurts whoever has hoped until then.</summary>
    private static int? DaysSinceHurt(BachelorRelation man) => Date.Now.GetDayOfStory() - new[]
    {
        DayOf(man, BachelorEvent.BigBreak),
        DayOf(man, BachelorEvent.LasTry),
        man.HasDoLastTry && GLOBAL.Husband is { } husband ? DayOf(Relations.Find(husband), BachelorEvent.Wedding) : null,
    }.Max();

    private static int? DaysSinceParting(BachelorRelation man) => Date.Now.GetDayOfStory() - DayOf(man, BachelorEvent.BigBreak);

    private static int? DayOf(BachelorRelation man, BachelorEvent step) =>
        GLOBAL.BachelorEventBinding.Get(man.Data, step) is { } scene ? Scenes.DateCompleted(scene)?.GetDayOfStory() : null;

    private static Fact Find(string name) =>
        GLOBAL.AppBlackboard[name] ?? throw new InvalidOperationException($"Romances need the fact \"{name}\".");
}
