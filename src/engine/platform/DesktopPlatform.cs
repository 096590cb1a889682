using System.ComponentModel;
using System.Diagnostics;
using System.Reflection;
using System.Runtime.InteropServices;

namespace engine;

/// <summary>Creates the <see cref="Platform"/> of a real computer.</summary>
internal static class DesktopPlatform
{
    public static Platform Create(string game, string? dataFolder)
    {
        var log = new Log();
        PrintLogToConsole(log);
        string folder = dataFolder ?? Path.Combine(SystemDataFolder, game);
        CreateDataFolder(folder, log);
        var platform = new Platform
        {
            Log = log,
            DataFolder = folder,
            InstanceLock = new SingleInstanceLock(folder),
            Version = ProgramVersion,
            OpenBrowser = page => OpenBrowser(page, log),
        };
        foreach (PosixSignal signal in (PosixSignal[])[PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP])
        {
            QuitOn(signal, platform);
        }
        return platform;
    }

    // Linux: ~/.local/share or $XDG_DATA_HOME. macOS: ~/Library/Application Support. Windows: AppData\Local.
    private static string SystemDataFolder =>
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);

    // Without the commit, which follows a plus sign.
    private static string ProgramVersion =>
        Assembly.GetEntryAssembly()?
            .GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "0.0.0";

    /// <summary>Opens a web page with the system's default browser.</summary>
    private static void OpenBrowser(Uri page, Log log)
    {
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception error)
        {
            log.Warning($"The browser could not be opened: {error.Message}");
        }
    }

    private static void PrintLogToConsole(Log log)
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
                // The console may be a file on a full disk, for example. The game continues without it.
                log.Written -= Print;
            }
        }
    }

    private static void CreateDataFolder(string folder, Log log)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Error($"The data folder {folder} cannot be created: {error.Message}");
        }
    }

    /// <summary>
    /// Quits the game, without asking the player, when this signal arrives, as for a logout or Ctrl+C. A second signal ends the
    /// process at once.
    /// </summary>
    private static void QuitOn(PosixSignal signal, Platform platform)
    {
        var registration = PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = !platform.IsQuitting;
            platform.Quit();
        });
        platform.Ending += registration.Dispose;
    }
}
