namespace userInterface;

/// <summary>
/// Creates an invisible button over the whole screen, so that a tap anywhere, or Enter, shows the next page of a text.
/// </summary>
public static class ReadOnButton
{
    /// <summary>Focus navigation skips this button.</summary>
    public static Button Create(Action goOn) =>
        new() { Width = Length.Fill, Height = Length.Fill, Clicked = goOn, Shortcut = Key.Enter, TakesFocus = false };
}
