namespace userInterface;

/// <summary>Asks her something that she answers with yes or no.</summary>
public sealed class PopUpQuestion : PopUpView
{
    private readonly Label _text;
    private Action? _yes;
    private Action? _no;

    public PopUpQuestion(Kit kit)
    {
        _text = new Label("", kit.Text("speech")) { TextAlign = TextAlign.Middle };
        Window = new Note(kit)
        {
            Width = 1008,
            Children =
            [
                new Column
                {
                    Width = Length.Fill,
                    Spacing = 40,
                    Align = Anchor.Top,
                    Children =
                    [
                        _text,
                        new Row
                        {
                            Spacing = 24,
                            Children =
                            [
                                new TextButton(kit, MenuTexts.No) { Name = "no", Width = 344, Clicked = OnNo },
                                new TextButton(kit, MenuTexts.Yes, isMain: true) { Name = "yes", Width = 344, Clicked = OnYes, Shortcut = Key.Enter },
                            ],
                        },
                    ],
                },
                new CloseButton(kit, Hide) { Name = "close" },
            ],
        };
        Children = [kit.Shade(), Window];
    }

    public PopUpQuestion Set(string question, Action? yes, Action? no, Action? close)
    {
        Serve(() => (_text.Text, _yes, _no) = (question, yes, no), close);
        return this;
    }

    private void OnYes() => Leave(_yes);
    private void OnNo() => Leave(_no);
}
