using System.ComponentModel;
using System.Diagnostics;
using System.Reflection;
using System.Runtime.InteropServices;

namespace engine;

/// <summary>Finds out what a real computer has to lend.</summary>
internal static class PlayersComputer
{
    public static Machine Lend(string game, string? dataFolder)
    {
        var log = new Log();
        PrintLog(log);
        string folder = dataFolder ?? Path.Combine(DataFolderOfSystem, game);
        MakeDataFolder(folder, log);
        var machine = new Machine
        {
            Log = log,
            DataFolder = folder,
            Claim = new FolderClaim(folder),
            Version = VersionOfProgram,
            Browser = page => OpenBrowser(page, log),
        };
        foreach (PosixSignal signal in (PosixSignal[])[PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP])
        {
            QuitOn(signal, machine);
        }
        return machine;
    }

    // ~/.local/share or $XDG_DATA_HOME, ~/Library/Application Support, AppData\Local.
    private static string DataFolderOfSystem =>
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);

    // What follows the plus names the commit.
    private static string VersionOfProgram =>
        Assembly.GetEntryAssembly()?
            .GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "0.0.0";

    /// <summary>The system knows which program shows web pages; no command line is involved.</summary>
    private static void OpenBrowser(Uri page, Log log)
    {
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception error)
        {
            log.Warning($"There is no browser for a web page: {error.Message}");
        }
    }

    private static void PrintLog(Log log)
    {
        log.Written += Print;
        void Print(LogLine line)
        {
            try
            {
                Console.Error.WriteLine(line);
            }
            catch (IOException)
            {
                log.Written -= Print; // the console is a file on a full disk, say: she plays on without it
            }
        }
    }

    private static void MakeDataFolder(string folder, Log log)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Error($"Nothing can be kept in {folder}: {error.Message}");
        }
    }

    /// <summary>Logging out, or Ctrl+C on the console, closes the game as its window does. Asked twice, it ends at once.</summary>
    private static void QuitOn(PosixSignal signal, Machine machine)
    {
        var registration = PosixSignalRegistration.Create(signal, asked =>
        {
            asked.Cancel = !machine.IsQuitting;
            machine.Quit();
        });
        machine.Ending += registration.Dispose;
    }
}
