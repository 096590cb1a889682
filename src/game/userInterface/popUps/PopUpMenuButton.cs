namespace userInterface;

/// <summary>A pop-up with a list of buttons to choose from.</summary>
public sealed class PopUpMenuButton : NotePopUp
{
    private readonly UITheme _theme;
    private readonly Column _buttons = new() { Spacing = 24 };

    public PopUpMenuButton(UITheme theme) : base(theme, width: 816, spacing: 32)
    {
        _theme = theme;
        AddBelowMessage(_buttons);
    }

    /// <param name="info">The text above the buttons. Hidden if blank.</param>
    /// <param name="close">Runs when the player has closed it without a choice.</param>
    /// <param name="entries">Label and action of each button. Entries without an action are left out.</param>
    public PopUpMenuButton Set(string info, Action? close, params (string Label, Action? Action)[] entries) =>
        Set(info, close, mainLabel: "", entries);

    /// <summary>Shows the pop-up with one main button that has Enter as its shortcut.</summary>
    /// <param name="info">The text above the buttons. Hidden if blank.</param>
    /// <param name="close">Runs when the player has closed it without a choice.</param>
    /// <param name="mainLabel">The label of the main button.</param>
    /// <param name="entries">Label and action of each button. Entries without an action are left out.</param>
    public PopUpMenuButton Set(string info, Action? close, string mainLabel, params (string Label, Action? Action)[] entries)
    {
        OpenOrEnqueue(() =>
        {
            MessageLabel.Text = info;
            MessageLabel.IsVisible = !string.IsNullOrWhiteSpace(info);
            _buttons.Children =
            [
                .. from entry in entries
                   where entry.Action is not null
                   select CreateButton(entry.Label, entry.Action, entry.Label == mainLabel),
            ];
            _buttons.PopUpChildren();
        }, close);
        return this;
    }

    private TextButton CreateButton(string label, Action action, bool isMain) =>
        new(_theme, label, isMain: isMain)
        {
            Name = label,
            Width = 560,
            Clicked = () => CloseAndInvoke(action),
            Shortcut = isMain ? Key.Enter : null,
        };
}
