using System.Text.Json;
using actor;
using core;
using dialog;
using environment;
using item;
using tovarine.util;

namespace quest;

/// <summary>She is to buy something for somebody, and bring it to him. He also takes one that she has had all along.</summary>
public sealed class BuyAtStoreQuestInstance(ScriptedQuest quest, ItemData thing, SceneData shop)
    : QuestInstance(quest), IItemReceiver, ISubstitutionTextProcessor
{
    private bool _hadIt;

    ItemData? IItemReceiver.Wanted => thing;

    private static InventorySystem Hers => SystemLocator.InventorySystem;

    public override void Begin()
    {
        base.Begin();
        ShowGuide(true);
    }

    /// <summary>What was drawn for her from a list stays what she is to buy.</summary>
    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        if (saved is not null) thing = FindItem(saved, "itemID") ?? thing;
    }

    public override string Serialize() => JsonSerializer.Serialize(new SerializeData(thing.id));

    public bool Offer(IItem item)
    {
        if (item.DataId != thing.id) return true;

        ItemDatabase.ReleaseItem(item);
        Thank();
        return false;
    }

    public void TakeAll()
    {
        Hers.RemoveItem(thing, 1);
        Thank();
    }

    public string? ReplaceTag(string tag) => tag.Equals("[itemquest]", StringComparison.OrdinalIgnoreCase) ? thing.Name : tag;

    protected override void Follow()
    {
        _hadIt = Hers.HasInBag(thing);
        if (Holder is { } holder)
        {
            SetUp(() => ActorSystem.AddItemReceiver(holder, this), () => ActorSystem.RemoveItemReceiver(holder, this));
        }
        SetUp(() => GameEvents.TimeChanged += LookIntoBag, () => GameEvents.TimeChanged -= LookIntoBag);
    }

    /// <summary>To the shop, or to whoever waits for what she has.</summary>
    protected override Loan<DirectionGuideInstance> Lead() =>
        Hers.HasInBag(thing) && Holder is { } holder ? DirectionGuidePool.Set(holder) : LeadToCounter(shop);

    private void Thank()
    {
        Say(DialogMark.QUEST_SUCCESS);
        Quests.Complete(this);
    }

    /// <summary>She has got one somewhere, or has eaten it. While a scene plays, her bag is only put aside.</summary>
    private void LookIntoBag()
    {
        bool hasIt = Hers.HasInBag(thing);
        if (hasIt == _hadIt || GLOBAL.IsScenePlaying) return;

        _hadIt = hasIt;
        LeadAnew();
        if (hasIt) ShowGuide(true);
    }

    private sealed record SerializeData(int itemID);
}
