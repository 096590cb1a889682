namespace userInterface;

/// <summary>Lies over the whole screen while she reads: a tap anywhere goes on, and so does each key that her hand may be on.</summary>
public static class ReadOnButton
{
    /// <summary>The arrows pass it: she reads, and chooses nothing.</summary>
    public static Button Create(Action goOn) =>
        new() { Width = Length.Fill, Height = Length.Fill, Clicked = goOn, Shortcut = Key.Enter, TakesFocus = false };
}
