using core;
using userInterface;

namespace online;

/// <summary>
/// Here she reports a fault in a few words. They go on their way with what the <see cref="GameLog"/> remembers, and she
/// plays on at once.
/// </summary>
public sealed class BugReport : ContentView
{
    // One word says too little.
    private const int ShortestTitle = 4;
    private const int LongestTitle = 60;
    private const int LongestDescription = 500;

    private readonly InputField _title;
    private readonly InputField _description;
    private readonly TextButton _sendButton;

    public BugReport(Kit kit)
    {
        _title = new InputField(kit, OnlineTexts.ReportTitle)
        {
            Name = "title",
            Width = Length.Fill,
            MaxLength = LongestTitle,
            Changed = OnTitleChanged,
        };
        _description = new InputField(kit, OnlineTexts.ReportDescription)
        {
            Name = "description",
            Width = Length.Fill,
            MaxLength = LongestDescription,
        };
        _sendButton = new TextButton(kit, OnlineTexts.SendReport, isMain: true)
        {
            Name = "send",
            Width = 344,
            IsEnabled = false,
            Clicked = Send,
            Shortcut = Key.Enter,
        };
        Order = OrderInScene;
        bool isOffline = !WebServices.Endpoints.KeepsReports && !kit.Stage.Machine.HasNetwork();
        Children = [kit.Shade(), LayOut(kit, isOffline ? OnlineTexts.ReportOffline : OnlineTexts.ReportGoesAlong)];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stage.Input.Focused = _title;
    }

    private Panel LayOut(Kit kit, string hint) => new(kit, OnlineTexts.Report, "chat")
    {
        Anchor = Anchor.Middle,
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
                    new Label(hint, kit.Text("small")) { TextAlign = TextAlign.Middle },
                    _sendButton,
                ],
            },
            new CloseButton(kit, UISystem.Panels.Pop) { Name = "close" },
        ],
    };

    private void OnTitleChanged(string title) => _sendButton.IsEnabled = title.Trim().Length >= ShortestTitle;

    private void Send()
    {
        string report = ReportText.Write(_title.Text, _description.Text);
        GoBack();
        WebServices.SendBugReport(report, OnSent, OnFailed, data: null, fileName: null);
    }

    /// <summary>What a lesson has opened stays: she may have no other way on.</summary>
    private static void GoBack()
    {
        if (GLOBAL.InMainMenu) UISystem.Panels.PopAll();
        else if (!GLOBAL.IsScenePlaying) SystemLocator.UISystem.ReturnToHud();
        else while (UISystem.Panels.Top is { IsOverStory: true }) UISystem.Panels.Pop();
    }

    private static void OnFailed(string reason)
    {
        Stage.Current.Log.Warning($"A report was not sent: {reason}");
        ShowMessageRequest.Raise(OnlineTexts.ReportNotSent);
    }

    private static void OnSent()
    {
        GameLog.Clear();
        ShowMessageRequest.Raise(WebServices.Endpoints.KeepsReports
            ? OnlineTexts.ReportKept.GetText(LocalService.ReportsOf(Stage.Current.Machine))
            : OnlineTexts.ReportSent);
    }
}
