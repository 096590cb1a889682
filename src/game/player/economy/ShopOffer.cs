using core;
using item;
using outfit;
using quest;
using tovarine.util;

namespace economy;

/// <summary>
/// What a shop sells today to a player with so many of the keeper's hearts: see <see cref="EconomySystem.GetOffer"/>.
/// </summary>
public sealed class ShopOffer
{
    // In the last days before a quest expires, the shop always has the item that it asks for.
    private const int UrgentDays = 2;

    private readonly List<ItemData> _items = [], _regularItems = [];
    private readonly List<CostumeData> _costumes = [];
    private readonly List<(int Hearts, Shop.Entry Entry)> _locked = [];

    public ShopOffer(Shop shop, int hearts)
    {
        int otherShopsEntryIndex = 0;
        foreach ((int i, Shop.Entry entry) in shop.entries.Index())
        {
            bool isOpen = entry.rule?.Evaluate() ?? i <= hearts;
            if (isOpen) Add(entry);
            else if (entry.rule is null) _locked.Add((i, entry));
            if (!isOpen || entry.randomPickSlotCount == 0) continue;

            for (int picks = 0; picks < entry.randomPickSlotCount; picks++)
            {
                AddRandomFrom(shop.randomPickOther.RandomItem(), otherShopsEntryIndex);
            }
            otherShopsEntryIndex++;
        }
    }

    public IReadOnlyList<ItemData> Items => _items;
    public IReadOnlyList<CostumeData> Costumes => _costumes;

    /// <summary>All that the shop itself sells at this number of hearts, today or on other days.</summary>
    public IReadOnlyList<ItemData> RegularItems => _regularItems;

    /// <summary>Entries that aren't sold yet, and the hearts that each needs.</summary>
    public IReadOnlyList<(int Hearts, Shop.Entry Entry)> Locked => _locked;

    private void Add(Shop.Entry entry)
    {
        _items.AddRange(entry.items);
        _costumes.AddRange(entry.AllCostumes);
        _regularItems.AddRange([.. entry.items, .. entry.randomPerDay]);
        if (entry.randomPerDay is []) return;

        ItemData today = entry.randomPerDay.RandomItem();
        _items.AddRange(entry.randomPerDay.Where(itemData => itemData == today || IsUrgent(itemData)));
    }

    /// <summary>
    /// Whether a quest that soon expires asks for this item. Depending on the random choice, the player might never find it.
    /// </summary>
    private static bool IsUrgent(ItemData itemData) => SystemLocator.QuestSystem.ActiveQuests.OfType<ItemQuestInstance>()
        .Any(quest => quest.Target == itemData && quest.DaysLeft <= UrgentDays);

    /// <summary>Adds a random item or garment of another shop, if it has any in this entry.</summary>
    private void AddRandomFrom(Shop otherShop, int entryIndex)
    {
        bool prefersCostume = Stage.Current.Random.Range(0, 2) == 1;
        if (otherShop.entries.ElementAtOrDefault(entryIndex) is not { } entry) return;

        if (entry.costumes is not [] && (prefersCostume || entry.items is [])) _costumes.Add(entry.costumes.RandomItem());
        else if (entry.items is not []) _items.Add(entry.items.RandomItem());
    }
}
