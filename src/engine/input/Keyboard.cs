namespace engine;

/// <summary>
/// Dispatches keys. A key goes to the focused widget, then to focus navigation, then to the button that has it as its shortcut,
/// and last to the game.
/// </summary>
internal sealed class Keyboard(Stage stage)
{
    private const float RepeatDelaySeconds = 0.4f;
    private const float RepeatIntervalSeconds = 0.05f;

    private readonly HashSet<Key> _heldKeys = [];
    private readonly HashSet<Key> _handledKeys = [];
    private readonly InputDebounce _debounce = new(stage);
    private Widget? _suspendedFocus;

    // Widget focused at the last key press. Text input from that press is dropped if the focus has moved, or the key that opened
    // a text field would type into it.
    private Widget? _focusedAtPress;

    private Key? _lastKey;

    // The key that moved the focus into the current text field. Until the player types there, it still works as a shortcut.
    private Key? _focusKey;

    private Key? _repeatingKey;
    private float _secondsUntilRepeat;

    public event Action<Key>? Pressed;

    public Widget? Focused
    {
        get;
        set
        {
            if (field == value) return;
            Widget? previous = field;
            field = value;
            _focusKey = value is TextField && stage.Input.IsKeyboardActive ? _lastKey : null;
            previous?.OnFocusChanged();
            value?.OnFocusChanged();
        }
    }

    public bool IsWorldInputAllowed => _debounce.IsWorldInputAllowed;
    public bool IsHeld(Key key) => _heldKeys.Contains(key);
    public bool IsHeldInWorld(Key key) => _heldKeys.Contains(key) && !_handledKeys.Contains(key);

    public void Update(float seconds)
    {
        if (Focused is { IsUsable: false }) Focused = null;
        RestoreFocus();
        if (_repeatingKey is not { } key) return;

        _secondsUntilRepeat -= seconds;
        if (_secondsUntilRepeat > 0) return;
        _secondsUntilRepeat = RepeatIntervalSeconds;
        HandleKey(key);
    }

    public void Press(Key key)
    {
        if (!_heldKeys.Add(key)) return;

        _lastKey = key;
        if (key != _focusKey) _focusKey = null;
        SuspendFocus();
        bool isAccepted = TryAcceptPress(key);
        _focusedAtPress = isAccepted ? Focused : null;
        if (!isAccepted) return;

        if (!HandleKey(key))
        {
            Pressed.RaiseSafely(key, stage.Log);
            return;
        }
        if (KeyBindings.ConfirmKeys.Contains(key) && Focused is not null && Focused != _focusedAtPress) _debounce.TreatScreenAsNew();
        _handledKeys.Add(key);
        _repeatingKey = Repeats(key) ? key : null;
        _secondsUntilRepeat = RepeatDelaySeconds;
    }

    /// <inheritdoc cref="Input.RestartDebounce"/>
    public void RestartDebounce() => _debounce.Restart();

    public void Release(Key key)
    {
        _heldKeys.Remove(key);
        _handledKeys.Remove(key);
        if (_repeatingKey == key) _repeatingKey = null;
        if (!KeyBindings.ConfirmKeys.Contains(key)) _debounce.ResetPressInterval();
    }

    public void Type(string text)
    {
        SuspendFocus();
        if (_heldKeys.Count > 0 && Focused != _focusedAtPress) return;
        _focusKey = null;
        try
        {
            Focused?.OnTextInput(text);
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, Focused!);
        }
    }

    /// <summary>Takes the focus from a widget below a pop-up, or the key that opened the pop-up would open it again.</summary>
    private void SuspendFocus()
    {
        if (Focused is not { } widget || stage.Canvases.Navigation.CanReach(widget)) return;
        Focused = null;
        _suspendedFocus = widget;
    }

    /// <summary>Gives the focus back after the pop-up has closed. Only for keyboard use.</summary>
    private void RestoreFocus()
    {
        if (_suspendedFocus is not { IsUsable: true } || !stage.Input.IsKeyboardActive) _suspendedFocus = null;
        else if (Focused is null && stage.Canvases.Navigation.CanReach(_suspendedFocus))
        {
            Focused = _suspendedFocus;
            _suspendedFocus = null;
            _focusKey = null; // the last key belonged to the pop-up
        }
    }

    /// <summary>
    /// Returns false for a press that comes too soon to be meant. Escape is always accepted on a screen that takes the focus, so
    /// that it can close several in a row.
    /// </summary>
    private bool TryAcceptPress(Key key)
    {
        if (key != Key.Escape && !KeyBindings.ConfirmKeys.Contains(key)) return true;

        bool typesText = Focused is TextField && _focusKey is null && key is KeyBindings.InteractKey or Key.Space;
        if (typesText) return true;

        Canvas? screen = (Focused ?? FindByShortcut(key))?.Canvas;
        if (screen is null && key is Key.Enter or Key.Escape) return true; // the game world doesn't use these keys

        // If another key is held, it is usually an arrow key: the player has been walking, not pressing.
        if (_heldKeys.Count > 1) _debounce.ResetPressInterval();
        return _debounce.TryAcceptPress(screen, isIntended: key == Key.Escape && screen is { TakesFocus: true });
    }

    private static bool Repeats(Key key) =>
        key is Key.Left or Key.Right or Key.Up or Key.Down or Key.Tab or Key.Backspace or Key.Delete or Key.PageUp or Key.PageDown;

    /// <summary>Returns whether a canvas has handled the key.</summary>
    private bool HandleKey(Key key)
    {
        try
        {
            if (key == _focusKey && PressShortcut(key))
            {
                _focusedAtPress = null; // handled as a shortcut: types nothing
                return true;
            }
            return Focused?.OnKey(key) == true || MoveFocus(key) || PressShortcut(key);
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, $"key {key}");
            return true;
        }
    }

    private bool MoveFocus(Key key)
    {
        if (stage.Canvases.Navigation.FindNext(Focused, key, isBack: IsHeld(Key.Shift)) is not { } next) return false;
        stage.Input.Focused = next;
        next.ScrollIntoView();
        return true;
    }

    /// <summary>
    /// Returns the widget with this shortcut, or null. One of the <see cref="KeyBindings.ConfirmKeys"/> also finds a widget whose
    /// shortcut is another one of them.
    /// </summary>
    private Widget? FindByShortcut(Key key)
    {
        KeyboardNavigation navigation = stage.Canvases.Navigation;
        if (navigation.FindByShortcut(key) is { } widget) return widget;
        if (!KeyBindings.ConfirmKeys.Contains(key)) return null;
        return KeyBindings.ConfirmKeys.Select(navigation.FindByShortcut).FirstOrDefault(static found => found is not null);
    }

    private bool PressShortcut(Key key)
    {
        if (key is Key.PageUp or Key.PageDown) return stage.Canvases.Navigation.FindScrollBar()?.OnKey(key) == true;
        if (FindByShortcut(key) is not { } widget) return false;
        widget.OnShortcut();
        return true;
    }
}
