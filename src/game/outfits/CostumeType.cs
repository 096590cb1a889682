namespace outfit;

/// <summary>The six things that she wears at once, one piece of each. Saves know these names.</summary>
public enum CostumeType { Hair, Dress, Outer, Pants, Sock, Shoes }

/// <summary>Where on her a piece sits: hair, top, one-piece dress, jacket, trousers, skirt, socks, shoes.</summary>
public enum CostumeSocket { Rambut, Baju, Terusan, Outer, Celana, Rok, KaosKaki, Sepatu }

/// <summary>The tabs of her wardrobe and of the tailor's shop. The first six stand for the types, in their order.</summary>
public enum CostumeCategory { Hair, Baju, Jacket, Celana, KaosKaki, Sepatu, Outfit }
