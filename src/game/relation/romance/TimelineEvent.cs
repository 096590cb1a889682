using core;
using cutscene;
using quest;
using rules;
using time;

namespace relation;

/// <summary>A step of a romance, as authors write it. To add a kind of step, add its sentence to the table.</summary>
public abstract record TimelineEvent
{
    private static readonly SentenceReader<TimelineEvent> s_sentences = new("step of a romance",
        ("scene SCENE", static args => new RegisterCutscene(args.Get<CutsceneGraph>(0))),
        ("quest QUEST", static args => new RegisterQuest(args.Get<QuestData>(0))),
        ("until CONDITION", static args => new Feature(args.Get<Rule>(0))),
        ("last try", static _ => new LasTry()));

    /// <summary>The cutscene in which the step takes place, or null.</summary>
    public virtual CutsceneGraph? Cutscene => null;

    public static TimelineEvent Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    public abstract bool IsCompleted(BachelorRelation bachelor);

    /// <summary>Whether the step has started, and only has to be waited for.</summary>
    public abstract bool IsStarted(BachelorRelation bachelor);

    public virtual void Execute(BachelorRelation bachelor) { }

    /// <summary>Cancels the step. True if the player knew of it.</summary>
    public virtual bool Cancel() => false;
}

/// <summary>Plays a cutscene as soon as the player character is in its place.</summary>
public sealed record RegisterCutscene(CutsceneGraph cutscene) : TimelineEvent
{
    public override CutsceneGraph Cutscene => cutscene;

    public override bool IsCompleted(BachelorRelation bachelor) => SystemLocator.CutsceneSystem.IsComplete(cutscene);
    public override bool IsStarted(BachelorRelation bachelor) => SystemLocator.CutsceneSystem.IsRegistered(cutscene);
    public override void Execute(BachelorRelation bachelor) => SystemLocator.CutsceneSystem.RegisterToPlay(cutscene);

    public override bool Cancel()
    {
        SystemLocator.CutsceneSystem.Unregister(cutscene);
        return false;
    }
}

/// <summary>Starts a quest, usually a date.</summary>
public sealed record RegisterQuest(QuestData quest) : TimelineEvent
{
    public override CutsceneGraph? Cutscene => (quest as AppointmentQuest)?.cutsceneToPlay;

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    public override bool IsCompleted(BachelorRelation bachelor) => Quests.IsCompleted(quest);
    public override bool IsStarted(BachelorRelation bachelor) => Quests.IsActiveOrDone(quest);
    public override void Execute(BachelorRelation bachelor) => quest.Start();
    public override bool Cancel() => Quests.ResetIfOpen(quest);
}

/// <summary>Waits for a condition, for example until the player owns a house.</summary>
public sealed record Feature(Rule featureValidation) : TimelineEvent
{
    public override bool IsCompleted(BachelorRelation bachelor) => featureValidation.Evaluate();
    public override bool IsStarted(BachelorRelation bachelor) => true;
}

/// <summary>
/// Last step before the wedding. If another man is fond of the player, he asks for a last try, at which the player chooses between
/// the two. Otherwise, or after that choice, the wedding is planned. <see cref="BachelorRelation"/> describes the whole course.
/// </summary>
public sealed record LasTry : TimelineEvent
{
    // Minimum from the engagement to the wedding, even if the player has enough coins: the village rehearses for it.
    private const int RehearsalDays = 5;

    /// <summary>
    /// True only while the player is with another man, so that nothing else happens with this one. The wedding itself doesn't
    /// complete the step.
    /// </summary>
    public override bool IsCompleted(BachelorRelation bachelor) => Romance.Partner is { } other && other != bachelor;

    /// <summary>
    /// Whether the wedding is planned, or has to wait for the rival: for his last try, or for the end of the day on which he gives it
    /// up.
    /// </summary>
    public override bool IsStarted(BachelorRelation bachelor) =>
        bachelor.Timeline.Weddings.Any(SystemLocator.QuestSystem.IsActiveOrDone)
        || bachelor.IsRivalWaiting
        || (bachelor.Rival is { HasGivenUp: true } && IsDayOfGivingUp);

    /// <summary>
    /// Lets a rival ask for his last try. If there is none, or the player has chosen already, plans the wedding. Does nothing while
    /// another man has more points or the engagement is too fresh; the next morning tries again.
    /// </summary>
    public override void Execute(BachelorRelation bachelor)
    {
        if (bachelor.Rival is null)
        {
            if (!bachelor.HasMostPoints) return; // another man has more points
            if (bachelor.FindRival() is { } rival)
            {
                bachelor.Rival = rival;
                rival.HasAskedForLastTry = true;
                rival.Timeline.lastTryQuest.Start();
                return;
            }
        }
        // Too soon for this Sunday. Tried again each morning; from Sunday on, the wedding can be on the next one.
        if (Romance.DaysEngaged + DaysUntilSunday < RehearsalDays) return;

        GameLog.Log($"No other bachelor can ask for a last try. Starting the wedding quest with {bachelor.Actor.Name}");
        bool hadLastTry = bachelor.Rival is { } other && (HadLastTry(other) || HadLastTry(bachelor));
        Romance.PlanWedding(bachelor, hadLastTry ? bachelor.Rival : null);
    }

    /// <summary>
    /// Whether rivals can give up today, since yesterday was a Sunday. If the rival gave up in an earlier week, planning the wedding
    /// still waits for the next morning.
    /// </summary>
    private static bool IsDayOfGivingUp => Date.Yesterday.GetWeekday() == Weekday.Sun;

    /// <summary>Days until the next Sunday: 7 on a Sunday.</summary>
    private static int DaysUntilSunday
    {
        get
        {
            int days = 1;
            while (Date.FromDayOfStory(Date.Now.GetDayOfStory() + days).GetWeekday() != Weekday.Sun) days++;
            return days;
        }
    }

    private static bool HadLastTry(BachelorRelation bachelor) =>
        GLOBAL.BachelorEventBinding.WasCompletedWith(bachelor.Data, BachelorEvent.LasTry);
}
