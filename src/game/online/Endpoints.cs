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

    private readonly Func<string, string?> _readSetting;
    private readonly List<string> _invalidSettings = [];

    private Endpoints(Func<string, string?> readSetting)
    {
        _readSetting = readSetting;
        BaseUrl = ReadFolderAddress("PELUNDI_DATA_API") ?? LocalService.DataAddress;
        APIKey = ReadText("PELUNDI_DATA_API_KEY");
        ServerTimeURL = ReadAddress("PELUNDI_SERVER_TIME") ?? LocalService.TimeAddress;
        ApiKeyServerTime = ReadText("PELUNDI_SERVER_TIME_KEY");
        StorageBaseUrl = ReadFolderAddress("PELUNDI_STORAGE") ?? LocalService.Address + "downloads/";
        BugReportWebhookUrl = ReadAddress("PELUNDI_BUG_REPORTS") ?? LocalService.Address + "bug-reports";
        StorePage = ReadPageAddress("PELUNDI_STORE_PAGE");
        ExitBetaPage = ReadPageAddress("PELUNDI_EXIT_BETA_PAGE");
    }

    /// <summary>Base address of the data API, with a slash at its end.</summary>
    public string BaseUrl { get; }
    /// <summary>Key of the data API, or an empty text if it needs none.</summary>
    public string APIKey { get; }

    /// <summary>Address of the service that tells the date and time, without its key.</summary>
    public string ServerTimeURL { get; }
    /// <summary>Key of the service that tells the date and time, or an empty text if it needs none.</summary>
    public string ApiKeyServerTime { get; }

    /// <summary>Base address of downloads, with a slash at its end.</summary>
    public string StorageBaseUrl { get; }

    /// <summary>Address to which bug reports are sent. It may contain a secret, so it must not be logged.</summary>
    public string BugReportWebhookUrl { get; }

    /// <summary>Page where the player gets a newer version of the game, or null.</summary>
    public string? StorePage { get; }

    /// <summary>Page where the player leaves the beta test, or null.</summary>
    public string? ExitBetaPage { get; }

    /// <summary>
    /// Names of the settings with an invalid address. Requests to these services fail with a message; pages count as not set.
    /// </summary>
    public IReadOnlyList<string> InvalidSettings => _invalidSettings;

    /// <summary>Whether saved games are kept on this computer.</summary>
    public bool IsLocal => IsLocalService(BaseUrl);

    /// <summary>Whether downloads come from the game's own content.</summary>
    public bool HasLocalDownloads => IsLocalService(StorageBaseUrl);

    /// <summary>Whether bug reports are kept on this computer.</summary>
    public bool HasLocalReports => IsLocalService(BugReportWebhookUrl);

    /// <summary>All values that must not appear in logs or reports.</summary>
    internal IEnumerable<string> Secrets => [APIKey, ApiKeyServerTime, .. HasLocalReports ? [] : (string[])[BugReportWebhookUrl]];

    /// <param name="readSetting">Returns a setting by its name, or null.</param>
    public static Endpoints Read(Func<string, string?> readSetting) => new(readSetting);

    /// <summary>Whether the <see cref="LocalService"/> answers this address.</summary>
    internal static bool IsLocalService(string url) => url.StartsWith(LocalService.Address, StringComparison.Ordinal);

    /// <summary>Whether keys and saves may be sent to this address: by HTTPS, or to this computer.</summary>
    internal static bool IsSafe(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address)
        && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback));

    private string ReadText(string name) => _readSetting(name)?.Trim() ?? "";

    // An invalid address, or a key without an address, makes the requests fail. If the local service answered instead, the player
    // would start without the saves that are on the server.
    private string? ReadAddress(string name)
    {
        string address = ReadText(name);
        if (address == "" && ReadText(name + "_KEY") == "") return null;
        if (!IsLocalService(address) && !IsSafe(address)) _invalidSettings.Add(name);
        return address;
    }

    private string? ReadFolderAddress(string name) => ReadAddress(name) is { } address ? address.TrimEnd('/') + "/" : null;

    private string? ReadPageAddress(string name) => ReadAddress(name) is { } address && IsSafe(address) ? address : null;
}
