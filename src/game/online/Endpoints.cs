namespace online;

/// <summary>
/// Addresses and keys of the game's online services, from environment settings. By default there are none, and the
/// <see cref="LocalService"/> inside the program answers all requests.
/// </summary>
/// <remarks>Not a record, since its ToString would write the keys to logs.</remarks>
public sealed class Endpoints
{
    /// <summary>Name of the data source in each request to the data API.</summary>
    public const string Cluster = "PelundiCluster";

    private readonly Func<string, string?> _setting;
    private readonly List<string> _unusable = [];

    private Endpoints(Func<string, string?> setting)
    {
        _setting = setting;
        BaseUrl = FolderIn("PELUNDI_DATA_API") ?? LocalService.DataAddress;
        APIKey = TextIn("PELUNDI_DATA_API_KEY");
        ServerTimeURL = AddressIn("PELUNDI_SERVER_TIME") ?? LocalService.TimeAddress;
        ApiKeyServerTime = TextIn("PELUNDI_SERVER_TIME_KEY");
        StorageBaseUrl = FolderIn("PELUNDI_STORAGE") ?? LocalService.Address + "downloads/";
        BugReportWebhookUrl = AddressIn("PELUNDI_BUG_REPORTS") ?? LocalService.Address + "bug-reports";
        StorePage = PageIn("PELUNDI_STORE_PAGE");
        ExitBetaPage = PageIn("PELUNDI_EXIT_BETA_PAGE");
    }

    /// <summary>Base address of the data API, with a slash at its end.</summary>
    public string BaseUrl { get; }
    public string APIKey { get; }

    /// <summary>Without the key, which is added to each request.</summary>
    public string ServerTimeURL { get; }
    public string ApiKeyServerTime { get; }

    /// <summary>Base address of downloads, with a slash at its end.</summary>
    public string StorageBaseUrl { get; }

    /// <summary>Contains a secret, like many webhook addresses.</summary>
    public string BugReportWebhookUrl { get; }

    /// <summary>Page where the player gets a newer version of the game, or null.</summary>
    public string? StorePage { get; }

    /// <summary>Page where the player leaves the beta test, or null.</summary>
    public string? ExitBetaPage { get; }

    /// <summary>Names of the settings with an invalid address. Requests to these services fail with a message.</summary>
    public IReadOnlyList<string> Unusable => _unusable;

    /// <summary>Whether saved games are kept on this computer.</summary>
    public bool IsLocal => IsInside(BaseUrl);

    /// <summary>Whether downloads come from the game's own content.</summary>
    public bool KeepsDownloads => IsInside(StorageBaseUrl);

    /// <summary>Whether bug reports are kept on this computer.</summary>
    public bool KeepsReports => IsInside(BugReportWebhookUrl);

    /// <summary>All values that must not appear in logs or reports.</summary>
    internal IEnumerable<string> Secrets => [APIKey, ApiKeyServerTime, .. KeepsReports ? [] : (string[])[BugReportWebhookUrl]];

    /// <param name="setting">Returns a setting by its name, or null.</param>
    public static Endpoints Read(Func<string, string?> setting) => new(setting);

    /// <summary>Whether the <see cref="LocalService"/> answers this address.</summary>
    internal static bool IsInside(string url) => url.StartsWith(LocalService.Address, StringComparison.Ordinal);

    /// <summary>Whether keys and saves may be sent to this address: by HTTPS, or to this computer.</summary>
    internal static bool IsSafe(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address)
        && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback));

    private string TextIn(string name) => _setting(name)?.Trim() ?? "";

    // An invalid address, or a key without an address, makes the requests fail. With the local service as a replacement, the
    // player would continue without the saves on the server.
    private string? AddressIn(string name)
    {
        string address = TextIn(name);
        if (address == "" && TextIn(name + "_KEY") == "") return null;
        if (!IsInside(address) && !IsSafe(address)) _unusable.Add(name);
        return address;
    }

    private string? FolderIn(string name) => AddressIn(name) is { } address ? address.TrimEnd('/') + "/" : null;

    private string? PageIn(string name) => AddressIn(name) is { } address && IsSafe(address) ? address : null;
}
