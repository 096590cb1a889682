namespace item;

/// <summary>Quality of an item, from ordinary to best.</summary>
public enum ItemQuality { Biasa, Bagus, Superior, Premium }
