namespace outfit;

/// <summary>Where on her a piece sits: hair, top, one-piece dress, jacket, trousers, skirt, socks, shoes.</summary>
public enum CostumeSocket { Rambut, Baju, Terusan, Outer, Celana, Rok, KaosKaki, Sepatu }
