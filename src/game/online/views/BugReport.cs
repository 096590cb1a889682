/*
 * Collects a title and a description, joins them into one report text and hands it to
 * `WebServices`. Send closes the panel before the request starts, so the outcome reaches the
 * player as a separate message, raised by one of two static callbacks. Success clears the game
 * log, while failure keeps it for another attempt.
 */
using core;
using userInterface;

namespace online;

/// <summary>
/// Panel for reporting a bug. It sends the player's text and the end of the <see cref="GameLog"/> in the background.
/// </summary>
public sealed class BugReport : ContentView
{
    // In characters. A single word isn't enough.
    private const int MinTitleLength = 4;
    private const int MaxTitleLength = 60;
    private const int MaxDescriptionLength = 500;

    private readonly InputField _title;
    private readonly InputField _description;
    private readonly TextButton _sendButton;

    public BugReport(UITheme theme)
    {
        _title = new InputField(theme, OnlineTexts.ReportTitle)
        {
            Name = "title",
            Width = Length.Fill,
            MaxLength = MaxTitleLength,
            Changed = OnTitleChanged,
        };
        _description = new InputField(theme, OnlineTexts.ReportDescription)
        {
            Name = "description",
            Width = Length.Fill,
            MaxLength = MaxDescriptionLength,
        };
        // Starts disabled because the title is still empty; from then on, only `OnTitleChanged`
        // switches it.
        _sendButton = new TextButton(theme, OnlineTexts.SendReport, isMain: true)
        {
            Name = "send",
            Width = 344,
            IsEnabled = false,
            Clicked = Send,
            Shortcut = Key.Enter,
        };
        Order = OrderInCutscene;
        // Chooses only the hint. Reports kept on this computer need no network, so its absence
        // matters only without them. The button doesn't depend on this, and the check isn't
        // repeated while the panel is open.
        bool isOffline = !WebServices.Endpoints.HasLocalReports && !theme.Stage.Platform.HasNetwork();
        Children = [theme.CreateBackdrop(), LayOut(theme, isOffline ? OnlineTexts.ReportOffline : OnlineTexts.ReportPrivacy)];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stage.Input.Focused = _title;
    }

    private PaperWindow LayOut(UITheme theme, string hint) => new(theme, OnlineTexts.Report, "chat")
    {
        Anchor = Anchor.Center,
        Width = 960,
        Children =
        [
            new Column
            {
                Width = Length.Fill,
                Spacing = 28,
                Align = Anchor.Top,
                Children =
                [
                    _title,
                    _description,
                    new Label(hint, theme.Style("small")) { TextAlign = TextAlign.Center },
                    _sendButton,
                ],
            },
            new CloseButton(theme, UISystem.Panels.Pop) { Name = "close" },
        ],
    };

    /// <summary>
    /// Spaces around the title don't count: " ab " leaves 2 characters and keeps the button off,
    /// "door" has 4 and enables it. The description may stay empty.
    /// </summary>
    private void OnTitleChanged(string title) => _sendButton.IsEnabled = title.Trim().Length >= MinTitleLength;

    private void Send()
    {
        // Read the fields before closing the panel; after that, only this string is needed.
        string report = BugReportText.Write(_title.Text, _description.Text);
        ClosePanels();
        WebServices.SendBugReport(report, OnSent, OnFailed, data: null, fileName: null);
    }

    /// <summary>
    /// Closes the panel and those below it, but not those that a tutorial has opened: the player might be stuck without them.
    /// </summary>
    private static void ClosePanels()
    {
        // During a scene, closing goes from the top down and stops at the first panel that isn't
        // over the cutscene, or when none is left, since null doesn't match the pattern.
        if (GLOBAL.InMainMenu)
        {
            UISystem.Panels.PopAll();
        }
        else if (GLOBAL.IsScenePlaying)
        {
            while (UISystem.Panels.Top is { IsOverCutscene: true }) UISystem.Panels.Pop();
        }
        else
        {
            SystemLocator.UISystem.ReturnToHud();
        }
    }

    /// <summary>
    /// The reason goes only to the log; the player sees a general message.
    /// </summary>
    private static void OnFailed(string reason)
    {
        Stage.Current.Log.Warning($"A report was not sent: {reason}");
        ShowMessageRequest.Raise(OnlineTexts.ReportNotSent);
    }

    private static void OnSent()
    {
        // Keeps the next report from repeating entries that were already delivered.
        GameLog.Clear();
        ShowMessageRequest.Raise(WebServices.Endpoints.HasLocalReports
            ? OnlineTexts.ReportSavedLocally.GetText(LocalService.ReportFolder(Stage.Current.Platform))
            : OnlineTexts.ReportSent);
    }
}
