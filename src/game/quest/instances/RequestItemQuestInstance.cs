using System.Text.Json;
using chat;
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
    public const int RelationPoints = 25;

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
        if (saved is not null && Reward is not null) Reward = ReadItem(saved, "rewardItemID") ?? Reward;
        base.Restore(saved, state);
    }

    public override string? ReplaceTag(string tag) =>
        tag.Equals("[questreward]", StringComparison.OrdinalIgnoreCase) ? Reward?.Name : base.ReplaceTag(tag);

    public override string Serialize() =>
        JsonSerializer.Serialize(new SerializeData(Target?.id ?? 0, Reward?.id ?? 0, targetQuality: 0, CountLeft, DaysLeft));

    protected override void OnDelivered()
    {
        Holder?.AddRelation(RelationPoints);
        Say(DialogMark.QUEST_SUCCESS);
        if (Reward is not null) GiveReward(Reward);
        Quests.Complete(this);
    }

    /// <summary>Counts down the days. A request that is partly fulfilled never expires.</summary>
    protected override void OnDayStarted()
    {
        if (_quest.noTime || IsPartlyDelivered || --DaysLeft > 0) return;

        Quests.Fail(this);
        SendChat(ChatReason.Fail);
    }

    private static void GiveReward(ItemData itemData)
    {
        SystemLocator.InventorySystem.AddGift(itemData, count: 1);
        SystemLocator.UISystem.Notify(BagTexts.ItemReceived.GetText(itemData.Name), itemData.icon);
    }

    /// <summary>Draws an item from another collection than the requested one.</summary>
    private ItemData PickReward()
    {
        return FindOtherCollections(_quest.itemCollection).RandomItem().Where(itemData => itemData != Target).ToArray().RandomItem();
    }

    private static ItemDataCollection[] FindOtherCollections(ItemDataCollection? requestedCollection)
    {
        ItemDataCollection topCollection = GLOBAL.PickTopRequestCollection(), goods = GLOBAL.EasyGoods, fish = GLOBAL.EasyFish;
        if (requestedCollection == topCollection) return [goods, fish];
        if (requestedCollection == goods) return [topCollection, fish];
        if (requestedCollection == fish) return [topCollection, goods];

        return [topCollection];
    }

    /// <summary>Saved state. The member names are part of the save format.</summary>
    /// <param name="targetItemID">Id of the requested item, or 0.</param>
    /// <param name="rewardItemID">Id of the <see cref="Reward"/>, or 0.</param>
    /// <param name="targetQuality">No longer used.</param>
    /// <param name="countLeft">See <see cref="ItemQuestInstance.CountLeft"/>.</param>
    /// <param name="dayLeft">See <see cref="ItemQuestInstance.DaysLeft"/>.</param>
    private sealed record SerializeData(int targetItemID, int rewardItemID, int targetQuality, int countLeft, int dayLeft);
}
