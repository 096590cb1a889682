namespace item;

/// <summary>Knows everything that can be owned, and makes the pieces of it. The front door of this folder.</summary>
public static class ItemDatabase
{
    public static ItemData? GetItemData(int id) => null;
    public static IItem? CreateItem(ItemData? data, ItemQuality quality) => null;
    public static IItem? CreateItem(int id, ItemQuality quality) => CreateItem(GetItemData(id), quality);
    public static void ReleaseItem(IItem? item) { }
}
