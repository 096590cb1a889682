namespace save;

/// <summary>A saved game of an older version, or a place for one.</summary>
public readonly record struct SaveFileRecord
{
    public GlobalSerialize global { get; init; }
    public string? name { get; init; }
    public bool isEmpty { get; init; }
    public string? playerName { get; init; }

    /// <summary>What the game's systems kept, as JSON.</summary>
    public string? systemData { get; init; }
    public string? id { get; init; }

    /// <summary>A free place, with an id of its own.</summary>
    public static SaveFileRecord Empty() => new() { name = "EMPTY", isEmpty = true, playerName = "Player", id = Guid.NewGuid().ToString() };
}
