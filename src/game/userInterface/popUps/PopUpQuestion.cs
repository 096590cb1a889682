namespace userInterface;

/// <summary>A pop-up with a yes/no question.</summary>
public sealed class PopUpQuestion : NotePopUp
{
    private readonly UITheme _theme;
    private readonly Element _subject = new() { Width = Length.Fill, Align = Anchor.Center };
    private readonly TextButton _yesButton;
    private readonly TextButton _noButton;
    private Action? _yes;
    private Action? _no;

    public PopUpQuestion(UITheme theme) : base(theme)
    {
        _theme = theme;
        _yesButton = new TextButton(theme, MenuTexts.Yes) { Name = "yes", Width = 344, Clicked = OnYes };
        _noButton = new TextButton(theme, MenuTexts.No) { Name = "no", Width = 344, Clicked = OnNo };
        AddBelowMessage(_subject, new Row { Spacing = 24, Children = [_noButton, _yesButton] });
    }

    /// <param name="question">The text of the question.</param>
    /// <param name="yes">Runs when the player has chosen yes.</param>
    /// <param name="no">Runs when the player has chosen no.</param>
    /// <param name="close">Runs when the player has closed it without an answer.</param>
    /// <param name="subject">Shown below the question, or null.</param>
    /// <param name="yesIcon">Icon on the yes button, or null.</param>
    /// <param name="isRisky">Whether yes can't be undone. Enter then chooses no.</param>
    public PopUpQuestion Set(
        string question, Action? yes, Action? no, Action? close, Element? subject = null, string? yesIcon = null, bool isRisky = false)
    {
        OpenOrEnqueue(() =>
        {
            MessageLabel.Text = question;
            _yes = yes;
            _no = no;
            _subject.IsVisible = subject is not null;
            _subject.Children = subject is null ? [] : [subject];
            _yesButton.Icon = yesIcon is null ? null : _theme.Icon(yesIcon);
            SetMainButton(isRisky ? _noButton : _yesButton);
        }, close);
        return this;
    }

    /// <summary>Makes this the main button, with Enter as its shortcut.</summary>
    private void SetMainButton(TextButton mainButton)
    {
        foreach (TextButton button in (ReadOnlySpan<TextButton>)[_yesButton, _noButton])
        {
            button.Look = _theme.Look(button == mainButton ? "button-main" : "button-second");
            button.Shortcut = button == mainButton ? Key.Enter : null;
        }
    }

    private void OnYes() => CloseAndInvoke(_yes);
    private void OnNo() => CloseAndInvoke(_no);
}
