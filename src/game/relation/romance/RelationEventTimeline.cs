using actor;
using core;
using cutscene;
using economy;
using localization;
using quest;

namespace relation;

/// <summary>
/// The steps of the romance with one bachelor, from the first meeting to the wedding. Each morning, the next step starts if its
/// conditions are met. Nothing is saved here: each <see cref="TimelineEvent"/> derives its state from cutscenes and quests.
/// </summary>
public sealed class RelationEventTimeline
{
    /// <summary>The bachelor's name.</summary>
    public required string name { get; init; }

    /// <summary>The steps in their order. The last one is always <see cref="LasTry"/>, which leads to the wedding.</summary>
    public required IReadOnlyList<Entry> entries { get; init; } = [];

    /// <summary>The last try of this bachelor: the meeting that he asks for when the player is about to marry another man.</summary>
    public required AppointmentQuest lastTryQuest { get; init; }

    /// <summary>Wedding quest if no last try has taken place.</summary>
    public required ScriptedQuest weddingQuest { get; init; }

    /// <summary>Wedding quest after a last try. The man who wasn't chosen there attends the wedding.</summary>
    public required ScriptedQuest weddingAfterLastTry { get; init; }

    /// <summary>Status hint when only the wedding is left.</summary>
    public required BilingualText weddingHint { get; init; }

    internal IReadOnlyList<ScriptedQuest> Weddings => [weddingQuest, weddingAfterLastTry];

    /// <summary>Whether the wedding has a date, or the player is saving up for it.</summary>
    internal bool IsWeddingPlanned => Weddings.Any(static wedding => HasDate(wedding) || IsSavedFor(wedding));

    /// <summary>Whether the wedding has a date, or three quarters of its coins are saved.</summary>
    internal bool IsWeddingNear => Weddings.Any(static wedding => HasDate(wedding)
        || (IsSavedFor(wedding) && SystemLocator.EconomySystem.GetCurrency(Currency.Money) >= wedding.moneyNeed * 3 / 4));

    /// <summary>Validates a timeline when content is loaded. These faults would block the romance.</summary>
    internal static IEnumerable<(string Field, string Fault)> Validate(RelationEventTimeline timeline)
    {
        IReadOnlyList<Entry> steps = timeline.entries;
        for (int i = 1; i < steps.Count; i++)
        {
            if (steps[i].point < steps[i - 1].point) yield return ($"entries.{i}.point", "must not be less than the one above it");
        }
        if (steps is not [.., { data: LasTry }]) yield return (nameof(entries), "must end with \"last try\", which leads to the wedding");
        foreach (QuestData quest in steps.Select(static step => step.data).OfType<RegisterQuest>().Select(static step => step.quest))
        {
            if (!quest.isUnique) yield return (nameof(entries), $"cannot wait for {quest}: only unique quests are remembered as completed");
        }
    }

    /// <summary>Starts the next step if the bachelor has enough points for it, and cancels it if it is no longer possible.</summary>
    public void Update(BachelorRelation bachelor)
    {
        GameLog.Log($"Update timeline relation {bachelor.Actor.Name}");
        if (FindNextStep(bachelor) is not { } next) return;

        // Once the player has to choose between two men, or has chosen, points no longer matter.
        bool hasEnoughPoints = next.point <= bachelor.Level.totalExp || bachelor.Rival is not null;
        if (!IsPossible(next.data, bachelor)) next.data.Cancel();
        else if (hasEnoughPoints && !next.data.IsStarted(bachelor)) next.data.Execute(bachelor);
    }

    /// <summary>
    /// The bachelor's status hint on the phone, or an empty text. The phone shows it with the stats that
    /// <paramref name="nextCutscene"/> requires. The cutscene is null if there is no next step, or none with a cutscene.
    /// </summary>
    public string GetStatus(BachelorRelation bachelor, out CutsceneGraph? nextCutscene)
    {
        Entry? next = bachelor.IsRejected ? null : FindNextStep(bachelor);
        nextCutscene = next?.data is LasTry ? lastTryQuest.cutsceneToPlay : next?.data.Cutscene;
        if (bachelor.IsRejected || GLOBAL.Husband == bachelor.Actor.Data) return "";
        if (IsWeddingPlanned) return weddingHint;
        if (next is not null && IsBlockedByPartner(next.data, bachelor)) return RelationTexts.PlayerHasPartner;
        if (next?.data is not LasTry || bachelor.IsRivalWaiting) return next?.hint ?? "";
        if (bachelor.Rival is not null) return weddingHint; // the player has chosen this man
        if (!bachelor.HasMostPoints) return RelationTexts.RivalHasMorePoints;

        return bachelor.FindRival() is null ? weddingHint : next.hint;
    }

    /// <summary>
    /// Cancels the bachelor's last try, all steps that are no longer possible, and the wedding unless it has taken place. They can
    /// start again if the romance goes on later.
    /// </summary>
    /// <returns>Whether the player knew of a plan.</returns>
    internal bool CancelEvents(BachelorRelation bachelor)
    {
        bool hadPlans = IsWeddingPlanned;
        hadPlans |= SystemLocator.QuestSystem.ResetIfOpen(lastTryQuest);
        foreach (Entry step in entries.Where(step => !IsPossible(step.data, bachelor))) hadPlans |= step.data.Cancel();
        if (GLOBAL.Husband == bachelor.Actor.Data) return hadPlans;

        foreach (ScriptedQuest wedding in Weddings)
        {
            SystemLocator.QuestSystem.ResetQuest(wedding);
            if (wedding.cutscene == GLOBAL.WeddingCutscene) GLOBAL.WeddingCutscene = null;
        }
        return hadPlans;
    }

    private static bool HasDate(ScriptedQuest wedding) => wedding.cutscene == GLOBAL.WeddingCutscene;
    private static bool IsSavedFor(ScriptedQuest wedding) => SystemLocator.QuestSystem.ActiveQuests.Any(quest => quest.Data == wedding);

    /// <summary>
    /// The first step that isn't completed, or null. For a man with a rival only the last step is left: if he was chosen at a last
    /// try, he skips the steps before it.
    /// </summary>
    private Entry? FindNextStep(BachelorRelation bachelor) =>
        entries.FirstOrDefault(step => !step.data.IsCompleted(bachelor) && (step.data is LasTry || bachelor.Rival is null));

    /// <summary>
    /// Whether a step is possible. With a rejected bachelor, or while the player is engaged to another man, only the first two
    /// meetings are; with a man who has left the village, none.
    /// </summary>
    private static bool IsPossible(TimelineEvent step, BachelorRelation bachelor)
    {
        if (SystemLocator.ActorSystem.IsBanned(bachelor.Actor)) return false;
        if (!bachelor.IsRejected && (Romance.Partner is not { IsEngaged: true } groom || groom == bachelor)) return true;

        BachelorEventBinding events = GLOBAL.BachelorEventBinding;
        return step is RegisterCutscene { cutscene: var cutscene }
            && (cutscene == events.Get(bachelor.Data, BachelorEvent.FirstMeet)
                || cutscene == events.Get(bachelor.Data, BachelorEvent.Hangout1));
    }

    /// <summary>Whether a step is held back because the player is with another man.</summary>
    private static bool IsBlockedByPartner(TimelineEvent step, BachelorRelation bachelor) =>
        Romance.Partner is { } other && other != bachelor
        && (!IsPossible(step, bachelor) || step is RegisterCutscene { cutscene.IsDue: false });

    /// <summary>A step of the romance.</summary>
    public sealed record Entry
    {
        /// <summary>Points that the bachelor must have for the player.</summary>
        public required int point { get; init; }
        public required TimelineEvent data { get; init; }

        /// <summary>Status hint while this is the next step.</summary>
        public required BilingualText hint { get; init; }
    }
}
