namespace userInterface;

/// <summary>
/// Invisible button over the whole screen while the player reads: a tap anywhere shows the rest of the text or goes on, and so do
/// the <see cref="KeyBindings.ConfirmKeys"/> keys.
/// </summary>
public sealed class ContinueButton : Button
{
    private readonly Func<bool> _checkTyping;
    private bool _wasTyping;

    /// <param name="onContinue">Called when tapped.</param>
    /// <param name="isTyping">Whether a part of the text is still to appear.</param>
    public ContinueButton(Action onContinue, Func<bool> isTyping)
    {
        _checkTyping = isTyping;
        Width = Height = Length.Fill;
        Clicked = onContinue;
        Shortcut = Key.Enter;
        TakesFocus = false; // arrow keys have nothing to choose here
    }

    /// <summary>Ignores a press during which the text has been completed: the player hasn't read its end yet.</summary>
    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) _wasTyping = _checkTyping();
        return (touch.Kind == TouchKind.Click && _wasTyping && !_checkTyping()) || base.OnTouch(touch);
    }
}
