namespace userInterface;

/// <summary>Asks her something that she answers with yes or no.</summary>
public sealed class PopUpQuestion : NotePopUp
{
    private readonly Kit _kit;
    private readonly Element _subject = new() { Width = Length.Fill, Align = Anchor.Middle };
    private readonly TextButton _yesButton;
    private readonly TextButton _noButton;
    private Action? _yes;
    private Action? _no;

    public PopUpQuestion(Kit kit) : base(kit)
    {
        _kit = kit;
        _yesButton = new TextButton(kit, MenuTexts.Yes) { Name = "yes", Width = 344, Clicked = OnYes };
        _noButton = new TextButton(kit, MenuTexts.No) { Name = "no", Width = 344, Clicked = OnNo };
        Offer(_subject, new Row { Spacing = 24, Children = [_noButton, _yesButton] });
    }

    /// <param name="question">What she is asked.</param>
    /// <param name="yes">Runs when she has said yes.</param>
    /// <param name="no">Runs when she has said no.</param>
    /// <param name="close">Runs when she has closed it without an answer.</param>
    /// <param name="subject">What it is about, if there is something to show.</param>
    /// <param name="yesIcon">Stands on the yes, if that does more than agree.</param>
    /// <param name="isRisky">Whether a yes costs her what she cannot get back. Then a hasty key says no.</param>
    public PopUpQuestion Set(
        string question, Action? yes, Action? no, Action? close, Element? subject = null, string? yesIcon = null, bool isRisky = false)
    {
        Serve(() =>
        {
            (Words.Text, _yes, _no) = (question, yes, no);
            _subject.IsVisible = subject is not null;
            _subject.Children = subject is null ? [] : [subject];
            _yesButton.Icon = yesIcon is null ? null : _kit.Icon(yesIcon);
            Prefer(isRisky ? _noButton : _yesButton);
        }, close);
        return this;
    }

    /// <summary>The main one is turmeric, and Enter means it.</summary>
    private void Prefer(TextButton main)
    {
        foreach (TextButton button in (ReadOnlySpan<TextButton>)[_yesButton, _noButton])
        {
            button.Look = _kit.Look(button == main ? "button-main" : "button-second");
            button.Shortcut = button == main ? Key.Enter : null;
        }
    }

    private void OnYes() => Leave(_yes);
    private void OnNo() => Leave(_no);
}
