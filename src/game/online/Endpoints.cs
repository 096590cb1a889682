namespace online;

/// <summary>
/// Where the game's online data lives, as the player's settings say. They say nothing by default: then
/// <see cref="LocalService"/> answers everything inside the program.
/// </summary>
/// <remarks>Not a record: that would print the keys wherever it is logged.</remarks>
public sealed class Endpoints
{
    /// <summary>The name that every request gives to the store of documents.</summary>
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

    /// <summary>What the data API's addresses begin with, up to and with its last slash.</summary>
    public string BaseUrl { get; }
    public string APIKey { get; }

    /// <summary>Without the key, which the request adds.</summary>
    public string ServerTimeURL { get; }
    public string ApiKeyServerTime { get; }

    /// <summary>What the addresses of downloads begin with, up to and with its last slash.</summary>
    public string StorageBaseUrl { get; }

    /// <summary>Holds a secret itself.</summary>
    public string BugReportWebhookUrl { get; }

    /// <summary>Where she gets a newer version of the game, or null.</summary>
    public string? StorePage { get; }

    /// <summary>Where she ends her part in the test of the game, or null.</summary>
    public string? ExitBetaPage { get; }

    /// <summary>The names of settings that hold no address which the game may use. What they stand for fails with a message.</summary>
    public IReadOnlyList<string> Unusable => _unusable;

    /// <summary>Her saves are kept inside the program.</summary>
    public bool IsLocal => IsInside(BaseUrl);

    /// <summary>What others download lies on this computer already.</summary>
    public bool KeepsDownloads => IsInside(StorageBaseUrl);

    /// <summary>Her reports of faults stay on this computer.</summary>
    public bool KeepsReports => IsInside(BugReportWebhookUrl);

    /// <summary>What nobody but a server may read.</summary>
    internal IEnumerable<string> Secrets => [APIKey, ApiKeyServerTime, .. KeepsReports ? [] : (string[])[BugReportWebhookUrl]];

    /// <param name="setting">Gives a setting by its name, or null.</param>
    public static Endpoints Read(Func<string, string?> setting) => new(setting);

    /// <summary>Whether <see cref="LocalService"/> answers there.</summary>
    internal static bool IsInside(string url) => url.StartsWith(LocalService.Address, StringComparison.Ordinal);

    /// <summary>Whether a key and a save may be sent there: to another computer only where nobody can read along.</summary>
    internal static bool IsSafe(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address)
        && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback));

    private string TextIn(string name) => _setting(name)?.Trim() ?? "";

    // An address that cannot be used, or is missing beside its key, makes its requests fail. With the local service in its
    // place she would play on without the saves that she has elsewhere.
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
