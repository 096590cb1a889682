using core;
using cutscene;
using quest;
using rules;
using time;

namespace relation;

/// <summary>Something that happens between her and a man, as authors write it. A new kind is added to the table.</summary>
public abstract record TimelineEvent
{
    private static readonly Sentences<TimelineEvent> s_sentences = new("step of a romance",
        ("scene SCENE", static said => new RegisterCutscene(said.Get<CutsceneGraph>(0))),
        ("quest QUEST", static said => new RegisterQuest(said.Get<QuestData>(0))),
        ("until CONDITION", static said => new Feature(said.Get<Rule>(0))),
        ("last try", static _ => new LasTry()));

    /// <summary>The scene in which it happens, if there is one.</summary>
    public virtual CutsceneGraph? Scene => null;

    public static TimelineEvent Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    public abstract bool IsCompleted(BachelorRelation man);

    /// <summary>It is under way. Nothing has to be done for it but to wait.</summary>
    public abstract bool IsStarted(BachelorRelation man);

    public virtual void Execute(BachelorRelation man) { }

    /// <summary>It does not come after all. Answers whether she knew of it.</summary>
    public virtual bool CallOff() => false;
}

/// <summary>A scene comes as soon as she is where it plays.</summary>
public sealed record RegisterCutscene(CutsceneGraph cutscene) : TimelineEvent
{
    public override CutsceneGraph Scene => cutscene;

    public override bool IsCompleted(BachelorRelation man) => SystemLocator.CutsceneSystem.IsComplete(cutscene);
    public override bool IsStarted(BachelorRelation man) => SystemLocator.CutsceneSystem.IsRegistered(cutscene);
    public override void Execute(BachelorRelation man) => SystemLocator.CutsceneSystem.RegisterToPlay(cutscene);

    public override bool CallOff()
    {
        SystemLocator.CutsceneSystem.Withdraw(cutscene);
        return false;
    }
}

/// <summary>He asks her for something, mostly to come out with him.</summary>
public sealed record RegisterQuest(QuestData quest) : TimelineEvent
{
    public override CutsceneGraph? Scene => (quest as AppointmentQuest)?.cutsceneToPlay;

    /// <summary>She knows of it, and it has not happened yet.</summary>
    internal bool IsAhead => !Quests.IsCompleted(quest) && Quests.IsActiveOrDone(quest);

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public override bool IsCompleted(BachelorRelation man) => Quests.IsCompleted(quest);
    public override bool IsStarted(BachelorRelation man) => Quests.IsActiveOrDone(quest);
    public override void Execute(BachelorRelation man) => quest.Start();

    public override bool CallOff()
    {
        if (!IsAhead) return false;

        Quests.ResetQuest(quest);
        return true;
    }
}

/// <summary>They wait until this holds: until she has a house of her own, say.</summary>
public sealed record Feature(Rule featureValidation) : TimelineEvent
{
    public override bool IsCompleted(BachelorRelation man) => featureValidation.Evaluate();
    public override bool IsStarted(BachelorRelation man) => true;
}

/// <summary>
/// She is about to marry him. If another man is fond of her, too, he asks to see her once more, and she decides. Otherwise the
/// wedding is next.
/// </summary>
public sealed record LasTry : TimelineEvent
{
    // From her yes to her wedding, however rich she is: the village has to rehearse it.
    private const int DaysToRehearse = 5;

    /// <summary>As long as she is with somebody else, nothing more comes of it.</summary>
    public override bool IsCompleted(BachelorRelation man) => Romance.Partner is { } other && other != man;

    /// <summary>If the other man has left meanwhile, nobody waits for him.</summary>
    public override bool IsStarted(BachelorRelation man) =>
        man.Timeline.Weddings.Any(SystemLocator.QuestSystem.IsActiveOrDone) || man.Rival is { IsAsking: true } or { HasWrittenToday: true };

    public override void Execute(BachelorRelation man)
    {
        if (!man.HasLastTryInvoke)
        {
            if (!man.IsFondest) return; // she has yet to decide
            if (man.FindRival() is { } rival)
            {
                (man.Rival, rival.HasDoLastTry) = (rival, true);
                rival.Timeline.lastTryQuest.Start();
                return;
            }
        }
        if (Romance.DaysEngaged + DaysUntilSunday < DaysToRehearse) return; // from Sunday on they plan it for the next one

        GameLog.Log($"Tidak ada bachelor lagi yang memenuhi syarat last try. Langsung nikah dengan {man.Actor.Name}, quest dulu tapi");
        Romance.PlanWedding(man, man.Rival is { } other && (HasSpoken(other) || HasSpoken(man)) ? other : null);
    }

    // Before New Year it takes longer: the week begins anew with the year.
    private static int DaysUntilSunday => Enumerable.Range(1, 10)
        .First(static days => Date.FromDayOfStory(Date.Now.GetDayOfStory() + days).GetWeekday() == Weekday.Sun);

    private static bool HasSpoken(BachelorRelation man) => GLOBAL.BachelorEventBinding.HasHad(man.Data, BachelorEvent.LasTry);
}
