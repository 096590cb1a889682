using actor;
using chat;
using core;
using dialog;
using environment;
using item;
using tovarine.util;

namespace quest;

/// <summary>
/// Base class of running quests. <see cref="Begin"/> offers a quest to the player, or starts it at once. <see cref="Start"/> makes it
/// active and calls <see cref="StartTracking"/>, where subclasses subscribe to events by <see cref="SetUp"/>. <see cref="Release"/>
/// undoes all that at the end. When a game is loaded, <see cref="Restore"/> reads the quest's progress, and <see cref="Resume"/> then
/// calls <see cref="StartTracking"/>.
/// </summary>
public abstract class QuestInstance(QuestData quest) : IQuestInstance
{
    private readonly Stack<Action> _undoActions = new();
    private Loan<DirectionGuideInstance> _guide;

    // Value of IsAvailableNow at the last check.
    private bool _wasAvailable;

    public QuestData Data => quest;
    public IActor? Holder { get; } = quest.holderData is { } person ? SystemLocator.ActorSystem.FindActor(person) : null;

    /// <summary>Whether the active direction guide is that of this quest, and not one that waits for its turn.</summary>
    public bool GuideShown => _guide.Item is { IsWaiting: false };

    /// <summary>Whether the quest has a direction guide, active or waiting for its turn.</summary>
    public bool HasGuide => _guide.Item is not null;

    /// <inheritdoc cref="DirectionGuideInstance.ClosedText"/>
    public string? ClosedText => _guide.Item?.ClosedText;

    /// <summary>Whether the quest's event can take place right now. Only for quests that call <see cref="ScheduleGuide"/>.</summary>
    protected virtual bool IsAvailableNow => false;

    /// <summary>Replaces the quest's own tags in its chats and dialogues, or null if it has none.</summary>
    protected virtual ISubstitutionTextProcessor? TextProcessor => null;

    private protected static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>Starts the quest at once, without an answer, and sends the chat about it.</summary>
    public virtual void Begin()
    {
        Start();
        SendChat(ChatReason.Start);
    }

    public virtual void Restore(SavedPart? saved, QuestState state)
    {
        if (state == QuestState.Completed) return;

        // The chat about it may still be going on.
        SystemLocator.ChatSystem.Find(quest, ChatReason.Start)?.SubstitutionTextProcessor = TextProcessor;
    }

    public virtual void Resume()
    {
        bool isTracking = _undoActions.Count > 0; // another listener has started the quest since the load
        if (!isTracking) StartTracking();
    }

    public virtual string Serialize() => "";

    public void Release()
    {
        _guide.Release();
        while (_undoActions.TryPop(out Action? undo)) undo.RaiseSafely(Stage.Current.Log);
    }

    /// <summary>Makes the direction guide visible at once, in place of any other, or releases it.</summary>
    public void ShowGuide(bool isShown)
    {
        if (!isShown) _guide.Release();
        else _guide = DirectionGuidePool.ShowNow(HasGuide ? _guide : CreateGuide());
    }

    /// <summary>Creates a direction guide that becomes visible as soon as no other is. Does nothing if there is one already.</summary>
    public void EnqueueGuide()
    {
        if (!HasGuide) _guide = DirectionGuidePool.ShowLater(CreateGuide());
    }

    private protected void Start()
    {
        Quests.MarkStarted(this);
        StartTracking();
    }

    /// <summary>
    /// From now on enqueues a direction guide whenever <see cref="IsAvailableNow"/> becomes true, or each morning if it stays true all
    /// day. A guide that the player has dismissed returns only at the next such time.
    /// </summary>
    protected void ScheduleGuide()
    {
        _wasAvailable = IsAvailableNow;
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

    /// <summary>Calls the first action now, and the second one at the next <see cref="Release"/>.</summary>
    protected void SetUp(Action begin, Action undo)
    {
        _undoActions.Push(undo);
        begin();
    }

    /// <summary>Makes the <see cref="Holder"/> say his lines for this event, if he has any.</summary>
    private protected void Say(DialogMark mark)
    {
        if (Holder is not { Data.dialogData: { } dialog }) return;

        dialog.SubstitutionTextProcessor = TextProcessor;
        dialog.PlayQuestEvent(Holder, quest, mark, onComplete: null);
    }

    /// <summary>Sends the quest's chat for this reason, if there is one.</summary>
    private protected void SendChat(ChatReason reason)
    {
        ChatSystem chatSystem = SystemLocator.ChatSystem;
        if (chatSystem.Find(quest, reason) is { } chat) chatSystem.RegisterChat(chat, TextProcessor);
    }

    /// <inheritdoc cref="ChatSystem.Cancel(QuestData, ChatReason)"/>
    private protected void CancelChat(ChatReason reason) => SystemLocator.ChatSystem.Cancel(quest, reason);

    /// <summary>Reads the item whose id a saved game holds in this member. Null if there is none.</summary>
    private protected static ItemData? ReadItem(SavedPart saved, string member)
    {
        int id = saved.Read(member, 0);
        ItemData? item = ItemDatabase.GetItemData(id);
        if (item is null && id != 0) saved.Skip($"there is no item {id}");
        return item;
    }

    /// <summary>Skipped during a flow; the next tick of the clock checks again.</summary>
    private void CheckHour()
    {
        if (!GLOBAL.App.IsInFlow) UpdateAvailability();
    }

    private void CheckInMorning() => UpdateAvailability(isMorning: true);

    private void UpdateAvailability(bool isMorning = false)
    {
        bool isAvailable = IsAvailableNow;
        if (isAvailable && (isMorning || !_wasAvailable)) EnqueueGuide();
        else if (!isAvailable && (_wasAvailable || !GuideShown)) _guide.Release(); // over, or its turn would never come
        _wasAvailable = isAvailable;
    }
}
