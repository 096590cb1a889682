using System.Text.Json;
using core;
using item;
using tovarine.util;

namespace relation;

/// <summary>The three items that a villager wishes for this week. Each is accepted once as a gift.</summary>
public sealed class ItemNeedList
{
    private readonly ItemNeedInfo[] _needs = new ItemNeedInfo[3];

    public ItemNeedList() => Reroll(all: true);

    public int Count => _needs.Length;
    public ItemNeedInfo At(int index) => _needs[index];

    /// <summary>Whether the villager wishes for this item, and hasn't received it yet.</summary>
    public bool Includes(int itemId) => Array.Exists(_needs, need => !need.isReceive && need.itemData?.id == itemId);

    /// <summary>Draws new wishes. Current ones are only drawn again if there are too few other items.</summary>
    /// <param name="all">Whether to replace fulfilled wishes, too.</param>
    public void Reroll(bool all)
    {
        HashSet<ItemData?> received = all ? [] : [.. _needs.Where(static need => need.isReceive).Select(static need => need.itemData)];
        ItemData[] candidates = [.. GLOBAL.PickRequestCollection().Where(item => !received.Contains(item))];
        ItemData[] newItems = [.. candidates.Where(item => !Array.Exists(_needs, need => need.itemData == item))];
        ItemData[] currentItems = [.. candidates.Except(newItems)];
        List<ItemData> picks = [];
        newItems.PickRandom(Count, picks); // adds the chosen items to the picks
        currentItems.PickRandom(Count - picks.Count, picks);
        for (int i = 0, next = 0; i < Count && next < picks.Count; i++)
        {
            if (all || !_needs[i].isReceive) _needs[i] = new ItemNeedInfo(picks[next++], isReceive: false);
        }
    }

    /// <summary>Marks a wish as fulfilled. False if the villager doesn't wish for this item, or has received it already.</summary>
    public bool MarkReceived(IItem item)
    {
        int index = Array.FindIndex(_needs, need => need.itemData?.id == item.DataId);
        if (index < 0 || _needs[index].isReceive) return false;

        _needs[index] = _needs[index] with { isReceive = true };
        return true;
    }

    /// <summary>The wishes as JSON. <see cref="ActorRelation"/> saves this text as <c>weeklyItemNeed</c>.</summary>
    public string Serialize() => JsonSerializer.Serialize(new
    {
        entry = _needs.Select(static need => new ItemNeedInfoSerialize(need.itemData?.id ?? 0, need.isReceive)),
    });

    /// <summary>
    /// Restores the wishes from the saved relation. Keeps the newly drawn ones if any saved item is missing or no longer exists.
    /// </summary>
    public void Deserialize(SavedPart saved)
    {
        IEnumerable<ItemNeedInfoSerialize> entries = saved.ReadPart("weeklyItemNeed")?.ReadList<ItemNeedInfoSerialize>("entry")
            ?? saved.ReadList<OldItemNeed>("itemNeed").Select(static old => new ItemNeedInfoSerialize(old.itemId, old.hasReceive));
        ItemNeedInfo[] needs = [.. entries.Take(Count).Select(entry => new ItemNeedInfo(Find(entry.id, saved), entry.isReceive))];
        if (needs.Length == Count && needs.All(static need => need.itemData is not null)) needs.CopyTo(_needs, 0);
    }

    private static ItemData? Find(int id, SavedPart saved)
    {
        ItemData? item = ItemDatabase.GetItemData(id);
        if (item is null && id != 0) saved.Skip($"there is no item {id}");
        return item;
    }

    private readonly record struct ItemNeedInfoSerialize(int id, bool isReceive);

    /// <summary>Entry of an older save.</summary>
    private readonly record struct OldItemNeed(int itemId, bool hasReceive);
}

/// <summary>A villager's wish for an item.</summary>
/// <param name="itemData">The item, or null if there was none to draw.</param>
/// <param name="isReceive">Whether the villager has received it.</param>
public readonly record struct ItemNeedInfo(ItemData? itemData, bool isReceive);
