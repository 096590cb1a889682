namespace actor;

/// <summary>Where a costume is worn, lowest layer first. A part of the hair also hangs behind all others.</summary>
public enum CostumeLayer { Socks, Shoes, Trousers, Skirt, Top, Dress, Outer, Hair }

/// <summary>How one piece of the player's wardrobe is drawn.</summary>
public sealed record Costume
{
    public required int Id { get; init; }
    public required CostumeLayer Worn { get; init; }
    public required string Part { get; init; }
    public required Dictionary<string, string> Colours { get; init; }

    /// <summary>The square of the portrait that its icon shows: x, y, side.</summary>
    public required float[] View { get; init; }
}
