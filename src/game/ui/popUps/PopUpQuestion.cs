namespace userInterface;

/// <summary>Asks her something that she answers with yes or no.</summary>
public sealed class PopUpQuestion : NotePopUp
{
    private readonly Kit _kit;
    private readonly Element _subject = new() { Width = Length.Fill, Align = Anchor.Middle };
    private readonly TextButton _yesButton;
    private Action? _yes;
    private Action? _no;

    public PopUpQuestion(Kit kit) : base(kit)
    {
        _kit = kit;
        _yesButton = new TextButton(kit, MenuTexts.Yes, isMain: true) { Name = "yes", Width = 344, Clicked = OnYes, Shortcut = Key.Enter };
        Offer(_subject, new Row
        {
            Spacing = 24,
            Children = [new TextButton(kit, MenuTexts.No) { Name = "no", Width = 344, Clicked = OnNo }, _yesButton],
        });
    }

    /// <param name="question">What she is asked.</param>
    /// <param name="yes">Runs when she has said yes.</param>
    /// <param name="no">Runs when she has said no.</param>
    /// <param name="close">Runs when she has closed it without an answer.</param>
    /// <param name="subject">What it is about, if there is something to show.</param>
    /// <param name="yesIcon">Stands on the yes, if that does more than agree.</param>
    public PopUpQuestion Set(string question, Action? yes, Action? no, Action? close, Element? subject = null, string? yesIcon = null)
    {
        Serve(() =>
        {
            (Words.Text, _yes, _no) = (question, yes, no);
            _subject.IsVisible = subject is not null;
            _subject.Children = subject is null ? [] : [subject];
            _yesButton.Icon = yesIcon is null ? null : _kit.Icon(yesIcon);
        }, close);
        return this;
    }

    private void OnYes() => Leave(_yes);
    private void OnNo() => Leave(_no);
}
