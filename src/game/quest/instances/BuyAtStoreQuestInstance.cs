using System.Text.Json;
using actor;
using core;
using dialog;
using environment;
using item;
using tovarine.util;

namespace quest;

/// <summary>Running quest to buy an item for a villager and bring it. An item that was already in the bag counts, too.</summary>
public sealed class BuyAtStoreQuestInstance(ScriptedQuest quest, ItemData itemData, SceneData shop)
    : QuestInstance(quest), IItemReceiver, ISubstitutionTextProcessor
{
    private bool _wasInBag;

    ItemData? IItemReceiver.RequestedItem => itemData;

    protected override ISubstitutionTextProcessor TextProcessor => this;

    private static InventorySystem InventorySystem => SystemLocator.InventorySystem;

    public override void Begin()
    {
        base.Begin();
        ShowGuide(true);
    }

    /// <summary>Restores the item that was drawn from the collection.</summary>
    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        if (saved is not null) itemData = ReadItem(saved, "itemID") ?? itemData;
    }

    public override string Serialize() => JsonSerializer.Serialize(new SerializeData(itemData.id));

    public bool TryAccept(IItem item)
    {
        if (item.DataId != itemData.id) return false;

        ItemDatabase.ReleaseItem(item);
        OnDelivered();
        return true;
    }

    public void TakeFromBag()
    {
        InventorySystem.RemoveItem(itemData, 1);
        OnDelivered();
    }

    public string? ReplaceTag(string tag) => tag.Equals("[itemquest]", StringComparison.OrdinalIgnoreCase) ? itemData.Name : tag;

    protected override void StartTracking()
    {
        _wasInBag = InventorySystem.HasInBag(itemData);
        if (Holder is { } holder)
        {
            SetUp(() => ActorSystem.AddItemReceiver(holder, this), () => ActorSystem.RemoveItemReceiver(holder, this));
        }
        SetUp(() => GameEvents.TimeChanged += CheckBag, () => GameEvents.TimeChanged -= CheckBag);
    }

    /// <summary>Leads to the shop, or to the villager once the item is in the bag.</summary>
    protected override Loan<DirectionGuideInstance> CreateGuide() =>
        InventorySystem.HasInBag(itemData) && Holder is { } holder ? DirectionGuidePool.Set(holder) : CreateGuideToCounter(shop);

    private void OnDelivered()
    {
        Say(DialogMark.QUEST_SUCCESS);
        Quests.Complete(this);
    }

    /// <summary>
    /// Redirects the guide when the player has got the item or has lost it. Not during a cutscene, when the bag is put aside.
    /// </summary>
    private void CheckBag()
    {
        bool isInBag = InventorySystem.HasInBag(itemData);
        if (isInBag == _wasInBag || GLOBAL.IsScenePlaying) return;

        _wasInBag = isInBag;
        ReplaceGuide();
        if (isInBag) ShowGuide(true);
    }

    private sealed record SerializeData(int itemID);
}
