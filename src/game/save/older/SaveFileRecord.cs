namespace save;

/// <summary>A save of an older version, or an empty slot. Not used by the game.</summary>
public readonly record struct SaveFileRecord
{
    public GlobalSerialize global { get; init; }
    public string? name { get; init; }
    public bool isEmpty { get; init; }
    public string? playerName { get; init; }

    /// <summary>Data of the game's systems, as JSON.</summary>
    public string? systemData { get; init; }
    public string? id { get; init; }

    /// <summary>An empty slot with a new id.</summary>
    public static SaveFileRecord Empty() =>
        new() { name = "EMPTY", isEmpty = true, playerName = UserFile.UnnamedPlayer, id = Guid.NewGuid().ToString() };
}
