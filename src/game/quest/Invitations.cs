using chat;
using core;
using cutscene;
using relation;
using rules;
using time;

namespace quest;

/// <summary>
/// Sends each <see cref="Invitation"/> when its cutscene is ready to play, one at a time and at least two hours apart. Ends it when
/// the cutscene has played.
/// </summary>
internal sealed class Invitations(QuestSystem quests)
{
    private const int HoursBetween = 2;

    private readonly Dictionary<Invitation, int> _waitingSince = [];
    private IReadOnlyList<Invitation> _invitations = [];

    // HoursPlayed from which the next invitation can be sent.
    private int _nextSendHour;

    // Invitations to cutscenes whose place the player character has already reached, but whose time hasn't come.
    private Invitation[] _earlyArrivals = [];

    private static int Today => Date.Now.GetDayOfStory();

    // Hours on the game's calendar since its first day.
    private static int HoursPlayed => Today * 24 + GLOBAL.CurrentTime.hour;

    /// <summary>Invitations whose cutscene is ready to play, each with the day since which it has been waiting.</summary>
    public IReadOnlyDictionary<Invitation, int> WaitingSince => _waitingSince;

    public void Initialize(IEnumerable<QuestData> allQuests) => _invitations = [.. allQuests.OfType<Invitation>()];

    public void Begin()
    {
        GameEvents.TimeChanged += Update;
        GameEvents.SceneChanged += UpdateEarlyArrivals; // arrived just before its time
    }

    public void Clear()
    {
        GameEvents.TimeChanged -= Update;
        GameEvents.SceneChanged -= UpdateEarlyArrivals;
        _waitingSince.Clear();
        _nextSendHour = 0;
        _earlyArrivals = [];
    }

    /// <summary>Restores an invitation from a saved game.</summary>
    public void Restore(Invitation invitation, int day) => _waitingSince[invitation] = day;

    private void Update()
    {
        if (GLOBAL.App.IsInFlow || !SystemLocator.CutsceneSystem.IsStoryEnabled) return;

        foreach (Invitation invitation in _invitations)
        {
            if (SystemLocator.CutsceneSystem.IsWaiting(invitation.scene)) _waitingSince.TryAdd(invitation, Today);
            else if (!IsDelayedByBreakUp(invitation) && _waitingSince.Remove(invitation)) Withdraw(invitation);
        }
        if (_earlyArrivals.Any(static invitation => invitation.scene.CanPlay)) SystemLocator.CutsceneSystem.PlayNext();
        UpdateEarlyArrivals();
        if (HoursPlayed < _nextSendHour || _invitations.FirstOrDefault(IsDue) is not { } next) return;

        _nextSendHour = HoursPlayed + HoursBetween;
        next.Start();
    }

    private void UpdateEarlyArrivals() =>
        _earlyArrivals = [.. _waitingSince.Keys.Where(static invitation => invitation.scene is { IsAtPlace: true, CanPlay: false })];

    /// <summary>Whether a break-up today delays the cutscene until tomorrow. Its invitation stays, or it would be sent twice.</summary>
    private static bool IsDelayedByBreakUp(Invitation invitation) =>
        Romance.HasBrokenUpToday && SystemLocator.CutsceneSystem.IsRegistered(invitation.scene);

    private bool IsDue(Invitation invitation)
    {
        if (!_waitingSince.TryGetValue(invitation, out int waitingSince)) return false;
        if (Romance.IsDelayed(invitation.scene) || quests.IsActiveOrDone(invitation)) return false;

        int firstDay = waitingSince + DaysBeforeSending(invitation);
        bool ignoresHour = Today > firstDay;
        return Today >= firstDay && Array.TrueForAll(invitation.when, rule => rule.Evaluate() || (ignoresHour && IsOnlyHourWrong(rule)));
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
    private static bool IsOnlyHourWrong(Rule rule) => rule is MinMaxTimeRule { IncludesToday: true } && Time.Now.IsAtOrAfter(Time._6AM);

    /// <summary>Ends an invitation whose cutscene has played or can't play any more.</summary>
    private void Withdraw(Invitation invitation)
    {
        IQuestInstance[] instances = [.. quests.ActiveQuests.Where(instance => instance.Data == invitation)];
        foreach (IQuestInstance instance in instances) quests.Fail(instance);
        SystemLocator.ChatSystem.Cancel(invitation, ChatReason.Start);
    }
}
