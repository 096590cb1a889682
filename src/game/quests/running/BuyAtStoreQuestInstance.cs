using System.Text.Json;
using actor;
using core;
using dialog;
using environment;
using economy;
using item;
using tovarine.util;

namespace quest;

/// <summary>She is to buy something for somebody, and bring it to him. Before she has bought one he expects nothing.</summary>
public sealed class BuyAtStoreQuestInstance(ScriptedQuest quest, ItemData thing, SceneData shop) : QuestInstance(quest), IItemReceiver
{
    // Whoever waits for it, once she has it.
    private SceneData? _goal;

    private static EconomySystem Economy => SystemLocator.EconomySystem;

    public override void Begin()
    {
        Quests.MarkStarted(this);
        ShowGuide(true);
        SetUp(() => Economy.ItemBought += OnItemBought, () => Economy.ItemBought -= OnItemBought);
        Write("start");
    }

    public override string Serialize() => JsonSerializer.Serialize(new SerializeData(thing.id));

    public bool Offer(IItem item)
    {
        if (item.DataId != thing.id) return true;

        ItemDatabase.ReleaseItem(item);
        Say(DialogMark.QUEST_SUCCESS);
        Quests.Complete(this);
        return false;
    }

    /// <summary>No save knows whether she has been to the shop: after a load he takes it in any case.</summary>
    protected override void Follow()
    {
        if (Holder is { } holder)
        {
            SetUp(() => ActorSystem.AddItemReceiver(holder, this), () => ActorSystem.RemoveItemReceiver(holder, this));
        }
    }

    /// <summary>As far as the counter, and then to whoever waits for it.</summary>
    protected override Loan<DirectionGuideInstance> Lead() =>
        _goal is not null ? DirectionGuidePool.Set(_goal, releaseOnArrival: false)
        : shop.layout?.things.FirstOrDefault(static thing => thing.shop is not null) is { } counter
            ? DirectionGuidePool.Set(shop, counter.at / Thing.DrawingUnits, releaseOnArrival: false, arrivalDistance: 0, null)
            : DirectionGuidePool.Set(shop, releaseOnArrival: false);

    private void OnItemBought(ItemData bought, ItemQuality quality)
    {
        if (bought != thing) return;

        Release();
        Follow();
        SetUp(() => GameEvents.TimeChanged += LeadToHolder, () => GameEvents.TimeChanged -= LeadToHolder);
        LeadToHolder();
    }

    /// <summary>He goes about meanwhile.</summary>
    private void LeadToHolder()
    {
        if (Holder?.Scene == _goal) return;

        bool leads = GuideShown || _goal is null; // or she follows another arrow by now
        _goal = Holder?.Scene;
        ShowGuide(false);
        ShowGuide(leads && _goal is not null);
    }

    private sealed record SerializeData(int itemID);
}
