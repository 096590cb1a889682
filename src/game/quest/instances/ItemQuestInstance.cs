using actor;
using core;
using dialog;
using item;
using tovarine.util;

namespace quest;

/// <summary>
/// Base class of quests for which the player hands items to a villager within some days: requests
/// (<see cref="RequestItemQuestInstance"/>) and demands (<see cref="AntagonistQuestInstance"/>).
/// </summary>
/// <param name="quest">The quest's definition.</param>
/// <param name="target">The wanted item, or null if none could be drawn.</param>
/// <param name="count">Number of items wanted.</param>
/// <param name="days">Days until the quest expires.</param>
public abstract class ItemQuestInstance(QuestData quest, ItemData? target, int count, int days)
    : PhoneQuestInstance(quest), IItemReceiver, ISubstitutionTextProcessor
{
    // Where the direction guide leads to get the item.
    private ItemSource? _guideSource;

    public ItemData? Target { get; private set; } = target;

    /// <summary>Title in the quest panel and in notifications: the item's name, which is easier to remember.</summary>
    public string Title => Target?.Name ?? Data.questName;

    public int Count { get; } = count;

    /// <summary>How many items are still missing.</summary>
    public int CountLeft { get; private set; } = count;

    /// <summary>Whether the player has brought a part of the items.</summary>
    public bool IsPartlyDelivered => CountLeft < Count;

    public int CountInBag => Target is null ? 0 : SystemLocator.InventorySystem.CountInBag(Target);

    /// <summary>Where the player can get the item. Null if it is in the bag already, or can't be found anywhere.</summary>
    public ItemSource? Source => Target is null || CountInBag > 0 ? null : ItemSource.Find(Target);

    public int DaysLeft { get; set; } = days;

    ItemData? IItemReceiver.RequestedItem => Target;

    protected override ISubstitutionTextProcessor TextProcessor => this;

    public override void Restore(SavedPart? saved, QuestState state)
    {
        if (saved is not null)
        {
            Target = ReadItem(saved, "targetItemID") ?? Target;
            int minCountLeft = state == QuestState.Completed ? 0 : 1;
            CountLeft = saved.Read("countLeft", CountLeft, countLeft => countLeft >= minCountLeft && countLeft <= Count);
            DaysLeft = Math.Max(0, saved.Read("dayLeft", DaysLeft));
        }
        base.Restore(saved, state);
    }

    /// <summary>Accepts the wanted item, whatever its quality.</summary>
    public bool TryAccept(IItem item)
    {
        if (Target is null || item.DataId != Target.id) return false;

        ItemDatabase.ReleaseItem(item);
        Receive(1, Target);
        return true;
    }

    public void TakeFromBag()
    {
        if (Target is null || CountInBag == 0) return;

        int count = Math.Min(CountInBag, CountLeft);
        SystemLocator.InventorySystem.RemoveItem(Target, count);
        Receive(count, Target);
    }

    public virtual string? ReplaceTag(string tag) => tag.Equals("[itemquest]", StringComparison.OrdinalIgnoreCase) ? Target?.Name : tag;

    /// <summary>Called when the last item has been handed over.</summary>
    protected abstract void OnDelivered();

    protected abstract void OnDayStarted();

    protected override void StartTracking()
    {
        if (Holder is { } holder)
        {
            SetUp(() => ActorSystem.AddItemReceiver(holder, this), () => ActorSystem.RemoveItemReceiver(holder, this));
        }
        SetUp(() => GameEvents.DayStarted += HandleDayStarted, () => GameEvents.DayStarted -= HandleDayStarted);
        SetUp(() => GameEvents.TimeChanged += UpdateGuide, () => GameEvents.TimeChanged -= UpdateGuide);
    }

    /// <summary>Leads to where the item can be found, or to the villager once it is in the bag.</summary>
    protected override Loan<DirectionGuideInstance> CreateGuide()
    {
        _guideSource = Source;
        if (_guideSource is { IsAvailableToday: true }) return DirectionGuidePool.Set(_guideSource.Place, _guideSource.Position);
        if (CountInBag > 0 && Holder is { } holder) return DirectionGuidePool.Set(holder);

        return DirectionGuidePool.Set(scene: null); // waits until there is a source
    }

    /// <summary>
    /// Redirects the guide when the bag or the sources of the item have changed. If only the shop has closed, it stays until the
    /// morning. Does nothing during a cutscene, when the bag is put aside.
    /// </summary>
    private void UpdateGuide()
    {
        if (!HasGuide || GLOBAL.IsScenePlaying) return;

        bool hasOnlySomeItems = CountInBag > 0 && CountInBag < CountLeft;
        if (hasOnlySomeItems) return;

        ItemSource? source = Source;
        bool keepsGuide = _guideSource is { Place.HasClosed: true } && source is { IsAvailableToday: false };
        if (source != _guideSource && !keepsGuide) ReplaceGuide();
    }

    private void Receive(int count, ItemData itemData)
    {
        CountLeft -= count;
        if (CountLeft == 0)
        {
            OnDelivered();
            return;
        }
        GLOBAL.Player.ShowFloatingText(QuestTexts.ItemsLeft.GetText($"{CountLeft}", itemData.Name));
        Say(DialogMark.QUEST_RECEIVE);
    }

    // If the villager has left the village, the QuestSystem ends the quest on the same event.
    private void HandleDayStarted()
    {
        if (!Data.HasHolderLeft) OnDayStarted();
    }
}
