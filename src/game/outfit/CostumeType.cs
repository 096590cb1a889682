namespace outfit;

/// <summary>
/// Slots for clothes, each for one piece. <c>Dress</c> is for tops as well as dresses, and <c>Pants</c> also for skirts. Saves
/// contain these names.
/// </summary>
public enum CostumeType { Hair, Dress, Outer, Pants, Sock, Shoes }

/// <summary>Kinds of clothes: hair, top, one-piece dress, jacket, trousers, skirt, socks, shoes.</summary>
public enum CostumeSocket { Rambut, Baju, Terusan, Outer, Celana, Rok, KaosKaki, Sepatu }

/// <summary>Tabs of the wardrobe and of the clothes shops. The first six have the values of <see cref="CostumeType"/>.</summary>
public enum CostumeCategory { Hair, Baju, Jacket, Celana, KaosKaki, Sepatu, Outfit }
