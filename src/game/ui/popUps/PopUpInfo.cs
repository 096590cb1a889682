namespace userInterface;

/// <summary>Tells her something.</summary>
public sealed class PopUpInfo : PopUpView
{
    private readonly Label _text;

    public PopUpInfo(Kit kit)
    {
        _text = new Label("", kit.Text("speech")) { TextAlign = TextAlign.Middle };
        Window = new Note(kit)
        {
            Width = 1008,
            Children =
            [
                new Column { Width = Length.Fill, Spacing = 40, Align = Anchor.Top, Children = [_text, new TextButton(kit, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = Hide, Shortcut = Key.Enter }] },
                new CloseButton(kit, Hide) { Name = "close" },
            ],
        };
        Children = [kit.Shade(), Window];
    }

    /// <param name="text">What she reads.</param>
    /// <param name="close">Runs when she has closed it.</param>
    public PopUpInfo Set(string text, Action? close = null)
    {
        Serve(() => _text.Text = text, close);
        return this;
    }
}
