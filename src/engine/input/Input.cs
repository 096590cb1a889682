using System.Numerics;

namespace engine;

/// <summary>
/// Mouse, touch and keyboard input. The window (or a test) queues events; the next <see cref="Stage.Step"/> dispatches them in
/// order, first to the canvases, then to the world. Targets receive them through <see cref="ITouchable"/>.
/// </summary>
public sealed class Input
{
    private enum InputKind { Move, Press, DoublePress, Release, Scroll, KeyDown, KeyUp, Type }

    private readonly Queue<InputEvent> _queuedEvents = new();
    private readonly Pointer _pointer;
    private readonly Keyboard _keyboard;

    internal Input(Stage stage)
    {
        _pointer = new Pointer(stage);
        _keyboard = new Keyboard(stage);
    }

    /// <summary>Raised for a key press that no canvas has handled, unless it comes too soon to be meant for the game world.</summary>
    public event Action<Key>? KeyPressed { add => _keyboard.Pressed += value; remove => _keyboard.Pressed -= value; }

    /// <summary>Pointer position in window pixels.</summary>
    public Vector2 Pointer => _pointer.Position;
    public bool IsPressed => _pointer.IsDown;

    /// <summary>
    /// The item selected by a tap, or whatever is being dragged: an item, but also a list that scrolls. Null if there is neither.
    /// </summary>
    public ITouchable? Dragged => _pointer.Dragged;

    /// <summary>
    /// The item selected by a tap, as an alternative to dragging. The next tap drops it on its target, or is an ordinary click if
    /// the target doesn't accept it. The item is deselected by that tap, by a drag, when it is hidden, or 10 s after this property
    /// was last set.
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

    /// <summary>
    /// Whether the game world accepts Space and the <see cref="KeyBindings.InteractKey"/>. False for a moment after the player has
    /// confirmed or closed something on a screen, and after <see cref="RestartDebounce"/>. Other keys are always accepted.
    /// </summary>
    public bool IsWorldInputAllowed => _keyboard.IsWorldInputAllowed;

    /// <summary>
    /// Call when the game world gets the input back. For a moment it ignores keys that confirm, as they were meant for the screen
    /// before.
    /// </summary>
    public void RestartDebounce() => _keyboard.RestartDebounce();

    public void MovePointer(Vector2 pixels) => Add(new InputEvent(InputKind.Move) { Point = pixels });

    /// <param name="isDouble">Whether the system reports this as the second press of a double click.</param>
    public void Press(bool isDouble = false) => Add(new InputEvent(isDouble ? InputKind.DoublePress : InputKind.Press));
    public void Release() => Add(new InputEvent(InputKind.Release));
    public void Scroll(float notches) => Add(new InputEvent(InputKind.Scroll) { Notches = notches });
    public void KeyDown(Key key) => Add(new InputEvent(InputKind.KeyDown) { Key = key });
    public void KeyUp(Key key) => Add(new InputEvent(InputKind.KeyUp) { Key = key });

    /// <summary>Text input, as the operating system reports it for any keyboard layout.</summary>
    public void Type(string text) => Add(new InputEvent(InputKind.Type) { Text = text });

    internal void DispatchQueuedEvents(float seconds)
    {
        _pointer.Update(seconds);
        _keyboard.Update(seconds);
        for (int remaining = _queuedEvents.Count; remaining > 0; remaining--)
        {
            InputEvent input = _queuedEvents.Dequeue();
            // Of several mouse moves in a row, only the last one counts.
            bool isOutdated = input.Kind == InputKind.Move && _queuedEvents.TryPeek(out InputEvent next) && next.Kind == InputKind.Move;
            if (!isOutdated) Dispatch(input);
        }
    }

    private void Dispatch(in InputEvent input)
    {
        if (input.Kind is InputKind.Press or InputKind.DoublePress) IsKeyboardActive = false;
        if (input.Kind == InputKind.KeyDown) IsKeyboardActive = true;
        switch (input.Kind)
        {
            case InputKind.Move: _pointer.MoveTo(input.Point); break;
            case InputKind.Press: _pointer.Press(isDouble: false); break;
            case InputKind.DoublePress: _pointer.Press(isDouble: true); break;
            case InputKind.Release: _pointer.Release(); break;
            case InputKind.Scroll: _pointer.Scroll(input.Notches); break;
            case InputKind.KeyDown: _keyboard.Press(input.Key); break;
            case InputKind.KeyUp: _keyboard.Release(input.Key); break;
            case InputKind.Type: _keyboard.Type(input.Text); break;
        }
    }

    private void Add(in InputEvent input) => _queuedEvents.Enqueue(input);

    /// <summary>An event from the window. Its kind determines which properties are set.</summary>
    private readonly record struct InputEvent(InputKind Kind)
    {
        public Vector2 Point { get; init; }
        public float Notches { get; init; }
        public Key Key { get; init; }
        public string Text { get; init; } = "";
    }
}
