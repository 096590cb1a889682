using System.Text.Json;
using actor;
using core;
using dialog;
using relation;
using time;
using tovarine.util;

namespace quest;

/// <summary>
/// He has asked her out for a Sunday. Here stands when he expects her, and what follows if she stays away; how he waits for her, in
/// <see cref="quest.Rendezvous"/>.
/// </summary>
public sealed class AppointmentQuestInstance(AppointmentQuest quest) : AskedByPhone(quest)
{
    private const string LastDay = "last day";
    private const float SightDistance = 13;

    // He has waited for her in vain, and has yet to tell her so. Once is enough, however many Sundays it will be: false from then on.
    private bool? _hasToTell;

    // She has told him that she cannot come on this one.
    private bool _isExcused;

    // She had said yes while he could still wait for her on this one.
    private bool _isDue;

    /// <summary>Only then he waits for her.</summary>
    public static bool IsToday => IsSunday && !Romance.HasPartedToday;

    /// <summary>To another man than her own she finds the way, and if she has changed her mind.</summary>
    public bool LeadsToday => IsToday && IsExpected && !_isExcused;

    /// <summary>She has said that she comes this Sunday.</summary>
    public bool IsAgreed => IsExpected && !_isExcused && !IsAsking;

    protected override bool IsAwaited => LeadsToday && quest.dayTime.IsDayTimeInMask() && quest.scene.IsOpenNow;

    /// <summary>It begins when she gets up: nobody waits for her in the middle of the night.</summary>
    private static bool IsSunday => Date.Now.GetWeekday() == Weekday.Sun && Time.Now.IsAtOrAfter(Time._6AM);

    /// <summary>She is with nobody else, and has not turned away from him.</summary>
    private bool IsExpected => !Romance.PutsOff(quest.cutsceneToPlay) && (Romance.Partner is not { } man || man.Actor == Holder);

    private Rendezvous Rendezvous => field ??= new Rendezvous(quest, Holder);

    /// <summary>When a game is loaded she may stand before him already.</summary>
    public override void GoOn()
    {
        base.GoOn();
        Rendezvous.Look();
    }

    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        _hasToTell = saved?.Read<bool?>("hasToTell", null);
        _isExcused = saved?.Read("isExcused", false) == true;
    }

    public override string Serialize() => JsonSerializer.Serialize(new SerializeData(_hasToTell, _isExcused));

    /// <inheritdoc cref="AppointmentQuest.Excuse"/>
    internal void Excuse() => _isExcused = true;

    /// <summary>She cannot: he will not ask for this again.</summary>
    protected override void Refuse() => Quests.Complete(this);

    protected override void Follow()
    {
        SetUp(Rendezvous.Begin, StopWaiting);
        SetUp(() => GameEvents.DayStarted += OnDayStarted, () => GameEvents.DayStarted -= OnDayStarted);
        SetUp(() => GameEvents.TimeChanged += LookAtHour, () => GameEvents.TimeChanged -= LookAtHour);
        ActorSystem people = SystemLocator.ActorSystem;
        SetUp(() => people.TalkFinished += OnTalkFinished, () => people.TalkFinished -= OnTalkFinished);
        LeadAtItsHour();
    }

    /// <summary>Up to where she sees him: the square is wider than her screen.</summary>
    protected override Loan<DirectionGuideInstance> Lead() =>
        DirectionGuidePool.Set(quest.scene, quest.Spot?.Foot, releaseOnArrival: true, SightDistance);

    private void LookAtHour() => _isDue |= IsAwaited && !IsAsking;

    private void OnDayStarted()
    {
        Withdraw(LastDay);
        if (Date.Yesterday.GetWeekday() == Weekday.Sun)
        {
            if (_isDue && IsAgreed) _hasToTell ??= true; // she had said yes on the day itself
            _isExcused = _isDue = false;
        }
        if (_hasToTell is null && LeadsToday && !IsAsking)
        {
            _hasToTell = true;
            Write(LastDay);
        }
    }

    /// <summary>She has not come, and hears of it once.</summary>
    private void OnTalkFinished(IActor villager)
    {
        if (villager != Holder || _hasToTell != true || IsSunday) return;

        _hasToTell = false;
        if (IsExpected) Say(DialogMark.QUEST_FAIL);
    }

    private void StopWaiting()
    {
        Rendezvous.End();
        Withdraw(LastDay);
    }

    private sealed record SerializeData(bool? hasToTell, bool isExcused);
}
