namespace engine;

/// <summary>What the computer lends the game: folders, the clock, the log. A test lends its own.</summary>
public sealed class Machine
{
    public Log Log { get; init; } = new();

    /// <summary>The folder of authored content, read-only.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The player's own folder: preferences, saves, logs.</summary>
    public required string DataFolder { get; init; }
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Makes chance repeat itself. Without a seed every run differs.</summary>
    public int? Seed { get; init; }
}
