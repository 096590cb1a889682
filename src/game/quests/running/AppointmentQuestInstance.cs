using System.Text.Json;
using actor;
using core;
using cutscene;
using dialog;
using environment;
using relation;
using time;
using tovarine.util;

namespace quest;

/// <summary>He has asked her out. On Sundays he waits there; when she comes, they have their scene.</summary>
public sealed class AppointmentQuestInstance(AppointmentQuest quest) : AskedByPhone(quest)
{
    private const string LastDay = "last day";
    private const float SightDistance = 13;

    private WaitingVillager? _figure;
    private bool _hasCome;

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

    private bool IsPutOff => Romance.PutsOff(quest.cutsceneToPlay);

    /// <summary>She is with nobody else, and has not turned away from him.</summary>
    private bool IsExpected => !IsPutOff && (Romance.Partner is not { } man || man.Actor == Holder);

    /// <summary>He may have asked for two things at one place, but waits there only once.</summary>
    private bool IsNext => Quests.ActiveQuests.FirstOrDefault(IsHere) is not { } next || next == this;

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    /// <summary>When a game is loaded she may stand before him already.</summary>
    public override void GoOn()
    {
        base.GoOn();
        if (Quests.ActiveQuests.Contains(this)) OnSceneChanged();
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
        SetUp(() => GameEvents.SceneChanged += OnSceneChanged, () => GameEvents.SceneChanged -= OnSceneChanged);
        SetUp(() => GameEvents.DayStarted += OnDayStarted, () => GameEvents.DayStarted -= OnDayStarted);
        SetUp(() => GameEvents.TimeChanged += LookAtHour, () => GameEvents.TimeChanged -= LookAtHour);
        ActorSystem people = SystemLocator.ActorSystem;
        SetUp(() => people.TalkFinished += OnTalkFinished, () => people.TalkFinished -= OnTalkFinished);
        SetUp(() => Scenes.CutsceneStarted += OnCutsceneStarted, () => Scenes.CutsceneStarted -= OnCutsceneStarted);
        SetUp(() => Scenes.CutsceneEnded += OnSceneChanged, () => Scenes.CutsceneEnded -= OnSceneChanged);
        SetUp(HideFigure, StopWaiting);
        LeadAtItsHour();
    }

    /// <summary>Up to where she sees him: the square is wider than her screen.</summary>
    protected override Loan<DirectionGuideInstance> Lead() =>
        DirectionGuidePool.Set(quest.scene, quest.Spot?.Foot, releaseOnArrival: true, SightDistance);

    private bool IsHere(IQuestInstance other) =>
        other.Holder == Holder && other.Data is AppointmentQuest date && date.scene == quest.scene;

    // He waits for her only as she comes. Nobody appears or vanishes before her eyes.
    private void OnSceneChanged()
    {
        if (Scenes.IsPlaying) return;

        HideFigure();
        if (GLOBAL.CurrentScene != quest.scene || !IsToday || IsPutOff || !quest.dayTime.IsDayTimeInMask()) return;
        if (Holder is null || quest.Spot is not { } spot || !IsNext) return;

        SystemLocator.ActorSystem.DisableForToday(Holder);
        _figure = new WaitingVillager(Holder, spot, Greet).Begin();
    }

    private void LookAtHour() => _isDue |= IsAwaited && !IsAsking;

    /// <summary>He has other things in mind than his plan for this day.</summary>
    private void OnDayStarted()
    {
        Withdraw(LastDay);
        if (Date.Now.GetWeekday() == Weekday.Mon) // that Sunday is over
        {
            if (_isDue && IsAgreed) _hasToTell ??= true; // she had said yes on the day itself
            _isExcused = _isDue = false;
        }
        if (!IsSunday) return;

        if (!IsPutOff && Holder is not null) SystemLocator.ActorSystem.DisableForToday(Holder);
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
        HideFigure();
        Withdraw(LastDay);
    }

    private void HideFigure()
    {
        _figure?.Dispose();
        _figure = null;
    }

    private void Greet()
    {
        if (Holder?.Data.dialogData is { } talks && talks.HasWords(quest, DialogMark.NONE))
        {
            talks.PlayQuestEvent(Holder, quest, DialogMark.NONE, () => Meet(isHeard: !talks.muteOnTalk));
        }
        else Meet(isHeard: true);
    }

    /// <summary>If she was taken away before he had said it all, he goes on waiting.</summary>
    private void Meet(bool isHeard)
    {
        if (!isHeard)
        {
            _figure?.GoOnWaiting();
            return;
        }
        _hasCome = true;
        Scenes.DirectPlay(quest.cutsceneToPlay);
    }

    /// <summary>He stands there until the scene covers him.</summary>
    private void OnCutsceneStarted()
    {
        HideFigure();
        if (_hasCome) Quests.Complete(this);
    }

    private sealed record SerializeData(bool? hasToTell, bool isExcused);
}
