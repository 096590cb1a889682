using actor;
using chat;
using core;
using dialog;
using environment;
using item;
using tovarine.util;

namespace quest;

/// <summary>
/// Base class of running quests. Subclasses register event listeners and other side effects by <see cref="SetUp"/>, so that
/// <see cref="Release"/> undoes all of them.
/// </summary>
public abstract class QuestInstance(QuestData quest) : IQuestInstance
{
    private readonly Stack<Action> _undo = new();
    private Loan<DirectionGuideInstance> _guide;

    // Value of IsAvailableNow at the last check.
    private bool _isAvailable;

    public QuestData Data => quest;
    public IActor? Holder { get; } = quest.holderData is { } person ? SystemLocator.ActorSystem.FindActor(person) : null;

    /// <summary>Whether a visible direction guide leads to this quest's goal.</summary>
    public bool GuideShown => _guide.Item is { IsWaiting: false };

    /// <summary>Whether the quest has a direction guide, visible or waiting for its turn.</summary>
    public bool HasGuide => _guide.Item is not null;

    /// <inheritdoc cref="DirectionGuideInstance.ClosedText"/>
    public string? ClosedText => _guide.Item?.ClosedText;

    /// <summary>Whether the quest's event can take place right now, for quests with fixed hours.</summary>
    protected virtual bool IsAvailableNow => false;

    private protected static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>Starts the quest at once, without an answer, and sends the chat about it.</summary>
    public virtual void Begin()
    {
        Start();
        SendChat("start");
    }

    public virtual void Restore(SavedPart? saved, QuestState state)
    {
        if (state == QuestState.Completed) return;

        // The chat about it may still be going on.
        SystemLocator.ChatSystem.Find(quest, "start")?.SubstitutionTextProcessor = this as ISubstitutionTextProcessor;
    }

    // A restored quest is not set up yet. One that another listener has started since the load is.
    public virtual void Resume()
    {
        if (_undo.Count == 0) StartTracking();
    }

    public virtual string Serialize() => "";

    public void Release()
    {
        _guide.Release();
        while (_undo.TryPop(out Action? undo)) undo.RaiseSafely(Stage.Current.Log);
    }

    public void ShowGuide(bool isShown)
    {
        if (!isShown) _guide.Release();
        else _guide = DirectionGuidePool.ShowNow(HasGuide ? _guide : CreateGuide());
    }

    /// <summary>Shows a direction guide as soon as no other is visible.</summary>
    public void ShowGuideLater()
    {
        if (!HasGuide) _guide = DirectionGuidePool.ShowLater(CreateGuide());
    }

    private protected void Start()
    {
        Quests.MarkStarted(this);
        StartTracking();
    }

    /// <summary>
    /// Offers the direction guide each time that the quest's hours begin, or in the morning if they last all day. It isn't
    /// offered again until the next time, even if the player has dismissed it.
    /// </summary>
    protected void ShowGuideWhenAvailable()
    {
        _isAvailable = IsAvailableNow;
        SetUp(() => GameEvents.TimeChanged += CheckHour, () => GameEvents.TimeChanged -= CheckHour);
        SetUp(() => GameEvents.AfterDayStarted += CheckInMorning, () => GameEvents.AfterDayStarted -= CheckInMorning);
    }

    /// <summary>Registers the event listeners that track the quest's progress. Called when it starts, and after a load.</summary>
    protected abstract void StartTracking();

    /// <summary>Creates the direction guide to the quest's current goal. By default there is none.</summary>
    protected virtual Loan<DirectionGuideInstance> CreateGuide() => default;

    /// <summary>Leads to a shop, and inside it to the counter.</summary>
    private protected static Loan<DirectionGuideInstance> CreateGuideToCounter(SceneData shop) =>
        DirectionGuidePool.Set(shop, shop.layout?.things.FirstOrDefault(static placeObject => placeObject.shop is not null)?.Foot);

    /// <summary>Replaces the direction guide after the goal has changed. Does nothing if the player has dismissed it.</summary>
    private protected void ReplaceGuide()
    {
        if (HasGuide) _guide = DirectionGuidePool.Replace(_guide, CreateGuide());
    }

    /// <summary>Does something that must be undone when the quest ends.</summary>
    protected void SetUp(Action begin, Action undo)
    {
        _undo.Push(undo);
        begin();
    }

    /// <summary>Skipped during a flow; the next tick of the clock checks again.</summary>
    private void CheckHour()
    {
        if (!GLOBAL.App.IsInFlow) UpdateAvailability();
    }

    private void CheckInMorning() => UpdateAvailability(isMorning: true);

    private void UpdateAvailability(bool isMorning = false)
    {
        bool wasAvailable = _isAvailable;
        _isAvailable = IsAvailableNow;
        if (_isAvailable && (isMorning || !wasAvailable)) ShowGuideLater();
        else if (!_isAvailable && (wasAvailable || !GuideShown)) _guide.Release(); // over, or its turn would never come
    }

    /// <summary>Lets the quest giver say his lines for this event, if he has any.</summary>
    private protected void Say(DialogMark mark)
    {
        if (Holder is not { Data.dialogData: { } dialog }) return;

        dialog.SubstitutionTextProcessor = this as ISubstitutionTextProcessor;
        dialog.PlayQuestEvent(Holder, quest, mark, onComplete: null);
    }

    /// <summary>Sends the quest's chat for this event, if there is one.</summary>
    /// <param name="reason">"start", "fail" or "last day", as in the names of the chats.</param>
    private protected void SendChat(string reason)
    {
        ChatSystem chatSystem = SystemLocator.ChatSystem;
        if (chatSystem.Find(quest, reason) is { } chat) chatSystem.RegisterChat(chat, this as ISubstitutionTextProcessor);
    }

    /// <inheritdoc cref="ChatSystem.Cancel(QuestData, string)"/>
    private protected void CancelChat(string reason) => SystemLocator.ChatSystem.Cancel(quest, reason);

    private protected static ItemData? FindItem(SavedPart saved, string member)
    {
        int id = saved.Read(member, 0);
        ItemData? item = ItemDatabase.GetItemData(id);
        if (item is null && id != 0) saved.Skip($"there is no item {id}");
        return item;
    }
}
