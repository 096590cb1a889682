namespace userInterface;

/// <summary>
/// Invisible button over the whole screen while the player reads: a tap anywhere shows the rest of the text or goes on, and so do
/// the <see cref="KeyBindings.Continue"/> keys.
/// </summary>
public sealed class ContinueButton : Button
{
    private readonly Func<bool> _isWriting;
    private bool _wasWriting;

    /// <param name="goOn">Called when tapped.</param>
    /// <param name="isWriting">Whether a part of the text is still to appear.</param>
    public ContinueButton(Action goOn, Func<bool> isWriting)
    {
        _isWriting = isWriting;
        (Width, Height, Clicked, Shortcut) = (Length.Fill, Length.Fill, goOn, Key.Enter);
        TakesFocus = false; // arrow keys have nothing to choose here
    }

    /// <summary>Ignores a press during which the text has been completed: the player hasn't read its end yet.</summary>
    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) _wasWriting = _isWriting();
        return (touch.Kind == TouchKind.Click && _wasWriting && !_isWriting()) || base.OnTouch(touch);
    }
}
