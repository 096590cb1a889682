using System.Text.Json;
using core;
using dialog;
using item;
using relation;
using tovarine.util;
using userInterface;

namespace quest;

/// <summary>A running request for items. The villager is grateful for them; there is no punishment if it expires.</summary>
public sealed class RequestItemQuestInstance : ItemQuestInstance
{
    /// <summary>Relation points for fulfilling the request.</summary>
    public const int Points = 25;

    private readonly RequestItemQuest _quest;

    public RequestItemQuestInstance(RequestItemQuest quest)
        : base(quest, quest.target ?? quest.itemCollection?.RandomItem(), quest.count, quest.dayCount)
    {
        _quest = quest;
        if (quest.advanceChatDialog) Reward = PickReward();
    }

    /// <summary>Item that the villager gives in return, or null. Most requests only have the reward in the quest panel.</summary>
    public ItemData? Reward { get; private set; }

    public override void Restore(SavedPart? saved, QuestState state)
    {
        if (saved is not null && Reward is not null) Reward = FindItem(saved, "rewardItemID") ?? Reward;
        base.Restore(saved, state);
    }

    public override string? ReplaceTag(string tag) =>
        tag.Equals("[questreward]", StringComparison.OrdinalIgnoreCase) ? Reward?.Name : base.ReplaceTag(tag);

    // The item's quality is no longer used, but part of the save format.
    public override string Serialize() =>
        JsonSerializer.Serialize(new SerializeData(Target?.id ?? 0, Reward?.id ?? 0, targetQuality: 0, CountLeft, DaysLeft));

    protected override void OnDelivered()
    {
        Holder?.AddRelation(Points);
        Say(DialogMark.QUEST_SUCCESS);
        if (Reward is not null) Give(Reward);
        Quests.Complete(this);
    }

    /// <summary>Counts down the days. A request that is partly fulfilled never expires.</summary>
    protected override void OnDayStarted()
    {
        if (_quest.noTime || HasSome || --DaysLeft > 0) return;

        Quests.Fail(this);
        Write("fail");
    }

    private static void Give(ItemData present)
    {
        SystemLocator.InventorySystem.AddGift(present, count: 1);
        SystemLocator.UISystem.Notify(BagTexts.Got.GetText(present.Name), present.icon);
    }

    /// <summary>Draws an item from another collection than the requested one.</summary>
    private ItemData PickReward()
    {
        ItemDataCollection top = GLOBAL.PickTopRequestCollection(), goods = GLOBAL.EasyGoods, fish = GLOBAL.EasyFish;
        ItemDataCollection? wished = _quest.itemCollection;
        ItemDataCollection[] others =
            wished is null ? [top]
            : wished == top ? [goods, fish]
            : wished == goods ? [top, fish]
            : wished == fish ? [top, goods]
            : [top];
        return others.RandomItem().Where(thing => thing != Target).ToArray().RandomItem();
    }

    private sealed record SerializeData(int targetItemID, int rewardItemID, int targetQuality, int countLeft, int dayLeft);
}
