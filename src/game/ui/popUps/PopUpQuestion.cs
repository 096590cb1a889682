namespace userInterface;

/// <summary>Asks her something that she answers with yes or no.</summary>
public sealed class PopUpQuestion : NotePopUp
{
    private Action? _yes;
    private Action? _no;

    public PopUpQuestion(Kit kit) : base(kit) => Offer(new Row
    {
        Spacing = 24,
        Children =
        [
            new TextButton(kit, MenuTexts.No) { Name = "no", Width = 344, Clicked = OnNo },
            new TextButton(kit, MenuTexts.Yes, isMain: true) { Name = "yes", Width = 344, Clicked = OnYes, Shortcut = Key.Enter },
        ],
    });

    public PopUpQuestion Set(string question, Action? yes, Action? no, Action? close)
    {
        Serve(() => (Words.Text, _yes, _no) = (question, yes, no), close);
        return this;
    }

    private void OnYes() => Leave(_yes);
    private void OnNo() => Leave(_no);
}
