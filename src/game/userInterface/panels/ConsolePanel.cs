/*
 * Mirrors GLOBAL.ConsoleText in a scrollable label while the panel is visible. PanelLoader calls
 * Show and Hide as the panel is opened, covered, uncovered and closed, and these attach and detach
 * the listener.
 */
using core;

namespace userInterface;

/// <summary>Panel with the latest log messages, newest first. Developers open it by the command CONSOLE.</summary>
public sealed class ConsolePanel : ContentView
{
    private readonly Label _text;

    public ConsolePanel(UITheme theme)
    {
        _text = new Label("", theme.Style("small")) { Name = "lines", IsLiteral = true };
        var list = new ScrollArea { Width = 1500, Height = 760, Children = [_text] };
        Children =
        [
            theme.CreateBackdrop(),
            new PaperWindow(theme, MenuTexts.Console, "settings", isIndigo: true)
            {
                Anchor = Anchor.Center,
                Children =
                [
                    new Row { Spacing = 24, Children = [list, new Scroller(theme, list) { Height = 760 }] },
                    new CloseButton(theme, UISystem.Panels.Pop) { Name = "close" },
                ],
            },
        ];
    }

    public override void Show()
    {
        GameEvents.ConsoleTextChanged += UpdateText;
        // Catches up on changes made while the panel was hidden and not subscribed.
        UpdateText();
        base.Show();
    }

    public override void Hide()
    {
        // Without this, the event would still call the panel after its destruction, and each
        // uncovering would add another subscription.
        GameEvents.ConsoleTextChanged -= UpdateText;
        base.Hide();
    }

    private void UpdateText() => _text.Text = GLOBAL.ConsoleText;
}
