namespace item;

/// <summary>From ordinary to best.</summary>
public enum ItemQuality { Biasa, Bagus, Superior, Premium }
