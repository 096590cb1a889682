namespace online;

/// <summary>
/// Where the game's online data lives, as the player's settings say. They say nothing by default: then
/// <see cref="LocalService"/> answers everything inside the program. A key is never logged and never stored.
/// </summary>
public sealed record Endpoints
{
    /// <summary>The name that every request gives to the store of documents.</summary>
    public const string Cluster = "PelundiCluster";

    /// <summary>What the data API's addresses begin with, up to and with its last slash.</summary>
    public required string BaseUrl { get; init; }
    public required string APIKey { get; init; }

    public bool IsLocal => BaseUrl.StartsWith(LocalService.Address, StringComparison.Ordinal);

    /// <param name="setting">Gives a setting by its name, or null.</param>
    public static Endpoints Read(Func<string, string?> setting) => new()
    {
        BaseUrl = setting("PELUNDI_DATA_API") is { Length: > 0 } address ? address : LocalService.DataAddress,
        APIKey = setting("PELUNDI_DATA_API_KEY") ?? "",
    };
}
