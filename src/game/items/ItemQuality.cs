namespace item;

/// <summary>From ordinary to the best; the order is that of worth.</summary>
public enum ItemQuality { Biasa, Bagus, Superior, Premium }
