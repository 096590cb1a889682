/*
 * Lists pages for posters, a banner and the bug report, each set up by a callback that first uses
 * startAt to bring the game to a place and time. The advertisement pages switch AdSystem on only
 * while they provoke an advertisement, and off again afterwards. The report pages build on each
 * other: Send calls Report to open and fill the form, clicks the button and steps frames until a
 * message appears.
 */
using ads;
using core;
using gameEvent;
using online;
using userInterface;

namespace pictures;

/// <summary>Advertisements of the villagers, and the panel for bug reports.</summary>
internal sealed class PosterPages(Stage stage, Action<string, string> startAt)
{
    public ScreenshotPage[] All =>
    [
        new("advertisement", _ => ShowPoster("kursi"), Seconds: 2),
        new("hud-banner", _ => ShowBanner(), Seconds: 5),
        new("report", _ => Report("Eni duduk di kursi nomor 7")),
        new("report-empty", _ => Report("")),
        new("report-kept", _ => Send()),
    ];

    /// <summary>Requests advertisements, which are chosen at random, until the one with this name is shown.</summary>
    private void ShowPoster(string name)
    {
        startAt("Gym", "08:30");
        AdSystem.IsEnabled = true;
        // Each round clears the events, resets the advertisements and requests one again. The test
        // compares only the end of the picture's name, so a folder or number before "kursi" does
        // not matter. The loop ends only on a match, so the name must belong to a poster that can
        // be drawn.
        do
        {
            EVENT.ClearAll();
            SystemLocator.Get<AdSystem>()!.NewGame();
            _ = RewardedAdRequestEvent.Request();
        }
        while (!((Image)stage.Canvases.Find("poster")!).Source!.Picture.Name.EndsWith(name));
        AdSystem.IsEnabled = false;
    }

    private void ShowBanner()
    {
        startAt("Area 2", "08:30");
        SystemLocator.Get<AdSystem>()!.Clear();
        AdSystem.IsEnabled = true;
        SystemLocator.UISystem.ReturnToHud();
        AdSystem.IsEnabled = false;
    }

    private void Report(string title)
    {
        startAt("Area 2", "08:30");
        UISystem.Panels.Push<BugReport>();
        // A frame is stepped between pushing the panel and looking up its title field, as the
        // lookup must not return null.
        stage.StepFrames();
        ((InputField)stage.Canvases.Find("title")!).Text = title;
    }

    private void Send()
    {
        Report("Eni duduk di kursi nomor 7");
        ((TextButton)stage.Canvases.Find("send")!).Click();
        while (stage.Canvases.Find("message") is null) stage.StepFrames();
    }
}
