/*
 * Shows GLOBAL.ConsoleText in a scrolling label and keeps it current while the panel is open. Show
 * subscribes to the change event and Hide unsubscribes, so the two must be called in pairs: a
 * second Show without a Hide would leave a handler behind.
 */
using core;

namespace userInterface;

/// <summary>What the log has said, the last line first, for developers: the command CONSOLE opens it.</summary>
public sealed class ConsolePanel : ContentView
{
    private readonly Label _text;

    public ConsolePanel(Kit kit)
    {
        _text = new Label("", kit.Text("small")) { Name = "lines", IsLiteral = true };
        var list = new ScrollArea { Width = 1500, Height = 760, Children = [_text] };
        Children =
        [
            kit.Shade(),
            new Panel(kit, MenuTexts.Console, "settings", isIndigo: true)
            {
                Anchor = Anchor.Middle,
                Children =
                [
                    new Row { Spacing = 24, Children = [list, new Scroller(kit, list) { Height = 760 }] },
                    new CloseButton(kit, UISystem.Panels.Pop) { Name = "close" },
                ],
            },
        ];
    }

    public override void Show()
    {
        GameEvents.ConsoleTextChanged += Write;
        // The event tells only of later changes, so what was logged before has to be fetched once
        // here.
        Write();
        base.Show();
    }

    public override void Hide()
    {
        GameEvents.ConsoleTextChanged -= Write;
        base.Hide();
    }

    private void Write() => _text.Text = GLOBAL.ConsoleText;
}
