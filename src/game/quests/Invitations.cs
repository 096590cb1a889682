using chat;
using core;
using cutscene;
using relation;
using rules;
using time;

namespace quest;

/// <summary>
/// Sees to it that somebody tells her where her story goes on, as long as a scene waits for her. One comes after the other:
/// whoever has heard three things at once remembers none.
/// </summary>
internal sealed class Invitations(QuestSystem quests)
{
    private const int HoursBetween = 2;

    private readonly Dictionary<Invitation, int> _waiting = [];
    private IReadOnlyList<Invitation> _all = [];
    private int _nextHour;

    // She is there already, and only their hour has yet to come.
    private Invitation[] _early = [];

    private static int Day => Date.Now.GetDayOfStory();

    // Counted from the first day of her story.
    private static int Hour => Day * 24 + GLOBAL.CurrentTime.hour;

    /// <summary>Since which day of her story each scene waits that somebody may tell her about.</summary>
    public IReadOnlyDictionary<Invitation, int> Waiting => _waiting;

    public void Initialize(IEnumerable<QuestData> all) => _all = [.. all.OfType<Invitation>()];

    public void Begin()
    {
        GameEvents.TimeChanged += Look;
        GameEvents.SceneChanged += LookWhatIsEarly; // she may have come in the last minute before its hour
    }

    public void Clear()
    {
        GameEvents.TimeChanged -= Look;
        GameEvents.SceneChanged -= LookWhatIsEarly;
        _waiting.Clear();
        (_nextHour, _early) = (0, []);
    }

    /// <summary>In a saved game it has waited since that day.</summary>
    public void Restore(Invitation invitation, int day) => _waiting[invitation] = day;

    private void Look()
    {
        if (GLOBAL.App.IsInFlow || !SystemLocator.CutsceneSystem.TellsStory) return;

        foreach (Invitation invitation in _all)
        {
            if (SystemLocator.CutsceneSystem.IsWaiting(invitation.scene)) _waiting.TryAdd(invitation, Day);
            else if (!ComesTomorrow(invitation) && _waiting.Remove(invitation)) Withdraw(invitation);
        }
        if (_early.Any(static invitation => invitation.scene.CanPlay)) SystemLocator.CutsceneSystem.PlayNext();
        LookWhatIsEarly();
        if (Hour < _nextHour || _all.FirstOrDefault(IsDue) is not { } next) return;

        _nextHour = Hour + HoursBetween;
        next.Start();
    }

    private void LookWhatIsEarly() =>
        _early = [.. _waiting.Keys.Where(static invitation => invitation.scene is { IsHere: true, CanPlay: false })];

    /// <summary>This evening she has no heart for it. That is no reason to tell her once more.</summary>
    private static bool ComesTomorrow(Invitation invitation) =>
        Romance.HasPartedToday && SystemLocator.CutsceneSystem.IsRegistered(invitation.scene);

    private bool IsDue(Invitation invitation)
    {
        if (!_waiting.TryGetValue(invitation, out int since) || Romance.PutsOff(invitation.scene) || quests.IsActiveOrDone(invitation))
        {
            return false;
        }
        int first = since + DaysAlone(invitation);
        return Day >= first && Array.TrueForAll(invitation.when, rule => rule.Evaluate() || (Day > first && IsOtherHour(rule)));
    }

    /// <summary>What he asks her once more she does not come upon: he has said when, and she may have forgotten it.</summary>
    private static int DaysAlone(Invitation invitation) =>
        SystemLocator.CutsceneSystem.IsPostponed(invitation.scene) ? 0 : invitation.days;

    /// <summary>She was in bed whenever he had time: now he tells her as soon as she is up.</summary>
    private static bool IsOtherHour(Rule rule) => rule is MinMaxTimeRule { IsItsDay: true } && Time.Now.IsAtOrAfter(Time._6AM);

    /// <summary>She has seen it, or it does not come any more.</summary>
    private void Withdraw(Invitation invitation)
    {
        foreach (IQuestInstance one in quests.ActiveQuests.Where(one => one.Data == invitation).ToArray()) quests.Fail(one);
        SystemLocator.ChatSystem.Withdraw(invitation, "start"); // nobody calls her to what she has seen
    }
}
