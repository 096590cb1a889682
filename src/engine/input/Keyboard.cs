namespace engine;

/// <summary>
/// Brings a key to the widget that has the focus; what that leaves moves the focus, or works the button that names
/// the key; what is left then goes to the game.
/// </summary>
internal sealed class Keyboard(Stage stage)
{
    private const float SecondsToRepeat = 0.4f;
    private const float SecondsBetweenRepeats = 0.05f;

    private readonly HashSet<Key> _held = [];
    private readonly HashSet<Key> _taken = [];
    private readonly Haste _haste = new(stage);
    private Widget? _covered;

    // Who had the focus when she struck the last key. That key's letter is not for the field which it has opened.
    private Widget? _meant;

    // What she has struck last, and with what she has come to the text field. Until she types there it goes on saying yes.
    private Key? _struck, _cameBy;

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
            _cameBy = value is TextField && stage.Input.IsByKeys ? _struck : null;
            before?.OnFocusChanged();
            value?.OnFocusChanged();
        }
    }

    public bool IsCalm => _haste.IsCalm;
    public bool IsHeld(Key key) => _held.Contains(key);
    public bool IsLeft(Key key) => _held.Contains(key) && !_taken.Contains(key);

    public void Advance(float seconds)
    {
        if (Focused is { IsUsable: false }) Focused = null;
        ReturnToTheCovered();
        if (_repeated is not { } key || (_untilRepeat -= seconds) > 0) return;
        _untilRepeat = SecondsBetweenRepeats;
        Strike(key);
    }

    public void Press(Key key)
    {
        if (!_held.Add(key)) return;

        _struck = key;
        if (key != _cameBy) _cameBy = null;
        LeaveTheCovered();
        bool isHasty = IsHasty(key);
        _meant = isHasty ? null : Focused;
        if (isHasty) return;

        if (!Strike(key))
        {
            Pressed.Tell(key, stage.Log);
            return;
        }
        if (Keys.GoOn.Contains(key) && Focused is not null && Focused != _meant) _haste.Renew();
        _taken.Add(key);
        _repeated = Repeats(key) ? key : null;
        _untilRepeat = SecondsToRepeat;
    }

    /// <inheritdoc cref="Input.BeginAnew"/>
    public void BeginAnew() => _haste.BeginAnew();

    public void Release(Key key)
    {
        _held.Remove(key);
        _taken.Remove(key);
        if (_repeated == key) _repeated = null;
        if (!Keys.GoOn.Contains(key)) _haste.LoseThePace();
    }

    public void Type(string letters)
    {
        LeaveTheCovered();
        if (_held.Count > 0 && Focused != _meant) return;
        _cameBy = null;
        try
        {
            Focused?.OnType(letters);
        }
        catch (Exception error)
        {
            stage.Log.Exception(error, Focused!);
        }
    }

    /// <summary>The button that opened a pop-up must not open it again from below.</summary>
    private void LeaveTheCovered()
    {
        if (Focused is { } widget && !stage.Canvases.Keys.CanReach(widget)) (Focused, _covered) = (null, widget);
    }

    /// <summary>She has answered the pop-up, and is where she was. The pointer has no need of that.</summary>
    private void ReturnToTheCovered()
    {
        if (_covered is not { IsUsable: true } || !stage.Input.IsByKeys) _covered = null;
        else if (Focused is null && stage.Canvases.Keys.CanReach(_covered)) (Focused, _covered, _cameBy) = (_covered, null, null);
    }

    /// <summary>Only Escape may close one screen after the other.</summary>
    private bool IsHasty(Key key)
    {
        if (key != Key.Escape && !Keys.GoOn.Contains(key)) return false;
        if (Focused is TextField && _cameBy is null && key is Keys.Act or Key.Space) return false; // she types

        Canvas? screen = (Focused ?? Named(key))?.Canvas;
        if (screen is null && key is (Key.Enter or Key.Escape)) return false; // nobody below the screens listens to them

        if (_held.Count > 1) _haste.LoseThePace(); // she walks
        return _haste.Strike(screen, isMeant: key == Key.Escape && screen is { TakesFocus: true });
    }

    private static bool Repeats(Key key) =>
        key is Key.Left or Key.Right or Key.Up or Key.Down or Key.Tab or Key.Backspace or Key.Delete or Key.PageUp or Key.PageDown;

    /// <summary>True when a canvas had a use for it.</summary>
    private bool Strike(Key key)
    {
        try
        {
            if (key != _cameBy || !WorkNamed(key)) return Focused?.OnKey(key) == true || MoveFocus(key) || WorkNamed(key);

            _meant = null; // it was no letter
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
        if (stage.Canvases.Keys.Next(Focused, key, isBack: IsHeld(Key.Shift)) is not { } next) return false;
        stage.Input.Focused = next;
        next.Reveal();
        return true;
    }

    /// <summary>The button that names this key. All keys that go on mean the same one, unless each has one of its own.</summary>
    private Widget? Named(Key key) => stage.Canvases.Keys.Named(key)
        ?? (Keys.GoOn.Contains(key) ? Keys.GoOn.Select(stage.Canvases.Keys.Named).FirstOrDefault(static named => named is not null) : null);

    private bool WorkNamed(Key key)
    {
        if (key is Key.PageUp or Key.PageDown) return stage.Canvases.Keys.ScrollBar()?.OnKey(key) == true;
        if (Named(key) is not { } widget) return false;
        widget.OnShortcut();
        return true;
    }
}
