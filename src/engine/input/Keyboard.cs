namespace engine;

/// <summary>
/// Dispatches keys. A key goes to the focused widget, then to focus navigation, then to the button that has it as its shortcut,
/// and last to the game.
/// </summary>
internal sealed class Keyboard(Stage stage)
{
    private const float SecondsToRepeat = 0.4f;
    private const float SecondsBetweenRepeats = 0.05f;

    private readonly HashSet<Key> _held = [];
    private readonly HashSet<Key> _taken = [];
    private readonly InputDebounce _debounce = new(stage);
    private Widget? _focusedBelow;

    // Widget focused at the last key press. Text input from that press is dropped if the focus has moved, or the key that opened
    // a text field would type into it.
    private Widget? _focusedAtPress;

    // The last key pressed, and the key that moved the focus into the current text field. Until the player types there, that key
    // still works as a shortcut.
    private Key? _lastKey, _focusKey;

    private Key? _repeated;
    private float _untilRepeat;

    public event Action<Key>? Pressed;

    public Widget? Focused
    {
        get;
        set
        {
            if (field == value) return;
            Widget? before = field;
            field = value;
            _focusKey = value is TextField && stage.Input.IsKeyboardActive ? _lastKey : null;
            before?.OnFocusChanged();
            value?.OnFocusChanged();
        }
    }

    public bool IsWorldInputAllowed => _debounce.IsWorldInputAllowed;
    public bool IsHeld(Key key) => _held.Contains(key);
    public bool IsLeft(Key key) => _held.Contains(key) && !_taken.Contains(key);

    public void Advance(float seconds)
    {
        if (Focused is { IsUsable: false }) Focused = null;
        RestoreFocus();
        if (_repeated is not { } key || (_untilRepeat -= seconds) > 0) return;
        _untilRepeat = SecondsBetweenRepeats;
        Strike(key);
    }

    public void Press(Key key)
    {
        if (!_held.Add(key)) return;

        _lastKey = key;
        if (key != _focusKey) _focusKey = null;
        SuspendFocus();
        bool isHasty = IsHasty(key);
        _focusedAtPress = isHasty ? null : Focused;
        if (isHasty) return;

        if (!Strike(key))
        {
            Pressed.RaiseSafely(key, stage.Log);
            return;
        }
        if (KeyBindings.Continue.Contains(key) && Focused is not null && Focused != _focusedAtPress) _debounce.Renew();
        _taken.Add(key);
        _repeated = Repeats(key) ? key : null;
        _untilRepeat = SecondsToRepeat;
    }

    /// <inheritdoc cref="Input.RestartDebounce"/>
    public void RestartDebounce() => _debounce.Restart();

    public void Release(Key key)
    {
        _held.Remove(key);
        _taken.Remove(key);
        if (_repeated == key) _repeated = null;
        if (!KeyBindings.Continue.Contains(key)) _debounce.LoseThePace();
    }

    public void Type(string letters)
    {
        SuspendFocus();
        if (_held.Count > 0 && Focused != _focusedAtPress) return;
        _focusKey = null;
        try
        {
            Focused?.OnType(letters);
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, Focused!);
        }
    }

    /// <summary>Takes the focus from a widget below a pop-up, or the key that opened the pop-up would open it again.</summary>
    private void SuspendFocus()
    {
        if (Focused is { } widget && !stage.Canvases.Navigation.CanReach(widget)) (Focused, _focusedBelow) = (null, widget);
    }

    /// <summary>Gives the focus back after the pop-up has closed. Only for keyboard use.</summary>
    private void RestoreFocus()
    {
        if (_focusedBelow is not { IsUsable: true } || !stage.Input.IsKeyboardActive) _focusedBelow = null;
        else if (Focused is null && stage.Canvases.Navigation.CanReach(_focusedBelow))
        {
            (Focused, _focusedBelow, _focusKey) = (_focusedBelow, null, null);
        }
    }

    /// <summary>
    /// Whether to ignore this press as too quick. Escape is always accepted on a screen that takes the focus, so that it can
    /// close several in a row.
    /// </summary>
    private bool IsHasty(Key key)
    {
        if (key != Key.Escape && !KeyBindings.Continue.Contains(key)) return false;
        if (Focused is TextField && _focusKey is null && key is KeyBindings.Act or Key.Space) return false; // the key types a letter

        Canvas? screen = (Focused ?? Named(key))?.Canvas;
        if (screen is null && key is (Key.Enter or Key.Escape)) return false; // the game world doesn't use these keys

        if (_held.Count > 1) _debounce.LoseThePace(); // another key is held, usually an arrow key for walking
        return _debounce.Strike(screen, isMeant: key == Key.Escape && screen is { TakesFocus: true });
    }

    private static bool Repeats(Key key) =>
        key is Key.Left or Key.Right or Key.Up or Key.Down or Key.Tab or Key.Backspace or Key.Delete or Key.PageUp or Key.PageDown;

    /// <summary>Returns whether a canvas has handled the key.</summary>
    private bool Strike(Key key)
    {
        try
        {
            if (key != _focusKey || !WorkNamed(key)) return Focused?.OnKey(key) == true || MoveFocus(key) || WorkNamed(key);

            _focusedAtPress = null; // handled as a shortcut: types nothing
            return true;
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, $"key {key}");
            return true;
        }
    }

    private bool MoveFocus(Key key)
    {
        if (stage.Canvases.Navigation.Next(Focused, key, isBack: IsHeld(Key.Shift)) is not { } next) return false;
        stage.Input.Focused = next;
        next.Reveal();
        return true;
    }

    /// <summary>
    /// Returns the widget with this shortcut, or null. Any of the <see cref="KeyBindings.Continue"/> keys also finds a widget with
    /// another one of them.
    /// </summary>
    private Widget? Named(Key key) => stage.Canvases.Navigation.Named(key)
        ?? (KeyBindings.Continue.Contains(key)
        ? KeyBindings.Continue.Select(stage.Canvases.Navigation.Named).FirstOrDefault(static named => named is not null) : null);

    private bool WorkNamed(Key key)
    {
        if (key is Key.PageUp or Key.PageDown) return stage.Canvases.Navigation.ScrollBar()?.OnKey(key) == true;
        if (Named(key) is not { } widget) return false;
        widget.OnShortcut();
        return true;
    }
}
