using System.Numerics;

namespace engine;

/// <summary>
/// Mouse, touch and keyboard input. The window (or a test) queues events; the next <see cref="Stage.Step"/> dispatches them in
/// order, first to the canvases, then to the world. Targets receive them through <see cref="ITouchable"/>.
/// </summary>
public sealed class Input
{
    private enum InputKind { Move, Press, DoublePress, Release, Scroll, KeyDown, KeyUp, Type }

    private readonly Queue<(InputKind Kind, Vector2 Point, float Notches, Key Key, string Text)> _queuedEvents = new();
    private readonly Pointer _pointer;
    private readonly Keyboard _keyboard;

    internal Input(Stage stage)
    {
        _pointer = new Pointer(stage);
        _keyboard = new Keyboard(stage);
    }

    /// <summary>Raised for a key press that no canvas has handled.</summary>
    public event Action<Key>? KeyPressed { add => _keyboard.Pressed += value; remove => _keyboard.Pressed -= value; }

    /// <summary>Pointer position in window pixels.</summary>
    public Vector2 Pointer => _pointer.Position;
    public bool IsPressed => _pointer.IsDown;

    /// <summary>The item being dragged or selected by a tap; null if none.</summary>
    public ITouchable? Dragged => _pointer.Dragged;

    /// <summary>
    /// The item selected by a tap, as an alternative to dragging. The next tap drops it on its target, or is an ordinary click if
    /// the target doesn't accept it. The item is deselected by that tap, or 10 s after this property was last set.
    /// </summary>
    public ITouchable? SelectedItem { get => _pointer.SelectedItem; set => _pointer.SelectedItem = value; }

    /// <summary>Whether the last click follows another one so quickly that it belongs to a double click.</summary>
    public bool IsDoubleClick => _pointer.IsDoubleClick && !IsKeyboardActive;

    /// <summary>Whether the last press was a key, not the pointer.</summary>
    public bool IsKeyboardActive { get; private set; }

    /// <summary>The widget with the keyboard focus. Text fields take the focus when clicked.</summary>
    public Widget? Focused
    {
        get => _keyboard.Focused;
        set
        {
            _keyboard.Focused = value;
            if (value is not null) _pointer.SuspendHover();
        }
    }

    /// <summary>Whether a key is held down for the game world, such as an arrow key for walking: no canvas has handled it.</summary>
    public bool IsHeldInWorld(Key key) => _keyboard.IsHeldInWorld(key);

    /// <summary>Whether a key is held down, even if a canvas has handled it.</summary>
    public bool IsHeld(Key key) => _keyboard.IsHeld(key);

    /// <summary>Whether the game world accepts keys. False for a moment after the player has pressed keys on a screen.</summary>
    public bool IsWorldInputAllowed => _keyboard.IsWorldInputAllowed;

    /// <summary>
    /// Call when the game world gets the input back. Key presses right after that are ignored, as they were meant for the screen
    /// before.
    /// </summary>
    public void RestartDebounce() => _keyboard.RestartDebounce();

    public void MovePointer(Vector2 pixels) => Add(InputKind.Move, point: pixels);

    /// <param name="isDouble">The second click of a double-click.</param>
    public void Press(bool isDouble = false) => Add(isDouble ? InputKind.DoublePress : InputKind.Press);
    public void Release() => Add(InputKind.Release);
    public void Scroll(float notches) => Add(InputKind.Scroll, notches: notches);
    public void KeyDown(Key key) => Add(InputKind.KeyDown, key: key);
    public void KeyUp(Key key) => Add(InputKind.KeyUp, key: key);

    /// <summary>Text input, as the operating system reports it for any keyboard layout.</summary>
    public void Type(string text) => Add(InputKind.Type, text: text);

    internal void DispatchQueuedEvents(float seconds)
    {
        _pointer.Update(seconds);
        _keyboard.Update(seconds);
        for (int remaining = _queuedEvents.Count; remaining > 0; remaining--)
        {
            (InputKind kind, Vector2 point, float notches, Key key, string text) = _queuedEvents.Dequeue();
            if (kind is InputKind.Press or InputKind.DoublePress or InputKind.KeyDown) IsKeyboardActive = kind == InputKind.KeyDown;
            // Coalesce mouse moves: only the last one before another event counts.
            if (kind == InputKind.Move && _queuedEvents.TryPeek(out var next) && next.Kind == InputKind.Move) continue;
            switch (kind)
            {
                case InputKind.Move: _pointer.MoveTo(point); break;
                case InputKind.Press: _pointer.Press(isDouble: false); break;
                case InputKind.DoublePress: _pointer.Press(isDouble: true); break;
                case InputKind.Release: _pointer.Release(); break;
                case InputKind.Scroll: _pointer.Scroll(notches); break;
                case InputKind.KeyDown: _keyboard.Press(key); break;
                case InputKind.KeyUp: _keyboard.Release(key); break;
                case InputKind.Type: _keyboard.Type(text); break;
            }
        }
    }

    private void Add(InputKind kind, Vector2 point = default, float notches = 0, Key key = default, string text = "") =>
        _queuedEvents.Enqueue((kind, point, notches, key, text));
}
