using System.Text.Json;
using actor;
using chat;
using core;
using dialog;
using relation;
using time;
using tovarine.util;

namespace quest;

/// <summary>
/// A running date. Decides when the bachelor expects the player character, and what follows if she doesn't come. The
/// <see cref="quest.Rendezvous"/> makes him wait there.
/// </summary>
public sealed class AppointmentQuestInstance(AppointmentQuest quest) : PhoneQuestInstance(quest)
{
    // Distance at which the player sees the bachelor, in world units.
    private const float SightDistance = 13;

    // Whether the bachelor will complain, at the next talk, that the player character didn't come. Null until the first Sunday on
    // which she is expected; false once he has said it.
    private bool? _willComplain;

    // Whether the player has cancelled for this Sunday.
    private bool _isExcused;

    // Whether the player had accepted the date at a time when the bachelor was waiting today.
    private bool _wasExpected;

    /// <summary>Whether dates take place now: on Sundays from 6 in the morning, but not after a break-up on the same day.</summary>
    public static bool IsToday => IsSunday && !Romance.HasBrokenUpToday;

    /// <summary>
    /// Whether the direction guide may lead to the date today. The bachelor also waits if the player has cancelled or is with
    /// another man.
    /// </summary>
    public bool CanGuideToday => IsToday && IsDatePossible && !_isExcused;

    /// <summary>Whether the player has agreed to come this Sunday.</summary>
    public bool IsAgreed => IsDatePossible && !_isExcused && !IsOfferOpen;

    protected override bool IsAvailableNow => CanGuideToday && quest.dayTime.IsDayTimeInMask() && quest.scene.IsOpenNow;

    /// <summary>Whether it is Sunday and at least 6 in the morning: nothing begins at midnight.</summary>
    private static bool IsSunday => Date.Now.GetWeekday() == Weekday.Sun && Time.Now.IsAtOrAfter(Time._6AM);

    /// <summary>Whether the date is still possible: the player has no other partner, and isn't breaking up with this man.</summary>
    private bool IsDatePossible =>
        !Romance.IsDelayed(quest.cutsceneToPlay) && (Romance.Partner is not { } partner || partner.Actor == Holder);

    private Rendezvous Rendezvous => field ??= new Rendezvous(quest, Holder);

    /// <summary>
    /// Also looks for the bachelor at once, since the player character may be at the meeting place when the game is loaded.
    /// </summary>
    public override void Resume()
    {
        base.Resume();
        Rendezvous.UpdateBachelor();
    }

    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        _willComplain = saved?.Read<bool?>("hasToTell", null);
        _isExcused = saved?.Read("isExcused", false) == true;
    }

    public override string Serialize() => JsonSerializer.Serialize(new SerializeData(_willComplain, _isExcused));

    /// <inheritdoc cref="AppointmentQuest.Excuse"/>
    internal void Excuse() => _isExcused = true;

    /// <summary>Completes the quest, so that the bachelor doesn't ask for this date again.</summary>
    protected override void OnDeclined() => Quests.Complete(this);

    protected override void StartTracking()
    {
        SetUp(Rendezvous.Begin, EndRendezvous);
        SetUp(() => GameEvents.DayStarted += OnDayStarted, () => GameEvents.DayStarted -= OnDayStarted);
        SetUp(() => GameEvents.TimeChanged += UpdateWasExpected, () => GameEvents.TimeChanged -= UpdateWasExpected);
        ActorSystem actorSystem = SystemLocator.ActorSystem;
        SetUp(() => actorSystem.TalkFinished += OnTalkFinished, () => actorSystem.TalkFinished -= OnTalkFinished);
        ScheduleGuide();
    }

    /// <summary>Leads only until the bachelor is in sight: the square is wider than the screen.</summary>
    protected override Loan<DirectionGuideInstance> CreateGuide() =>
        DirectionGuidePool.Set(quest.scene, quest.Spot?.Foot, releaseOnArrival: true, SightDistance);

    private void UpdateWasExpected() => _wasExpected |= IsAvailableNow && !IsOfferOpen;

    private void OnDayStarted()
    {
        CancelChat(ChatReason.LastDay);
        if (Date.Yesterday.GetWeekday() == Weekday.Sun)
        {
            if (_wasExpected && IsAgreed) _willComplain ??= true; // accepted on the day itself
            _isExcused = _wasExpected = false;
        }
        if (_willComplain is null && CanGuideToday && !IsOfferOpen)
        {
            _willComplain = true;
            SendChat(ChatReason.LastDay);
        }
    }

    /// <summary>Lets the bachelor complain once about a missed date.</summary>
    private void OnTalkFinished(IActor villager)
    {
        if (villager != Holder || _willComplain != true || IsSunday) return;

        _willComplain = false;
        if (IsDatePossible) Say(DialogMark.QUEST_FAIL);
    }

    private void EndRendezvous()
    {
        Rendezvous.End();
        CancelChat(ChatReason.LastDay);
    }

    /// <summary>Saved state. The member names are part of the save format.</summary>
    /// <param name="hasToTell">See <see cref="_willComplain"/>.</param>
    /// <param name="isExcused">See <see cref="_isExcused"/>.</param>
    private sealed record SerializeData(bool? hasToTell, bool isExcused);
}
