namespace userInterface;

/// <summary>A pop-up with a message and an OK button.</summary>
public sealed class PopUpInfo : NotePopUp
{
    public PopUpInfo(UITheme theme) : base(theme)
    {
        var ok = new TextButton(theme, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = Hide, Shortcut = Key.Enter };
        AddBelowMessage(ok);
    }

    /// <param name="text">The message.</param>
    /// <param name="close">Runs when the player has closed it.</param>
    public PopUpInfo Set(string text, Action? close = null)
    {
        OpenOrEnqueue(() => MessageLabel.Text = text, close);
        return this;
    }
}
