namespace outfit;

/// <summary>The tabs of her wardrobe and of the tailor's shop.</summary>
public enum CostumeCategory { Hair, Baju, Jacket, Celana, KaosKaki, Sepatu, Outfit }
