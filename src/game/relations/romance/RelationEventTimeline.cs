using actor;
using core;
using cutscene;
using economy;
using localization;
using quest;

namespace relation;

/// <summary>
/// How it goes on between her and a man whom she can marry, from the first hello to the wedding. Each morning it takes at most
/// one step. What a step can be stands in <see cref="TimelineEvent"/>; how far they are, each step knows by itself, so nothing
/// of it has to be saved.
/// </summary>
public sealed class RelationEventTimeline
{
    /// <summary>His.</summary>
    public required string name { get; init; }

    /// <summary>The last step is always the <see cref="LasTry"/>: behind it lies only the wedding.</summary>
    public required IReadOnlyList<Entry> entries { get; init; } = [];

    /// <summary>He asks to see her once more, when she is about to marry somebody else.</summary>
    public required AppointmentQuest lastTryQuest { get; init; }

    /// <summary>The wedding, if nobody else has hoped for her.</summary>
    public required ScriptedQuest weddingQuest { get; init; }

    /// <summary>The same if somebody had: he brings the rice.</summary>
    public required ScriptedQuest weddingAfterLastTry { get; init; }

    /// <summary>What Dinda reports when nothing but the wedding lies ahead.</summary>
    public required Wording weddingHint { get; init; }

    internal IReadOnlyList<ScriptedQuest> Weddings => [weddingQuest, weddingAfterLastTry];

    /// <summary>They save up for it, or wait for its Sunday.</summary>
    internal bool HasWeddingAhead => Weddings.Any(static wedding => HasDate(wedding) || IsSavedFor(wedding));

    /// <summary>It has its Sunday, or soon will: three quarters of the coins are there.</summary>
    internal bool IsWeddingNear => Weddings.Any(static wedding => HasDate(wedding)
        || (IsSavedFor(wedding) && SystemLocator.EconomySystem.GetCurrency(Currency.Money) >= wedding.moneyNeed * 3 / 4));

    /// <summary>What authors must mend, or their romance stands still one day.</summary>
    internal static IEnumerable<(string Field, string Fault)> FaultsOf(RelationEventTimeline timeline)
    {
        IReadOnlyList<Entry> steps = timeline.entries;
        for (int i = 1; i < steps.Count; i++)
        {
            if (steps[i].point < steps[i - 1].point) yield return ($"entries.{i}.point", "must not be less than the one above it");
        }
        if (steps is not [.., { data: LasTry }]) yield return (nameof(entries), "must end with \"last try\", which leads to the wedding");
        foreach (QuestData quest in steps.Select(static step => step.data).OfType<RegisterQuest>().Select(static step => step.quest))
        {
            if (!quest.isUnique) yield return (nameof(entries), $"cannot wait for {quest}: only what is asked once is ever done");
        }
    }

    /// <summary>Takes the next step, if he is fond enough of her and the one before is over.</summary>
    public void Update(BachelorRelation man)
    {
        GameLog.Log($"Update timeline relation {man.Actor.Name}");
        if (NextStep(man) is not { } next) return;

        bool isFondEnough = next.point <= man.Level.totalExp || man.HasLastTryInvoke; // she has decided, and asks for no more
        if (!CanHappen(next.data, man)) next.data.CallOff();
        else if (isFondEnough && !next.data.IsStarted(man)) next.data.Execute(man);
    }

    /// <summary>What Dinda reports about him, or nothing.</summary>
    /// <param name="man">He.</param>
    /// <param name="tips">It helps to be good at what she is asked in this scene.</param>
    public string GetStatus(BachelorRelation man, out CutsceneGraph? tips)
    {
        Entry? next = man.IsRejected ? null : NextStep(man);
        tips = next?.data is LasTry ? lastTryQuest.cutsceneToPlay : next?.data.Scene;
        if (man.IsRejected || GLOBAL.Husband == man.Actor.Data) return "";
        if (HasWeddingAhead) return weddingHint;
        if (next is not null && IsHeldBack(next.data, man)) return RelationTexts.HasSomebody;
        if (next?.data is not LasTry || man.Rival is { IsAsking: true }) return next?.hint ?? "";

        if (man.IsOnlyChoice) return weddingHint;
        return man.IsFondest ? next.hint : RelationTexts.SeldomSeen;
    }

    /// <summary>What they had planned comes to nothing. If he may hope again one day, it begins anew.</summary>
    /// <returns>Whether she knew of a plan.</returns>
    internal bool CallOff(BachelorRelation man)
    {
        bool wasPlanned = HasWeddingAhead | new RegisterQuest(lastTryQuest).CallOff();
        foreach (Entry step in entries.Where(step => !CanHappen(step.data, man))) wasPlanned |= step.data.CallOff();
        if (GLOBAL.Husband == man.Actor.Data) return wasPlanned;

        foreach (ScriptedQuest wedding in Weddings)
        {
            SystemLocator.QuestSystem.ResetQuest(wedding);
            if (wedding.cutscene == GLOBAL.WeddingCutscene) GLOBAL.WeddingCutscene = null;
        }
        return wasPlanned;
    }

    private static bool HasDate(ScriptedQuest wedding) => wedding.cutscene == GLOBAL.WeddingCutscene;
    private static bool IsSavedFor(ScriptedQuest wedding) => SystemLocator.QuestSystem.ActiveQuests.Any(quest => quest.Data == wedding);

    /// <summary>Whom she has chosen at his last try need not go all the way.</summary>
    private Entry? NextStep(BachelorRelation man) =>
        entries.FirstOrDefault(step => !step.data.IsCompleted(man) && (step.data is LasTry || !man.HasLastTryInvoke));

    /// <summary>Whom she has turned down she still gets to know, and so she does with everybody when she has said yes to one.</summary>
    private static bool CanHappen(TimelineEvent step, BachelorRelation man)
    {
        if (SystemLocator.ActorSystem.IsBanned(man.Actor)) return false;
        if (!man.IsRejected && (Romance.Partner is not { IsPromised: true } groom || groom == man)) return true;

        BachelorEventBinding events = GLOBAL.BachelorEventBinding;
        return step is RegisterCutscene { cutscene: var scene }
            && (scene == events.Get(man.Data, BachelorEvent.FirstMeet) || scene == events.Get(man.Data, BachelorEvent.Hangout1));
    }

    /// <summary>It does not come as long as she is with somebody else.</summary>
    private static bool IsHeldBack(TimelineEvent step, BachelorRelation man) => Romance.Partner is { } other && other != man
        && (!CanHappen(step, man) || step is RegisterCutscene { cutscene.IsDue: false });

    /// <summary>A step on their way.</summary>
    public sealed record Entry
    {
        /// <summary>How fond he must be of her.</summary>
        public required int point { get; init; }
        public required TimelineEvent data { get; init; }

        /// <summary>What Dinda reports as long as it is the next one.</summary>
        public required Wording hint { get; init; }
    }
}
