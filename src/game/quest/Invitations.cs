using chat;
using core;
using cutscene;
using relation;
using rules;
using time;

namespace quest;

/// <summary>
/// Has villagers tell the player about cutscenes that are ready to play somewhere, one at a time and at least two hours apart.
/// </summary>
internal sealed class Invitations(QuestSystem quests)
{
    private const int HoursBetween = 2;

    private readonly Dictionary<Invitation, int> _waiting = [];
    private IReadOnlyList<Invitation> _all = [];
    private int _nextHour;

    // Invitations to cutscenes whose place the player character has already reached, but whose time hasn't come.
    private Invitation[] _early = [];

    private static int Day => Date.Now.GetDayOfStory();

    // Hours since the first day of the game.
    private static int Hour => Day * 24 + GLOBAL.CurrentTime.hour;

    /// <summary>Invitations whose cutscene is ready to play, each with the day since which it has been waiting.</summary>
    public IReadOnlyDictionary<Invitation, int> Waiting => _waiting;

    public void Initialize(IEnumerable<QuestData> all) => _all = [.. all.OfType<Invitation>()];

    public void Begin()
    {
        GameEvents.TimeChanged += Check;
        GameEvents.SceneChanged += FindEarly; // arrived just before its time
    }

    public void Clear()
    {
        GameEvents.TimeChanged -= Check;
        GameEvents.SceneChanged -= FindEarly;
        _waiting.Clear();
        (_nextHour, _early) = (0, []);
    }

    /// <summary>Restores an invitation from a saved game.</summary>
    public void Restore(Invitation invitation, int day) => _waiting[invitation] = day;

    private void Check()
    {
        if (GLOBAL.App.IsInFlow || !SystemLocator.CutsceneSystem.IsStoryEnabled) return;

        foreach (Invitation invitation in _all)
        {
            if (SystemLocator.CutsceneSystem.IsWaiting(invitation.scene)) _waiting.TryAdd(invitation, Day);
            else if (!IsPutOff(invitation) && _waiting.Remove(invitation)) Withdraw(invitation);
        }
        if (_early.Any(static invitation => invitation.scene.CanPlay)) SystemLocator.CutsceneSystem.PlayNext();
        FindEarly();
        if (Hour < _nextHour || _all.FirstOrDefault(IsDue) is not { } next) return;

        _nextHour = Hour + HoursBetween;
        next.Start();
    }

    private void FindEarly() =>
        _early = [.. _waiting.Keys.Where(static invitation => invitation.scene is { IsHere: true, CanPlay: false })];

    /// <summary>
    /// Whether the cutscene is only put off until tomorrow, because of a break-up today. Its invitation stays, or it would be
    /// sent twice.
    /// </summary>
    private static bool IsPutOff(Invitation invitation) =>
        Romance.HasPartedToday && SystemLocator.CutsceneSystem.IsRegistered(invitation.scene);

    private bool IsDue(Invitation invitation)
    {
        if (!_waiting.TryGetValue(invitation, out int since) || Romance.PutsOff(invitation.scene) || quests.IsActiveOrDone(invitation))
        {
            return false;
        }
        int first = since + DaysBeforeSending(invitation);
        return Day >= first && Array.TrueForAll(invitation.when, rule => rule.Evaluate() || (Day > first && IsOnlyHourWrong(rule)));
    }

    /// <summary>
    /// Days before the invitation is sent, in which the player may find the cutscene without it. None for a postponed cutscene:
    /// the villager has named its day, and the invitation is a reminder.
    /// </summary>
    private static int DaysBeforeSending(Invitation invitation) =>
        SystemLocator.CutsceneSystem.IsPostponed(invitation.scene) ? 0 : invitation.days;

    /// <summary>
    /// Whether only the hour of this rule is wrong. From the second day on that is ignored, for players whose character sleeps
    /// whenever the villager has time.
    /// </summary>
    private static bool IsOnlyHourWrong(Rule rule) => rule is MinMaxTimeRule { IsItsDay: true } && Time.Now.IsAtOrAfter(Time._6AM);

    /// <summary>Ends an invitation whose cutscene has played or can't play any more.</summary>
    private void Withdraw(Invitation invitation)
    {
        foreach (IQuestInstance one in quests.ActiveQuests.Where(one => one.Data == invitation).ToArray()) quests.Fail(one);
        SystemLocator.ChatSystem.Cancel(invitation, "start"); // the chat would come too late
    }
}
