using System.Text.Json;
using core;
using item;
using tovarine.util;

namespace relation;

/// <summary>The three things that a villager would like to have this week. Each of them is welcome once.</summary>
public sealed class ItemNeedList
{
    private readonly ItemNeedInfo[] _needs = new ItemNeedInfo[3];

    public ItemNeedList() => Reroll(all: true);

    public int Count => _needs.Length;
    public ItemNeedInfo At(int index) => _needs[index];

    /// <summary>He would like to have it, and has not got it yet.</summary>
    public bool Includes(int thing) => Array.Exists(_needs, need => !need.isReceive && need.itemData?.id == thing);

    /// <summary>He thinks of something else. Only when there is too little of it he wishes for the same again.</summary>
    /// <param name="all">Whether he also forgets what she has given him.</param>
    public void Reroll(bool all)
    {
        HashSet<ItemData?> received = all ? [] : [.. _needs.Where(static need => need.isReceive).Select(static need => need.itemData)];
        ItemData[] wishes = [.. GLOBAL.PickRequestCollection().Where(item => !received.Contains(item))];
        List<ItemData> picks = [];
        wishes.Where(item => !Array.Exists(_needs, need => need.itemData == item)).ToArray().PickRandom(Count, picks);
        wishes.Except(picks).ToArray().PickRandom(Count - picks.Count, picks);
        for (int i = 0, next = 0; i < Count && next < picks.Count; i++)
        {
            if (all || !_needs[i].isReceive) _needs[i] = new ItemNeedInfo(picks[next++], false);
        }
    }

    /// <summary>Takes it off the list. False when he does not want it, or not any more.</summary>
    public bool MarkReceived(IItem item)
    {
        int wanted = Array.FindIndex(_needs, need => need.itemData?.id == item.DataId);
        if (wanted < 0 || _needs[wanted].isReceive) return false;

        _needs[wanted] = _needs[wanted] with { isReceive = true };
        return true;
    }

    public string Serialize() => JsonSerializer.Serialize(new
    {
        entry = _needs.Select(static need => new ItemNeedInfoSerialize(need.itemData?.id ?? 0, need.isReceive)),
    });

    /// <summary>When one of the three is gone, or was never there, he keeps those that he has just thought of.</summary>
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
        if (item is null && id != 0) saved.LeaveOut($"nobody can want {id}");
        return item;
    }

    private readonly record struct ItemNeedInfoSerialize(int id, bool isReceive);

    /// <summary>What older saves call the same.</summary>
    private readonly record struct OldItemNeed(int itemId, bool hasReceive);
}

/// <summary>Something that a villager would like to have.</summary>
/// <param name="itemData">Null when there was nothing to wish for.</param>
/// <param name="isReceive">She has given it to him.</param>
public readonly record struct ItemNeedInfo(ItemData? itemData, bool isReceive);
