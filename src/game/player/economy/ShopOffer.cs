using core;
using item;
using outfit;
using quest;
using tovarine.util;

namespace economy;

/// <summary>What a shop has today for somebody with so many of its keeper's hearts: see <see cref="EconomySystem.GetOffer"/>.</summary>
public sealed class ShopOffer
{
    // So many days before somebody stops waiting for a thing, the keeper has heard of it, too.
    private const int DaysOfGrace = 2;

    private readonly List<ItemData> _items = [], _usual = [];
    private readonly List<CostumeData> _costumes = [];
    private readonly List<(int Hearts, Shop.Entry Entry)> _locked = [];

    public ShopOffer(Shop shop, int hearts)
    {
        int neighboursRow = 0;
        foreach ((int i, Shop.Entry entry) in shop.entries.Index())
        {
            bool isOpen = entry.rule?.Evaluate() ?? i <= hearts;
            if (isOpen) PutOut(entry);
            else if (entry.rule is null) _locked.Add((i, entry));
            if (!isOpen || entry.randomPickSlotCount == 0) continue;

            for (int picks = 0; picks < entry.randomPickSlotCount; picks++) PutOutOneOf(shop.randomPickOther.RandomItem(), neighboursRow);
            neighboursRow++;
        }
    }

    public IReadOnlyList<ItemData> Items => _items;
    public IReadOnlyList<CostumeData> Costumes => _costumes;

    /// <summary>All that he has for her himself, today or on another day.</summary>
    public IReadOnlyList<ItemData> Usual => _usual;

    /// <summary>What the keeper does not show her yet, and how many of his hearts it takes.</summary>
    public IReadOnlyList<(int Hearts, Shop.Entry Entry)> Locked => _locked;

    private void PutOut(Shop.Entry entry)
    {
        _items.AddRange(entry.items);
        _costumes.AddRange(entry.AllCostumes);
        _usual.AddRange([.. entry.items, .. entry.randomPerDay]);
        if (entry.randomPerDay is []) return;

        ItemData today = entry.randomPerDay.RandomItem();
        _items.AddRange(entry.randomPerDay.Where(thing => thing == today || IsUrgent(thing)));
    }

    /// <summary>She has been asked for it, and would soon have looked for it in vain.</summary>
    private static bool IsUrgent(ItemData thing) => SystemLocator.QuestSystem.ActiveQuests.OfType<WantedItem>()
        .Any(wish => wish.Target == thing && wish.DaysLeft <= DaysOfGrace);

    /// <summary>A thing or something to wear, whichever comes to hand first. Who has nothing there gives nothing.</summary>
    private void PutOutOneOf(Shop neighbour, int row)
    {
        bool isToWear = Stage.Current.Chance.Range(0, 2) == 1;
        if (neighbour.entries.ElementAtOrDefault(row) is not { } entry) return;

        if (entry.costumes is not [] && (isToWear || entry.items is [])) _costumes.Add(entry.costumes.RandomItem());
        else if (entry.items is not []) _items.Add(entry.items.RandomItem());
    }
}
