namespace outfit;

/// <summary>
/// Slots for clothes, each for one piece. <c>Dress</c> is for tops as well as dresses, and <c>Pants</c> also for skirts. Saves
/// contain these names.
/// </summary>
public enum CostumeType { Hair, Dress, Outer, Pants, Sock, Shoes }

/// <summary>Kinds of clothes: hair, top, one-piece dress, jacket, trousers, skirt, socks, shoes.</summary>
public enum CostumeSocket { Rambut, Baju, Terusan, Outer, Celana, Rok, KaosKaki, Sepatu }

/// <summary>Tabs of the wardrobe and of the clothes shops: one for each slot, and one for whole outfits, which isn't in use.</summary>
public enum CostumeCategory { Hair, Baju, Jacket, Celana, KaosKaki, Sepatu, Outfit }

/// <summary>Converts between slots and their tabs, which have the same values.</summary>
internal static class CostumeTypes
{
    public static CostumeCategory ToTab(this CostumeType slot) => (CostumeCategory)slot;
    public static CostumeType ToSlot(this CostumeCategory tab) => (CostumeType)tab;
}
