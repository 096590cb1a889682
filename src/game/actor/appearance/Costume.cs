namespace actor;

/// <summary>Layers of clothes, from back to front. Hair also has a part behind all other layers.</summary>
public enum CostumeLayer { Socks, Shoes, Trousers, Skirt, Top, Dress, Outer, Hair }

/// <summary>Describes how one of the player character's costumes is drawn.</summary>
public sealed record Costume
{
    public required int Id { get; init; }

    /// <summary>Layer on which the costume is worn.</summary>
    public required CostumeLayer Worn { get; init; }

    /// <summary>Name of its <c>*.part</c> files, without the letter for the body.</summary>
    public required string Part { get; init; }
    public required Dictionary<string, string> Colours { get; init; }

    /// <summary>Square section of the portrait that the icon shows: x, y, side.</summary>
    public required float[] View { get; init; }
}
