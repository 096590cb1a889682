using System.Net.NetworkInformation;
using System.Text;

namespace engine;

/// <summary>
/// What the computer lends the game: folders, the clock, the log, <see cref="Preferences"/>, the clipboard; and word
/// when its memory runs out or the game ends. A test lends its own.
/// </summary>
public sealed class Machine
{
    private readonly MemoryWatch _memory = new();
    private bool _hasEnded;

    public Log Log { get; init; } = new();

    /// <summary>The folder of authored content, read-only.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The player's own folder: preferences, saves, logs.</summary>
    public required string DataFolder { get; init; }
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Makes chance repeat itself. Without a seed every run differs.</summary>
    public int? Seed { get; init; }

    /// <summary>
    /// Nobody waits for the next frame, as in a test: what the <see cref="Background"/> does for others is done in the frame itself.
    /// So the same seed makes the same game, however busy the computer is.
    /// </summary>
    public bool IsPatient { get; init; }

    /// <summary>Gives what the player has set for her games by name, or null: from the environment, since a key may be among it.</summary>
    public Func<string, string?> Setting { get; init; } = Environment.GetEnvironmentVariable;

    /// <summary>The game's version as players read it, such as 1.2.0.</summary>
    public string Version { get; init; } = "0.0.0";

    /// <summary>Another run of the game is using the data folder. This one must leave everything there alone.</summary>
    public bool IsSecondRun => Claim is { IsRefused: true };

    public Preferences Preferences => field ??= new Preferences(Path.Combine(DataFolder, "preferences.json"), Log, isOthers: IsSecondRun);
    public Clipboard Clipboard { get; set; } = new();

    /// <summary>Shows a page to the player. Without a window there is nobody to see it.</summary>
    public Action<Uri> Browser { private get; init; } = static _ => { };

    /// <summary>Whether any network can be reached, be it only the one at home.</summary>
    public Func<bool> HasNetwork { get; init; } = NetworkInterface.GetIsNetworkAvailable;

    /// <summary>The game has asked to end. It does so when the window closes, which it does after this frame.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>
    /// She wants to leave, by a button or by closing the window. Whoever asks her first calls <see cref="Quit"/> when she is sure.
    /// </summary>
    public event Action? QuitAsked;

    /// <summary>The game ends: raised once, also when the window is closed.</summary>
    public event Action? Ending;

    /// <summary>Memory has become scarce: whoever keeps things only for speed lets them go.</summary>
    public event Action? MemoryLow;

    /// <summary>The player's own computer. The log is also written on the console.</summary>
    /// <param name="game">Names the folder in which the system keeps the data of its programs.</param>
    /// <param name="dataFolder">Another folder in place of that one.</param>
    public static Machine ForPlayer(string game, string? dataFolder = null) => PlayersComputer.Lend(game, dataFolder);

    /// <summary>Small files could be kept there, but no database.</summary>
    public bool IsFolderTooDeep => IsTooDeep(Path.GetFullPath(DataFolder));

    /// <summary>Whether the <see cref="DataFolder"/> takes a file of a few kilobytes. Tries it, which takes its time.</summary>
    public bool CanKeepFiles()
    {
        string trial = Path.Combine(DataFolder, "trial.tmp");
        try
        {
            if (IsFolderTooDeep) throw new PathTooLongException("its path is too long");
            WholeFile.Write(trial, new byte[16 << 10]);
            File.Delete(trial);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Nothing can be kept in {DataFolder}: {error.Message}");
            return false;
        }
    }

    public void Quit() => IsQuitting = true;

    /// <summary>Ends the game, unless somebody has a question first.</summary>
    public void AskToQuit()
    {
        if (QuitAsked is null) Quit();
        else QuitAsked.Tell(Log);
    }

    /// <summary>Opens a page in the player's browser. What is no web page, such as a program on this computer, is refused.</summary>
    public void OpenPage(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out Uri? page) && page.Scheme is "http" or "https") Browser(page);
        else Log.Warning("An address that leads to no web page was not opened.");
    }

    internal FolderClaim? Claim { get; init; }

    internal void Advance(float seconds)
    {
        Preferences.Advance(seconds);
        if (_memory.HasBecomeScarce()) MemoryLow.Tell(Log);
    }

    internal void End()
    {
        if (_hasEnded) return;
        _hasEnded = true;
        Ending.Tell(Log);
    }

    /// <summary>Nothing of the game is left: another run may have the folder.</summary>
    internal void Close()
    {
        Preferences.Save();
        Claim?.Dispose();
    }

    // Windows opens no path of more than 259 letters, and each save needs a journal for a moment. Elsewhere it is SQLite that
    // opens none of more than 504 bytes, and the name of its journal does not count.
    private static bool IsTooDeep(string folder) => OperatingSystem.IsWindows()
        ? folder.Length + @"\saves.db-journal".Length > 259
        : Encoding.UTF8.GetByteCount(folder) + "/saves.db".Length > 504;
}
