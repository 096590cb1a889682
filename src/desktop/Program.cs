/*
 * Starts the game on a desktop computer. It reads the options, boots a stage and opens a window,
 * which runs until the player quits or, for a capture, until the timer is ready or gives up. The
 * exit code is 0 after success and 1 after invalid options or a handled error.
 */
using System.Globalization;
using flows;
using localization;
using userInterface;

// Makes number and date formats the same on all computers. A .NET setting can bring back those of the player's country, with
// which the game would not start.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

if (StartOptions.Read(args) is not { } options)
{
    DesktopWindow.ShowError("Pelundi", StartOptions.Usage);
    return 1;
}

using var stage = new Stage(Platform.ForPlayer("Pelundi", options.DataFolder));
stage.Frame.IsFullScreen = options.IsFullScreen;
Booting.Start(stage, options.Language);
if (options.HasConsole) stage.Persistent.Add("Console").Add(new DeveloperConsole(stage.Theme));
// One of the three is enough to begin a new game. Without any, the capture timer gets null instead
// of a quick start.
bool beginsGame = options.Place is not null || options.Time is not null || options.Scene is not null;
QuickStart? quickStart = beginsGame
    ? stage.Persistent.Add("Quick start").Add(new QuickStart(options.Place, options.Time, options.Scene))
    : null;
try
{
    using var window = new DesktopWindow(stage, "Pelundi", options.Size);
    if (options.Capture is not { } file)
    {
        stage.Sounds.OpenDevice();
        window.Run();
        return 0;
    }
    CaptureTimer captureTimer = stage.Persistent.Add("Capture timer").Add(new CaptureTimer(quickStart));
    window.Run(until: () => captureTimer.IsReady || captureTimer.HasGivenUp);
    if (!captureTimer.IsReady) Console.Error.WriteLine("The game did not become playable.");
    // The picture is saved even if the timer gave up, but the exit code is 0 only if both
    // succeeded.
    return window.Capture(file) && captureTimer.IsReady ? 0 : 1;
}
catch (NoScreenException)
{
    BilingualText reason = new(
        "Pelundi butuh layar dengan grafis OpenGL, dan di sini tidak ada. Coba perbarui driver kartu grafismu, ya.",
        "Pelundi needs a screen that can show OpenGL graphics, and found none. A newer driver for your graphics card may help.");
    DesktopWindow.ShowError("Pelundi", reason[options.Language ?? Localization.ChosenLocale]);
    return 1;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
