using actor;
using chat;
using core;
using dialog;
using environment;
using item;
using tovarine.util;

namespace quest;

/// <summary>
/// What all quests have in common. Whatever one sets up in the village goes through <see cref="SetUp"/>, so that a single
/// release undoes it all, whenever that comes.
/// </summary>
public abstract class QuestInstance(QuestData quest) : IQuestInstance
{
    private readonly Stack<Action> _undo = new();
    private Loan<DirectionGuideInstance> _guide;

    // At her last look at the clock.
    private bool _isAwaited;

    public QuestData Data => quest;
    public IActor? Holder { get; } = quest.holderData is { } person ? SystemLocator.ActorSystem.FindActor(person) : null;

    /// <summary>An arrow leads her to where she has to go.</summary>
    public bool GuideShown => _guide.Item is { Waits: false };

    /// <summary>One does, or will as soon as no other leads her.</summary>
    public bool HasGuide => _guide.Item is not null;

    /// <inheritdoc cref="DirectionGuideInstance.Refusal"/>
    public string? Refusal => _guide.Item?.Refusal;

    /// <summary>What she is to go there for waits now, and not only at another hour.</summary>
    protected virtual bool IsAwaited => false;

    private protected static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>She is at it at once, and whoever asks writes to her about it.</summary>
    public virtual void Begin()
    {
        Start();
        Write("start");
    }

    public virtual void Restore(SavedPart? saved, QuestState state)
    {
        if (state == QuestState.Completed) return;

        // He may still be writing about it.
        SystemLocator.ChatSystem.Find(quest, "start")?.SubstitutionTextProcessor = this as ISubstitutionTextProcessor;
    }

    public virtual void GoOn() => Follow();
    public virtual string Serialize() => "";

    public void Release()
    {
        _guide.Release();
        while (_undo.TryPop(out Action? undo)) undo.Tell(Stage.Current.Log);
    }

    public void ShowGuide(bool on)
    {
        if (!on) _guide.Release();
        else _guide = DirectionGuidePool.Follow(HasGuide ? _guide : Lead());
    }

    /// <summary>Leads her there as soon as no other arrow does.</summary>
    public void OfferGuide()
    {
        if (!HasGuide) _guide = DirectionGuidePool.Offer(Lead());
    }

    private protected void Start()
    {
        Quests.MarkStarted(this);
        Follow();
    }

    /// <summary>
    /// Offers her its arrow each time that its hour comes, or in the morning if it waits all day: she may have been there too early.
    /// Once is enough, whatever she does about it.
    /// </summary>
    protected void LeadAtItsHour()
    {
        _isAwaited = IsAwaited;
        SetUp(() => GameEvents.TimeChanged += LookAtClock, () => GameEvents.TimeChanged -= LookAtClock);
        SetUp(() => GameEvents.DayStarted += WakeUp, () => GameEvents.DayStarted -= WakeUp);
    }

    /// <summary>It has begun: looks from now on at what she does.</summary>
    protected abstract void Follow();

    /// <summary>Lends an arrow to where she has to go, if that is one place.</summary>
    protected virtual Loan<DirectionGuideInstance> Lead() => default;

    /// <summary>Into the shop, too: she may not know where it sells.</summary>
    private protected static Loan<DirectionGuideInstance> LeadToCounter(SceneData shop) =>
        DirectionGuidePool.Set(shop, shop.layout?.things.FirstOrDefault(static thing => thing.shop is not null)?.Foot);

    /// <summary>It is another place by now. Whoever has sent the arrow away is not led there.</summary>
    private protected void LeadAnew()
    {
        if (HasGuide) _guide = DirectionGuidePool.Exchange(_guide, Lead());
    }

    /// <summary>Does something that lasts only as long as the quest.</summary>
    protected void SetUp(Action begin, Action undo)
    {
        _undo.Push(undo);
        begin();
    }

    /// <summary>While something else is under way, its hour can wait.</summary>
    private void LookAtClock()
    {
        if (!GLOBAL.App.IsInFlow) SeeWhetherAwaited();
    }

    private void WakeUp() => SeeWhetherAwaited(isMorning: true);

    private void SeeWhetherAwaited(bool isMorning = false)
    {
        bool wasAwaited = _isAwaited;
        _isAwaited = IsAwaited;
        if (_isAwaited && (isMorning || !wasAwaited)) OfferGuide();
        else if (!_isAwaited && (wasAwaited || !GuideShown)) _guide.Release(); // its hour is over, or it would wait for its turn in vain
    }

    /// <summary>Whoever asks says what he has to say to this.</summary>
    private protected void Say(DialogMark mark)
    {
        if (Holder is not { Data.dialogData: { } talks }) return;

        talks.SubstitutionTextProcessor = this as ISubstitutionTextProcessor;
        talks.PlayQuestEvent(Holder, quest, mark, onComplete: null);
    }

    /// <summary>The same on her phone.</summary>
    /// <param name="reason">"start", "fail" or "last day", as authors write it.</param>
    private protected void Write(string reason)
    {
        ChatSystem phone = SystemLocator.ChatSystem;
        if (phone.Find(quest, reason) is { } chat) phone.RegisterChat(chat, this as ISubstitutionTextProcessor);
    }

    /// <inheritdoc cref="ChatSystem.Withdraw(QuestData, string)"/>
    private protected void Withdraw(string reason) => SystemLocator.ChatSystem.Withdraw(quest, reason);

    private protected static ItemData? FindItem(SavedPart saved, string member)
    {
        int id = saved.Read(member, 0);
        ItemData? item = ItemDatabase.GetItemData(id);
        if (item is null && id != 0) saved.LeaveOut($"nobody can ask for {id}");
        return item;
    }
}
