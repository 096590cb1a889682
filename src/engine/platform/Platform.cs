using System.Net.NetworkInformation;

namespace engine;

/// <summary>
/// Platform services for the game: folders, clock, log, <see cref="Preferences"/>, clipboard, and events for low memory and the
/// end of the game. Tests create their own.
/// </summary>
public sealed class Platform
{
    private readonly MemoryWatch _memory = new();
    private bool _hasEnded;

    public Log Log { get; init; } = new();

    /// <summary>Folder of authored content, read-only.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The player's own folder: preferences, saves, logs.</summary>
    public required string DataFolder { get; init; }
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Seed for random numbers. Without one, every run differs.</summary>
    public int? Seed { get; init; }

    /// <summary>
    /// Deterministic mode for tests: <see cref="BackgroundWork"/> runs within the frame. So the same seed plays the same game,
    /// however busy the computer is.
    /// </summary>
    public bool IsSynchronous { get; init; }

    /// <summary>
    /// Returns a setting by its name, or null. Read from environment variables, since some settings are secret keys.
    /// </summary>
    public Func<string, string?> Setting { get; init; } = Environment.GetEnvironmentVariable;

    /// <summary>Version of the game as players see it, such as 1.2.0.</summary>
    public string Version { get; init; } = "0.0.0";

    /// <summary>Whether another instance of the game uses the data folder. This one must not write anything there.</summary>
    public bool IsDataFolderInUse => InstanceLock is { IsTaken: true };

    public Preferences Preferences =>
        field ??= new Preferences(Path.Combine(DataFolder, "preferences.json"), Log, isReadOnly: IsDataFolderInUse);
    public Clipboard Clipboard { get; set; } = new();

    /// <summary>Opens a web page in the player's browser. Does nothing by default, as in tests.</summary>
    public Action<Uri> OpenBrowser { private get; init; } = static _ => { };

    /// <summary>Whether any network is available, even a local one without internet.</summary>
    public Func<bool> HasNetwork { get; init; } = NetworkInterface.GetIsNetworkAvailable;

    /// <summary>Whether the game has asked to end. The window then closes after this frame.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>
    /// Raised when the player wants to quit, by a button or by closing the window. The listener may ask for confirmation, and
    /// then calls <see cref="Quit"/>.
    /// </summary>
    public event Action? QuitRequested;

    /// <summary>Raised once when the game ends, also when the window is closed.</summary>
    public event Action? Ending;

    /// <summary>Raised when memory becomes scarce. Listeners should free their caches.</summary>
    public event Action? MemoryLow;

    /// <summary>Creates the services of the player's own computer. The log is also written to the console.</summary>
    /// <param name="game">Name of the data folder, within the system's folder for application data.</param>
    /// <param name="dataFolder">Path of another data folder to use instead.</param>
    public static Platform ForPlayer(string game, string? dataFolder = null) => DesktopPlatform.Create(game, dataFolder);

    /// <summary>
    /// Whether files can be written to the <see cref="DataFolder"/>. Slow, since it writes a file of a few kilobytes.
    /// </summary>
    public bool CanWriteFiles()
    {
        string testFile = Path.Combine(DataFolder, "write-test.tmp");
        try
        {
            AtomicFile.Write(testFile, new byte[16 << 10]);
            File.Delete(testFile);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Files cannot be written to {DataFolder}: {error.Message}");
            return false;
        }
    }

    public void Quit() => IsQuitting = true;

    /// <summary>Ends the game, unless <see cref="QuitRequested"/> has a listener that decides.</summary>
    public void RequestQuit()
    {
        if (QuitRequested is null) Quit();
        else QuitRequested.RaiseSafely(Log);
    }

    /// <summary>Opens a web page in the player's browser. Other addresses are refused, since they could start a program.</summary>
    public void OpenPage(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out Uri? page) && page.Scheme is "http" or "https") OpenBrowser(page);
        else Log.Warning("An address was not opened, because it is not that of a web page.");
    }

    internal SingleInstanceLock? InstanceLock { get; init; }

    internal void Advance(float seconds)
    {
        Preferences.Advance(seconds);
        if (_memory.DetectShortage()) MemoryLow.RaiseSafely(Log);
    }

    internal void End()
    {
        if (_hasEnded) return;
        _hasEnded = true;
        Ending.RaiseSafely(Log);
    }

    /// <summary>Saves the preferences and releases the data folder for other instances. Called last.</summary>
    internal void Close()
    {
        Preferences.Save();
        InstanceLock?.Dispose();
    }
}
