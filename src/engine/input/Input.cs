using System.Numerics;

namespace engine;

/// <summary>
/// The pointer and the keys. The window (or a test) says what the player does; the next step delivers it in order:
/// to the canvases, then to the world. How things feel it is told by <see cref="ITouchable"/>.
/// </summary>
public sealed class Input
{
    private enum Act { Move, Press, PressAgain, Release, Scroll, KeyDown, KeyUp, Type }

    private readonly Queue<(Act Act, Vector2 Point, float Notches, Key Key, string Letters)> _acts = new();
    private readonly Pointer _pointer;
    private readonly Keyboard _keyboard;

    internal Input(Stage stage)
    {
        _pointer = new Pointer(stage);
        _keyboard = new Keyboard(stage);
    }

    /// <summary>A key that no canvas had a use for.</summary>
    public event Action<Key>? KeyPressed { add => _keyboard.Pressed += value; remove => _keyboard.Pressed -= value; }

    /// <summary>Where the pointer is, in window pixels.</summary>
    public Vector2 Pointer => _pointer.Position;
    public bool IsPressed => _pointer.IsDown;

    /// <summary>What is being dragged or has been chosen, if anything.</summary>
    public ITouchable? Carried => _pointer.Carried;

    /// <summary>
    /// What the player has tapped to use it. The next tap drops it there, or is a click where it is of no use. After that it is no
    /// longer chosen.
    /// </summary>
    public ITouchable? Chosen { get => _pointer.Chosen; set => _pointer.Chosen = value; }

    /// <summary>Whether the player has used a key since the last press of the pointer.</summary>
    public bool IsByKeys { get; private set; }

    /// <summary>The widget that the keys work. Text fields take it when they are clicked.</summary>
    public Widget? Focused
    {
        get => _keyboard.Focused;
        set
        {
            _keyboard.Focused = value;
            if (value is not null) _pointer.Rest();
        }
    }

    /// <summary>Whether a key is held down that no canvas has a use for: an arrow that walks.</summary>
    public bool IsDown(Key key) => _keyboard.IsLeft(key);

    /// <summary>Whether a key is held down, whatever has a use for it.</summary>
    public bool IsHeld(Key key) => _keyboard.IsHeld(key);

    /// <summary>Whether the game below all screens hears her keys: not while she may still be striking on at what she has read.</summary>
    public bool IsCalm => _keyboard.IsCalm;

    /// <summary>The game below all screens goes on. A key that is struck at once was still meant for what was there before.</summary>
    public void BeginAnew() => _keyboard.BeginAnew();

    public void MovePointer(Vector2 pixels) => Add(Act.Move, point: pixels);

    /// <param name="isDouble">It was pressed in the same place just before: this is the second click of a double one.</param>
    public void Press(bool isDouble = false) => Add(isDouble ? Act.PressAgain : Act.Press);
    public void Release() => Add(Act.Release);
    public void Scroll(float notches) => Add(Act.Scroll, notches: notches);
    public void KeyDown(Key key) => Add(Act.KeyDown, key: key);
    public void KeyUp(Key key) => Add(Act.KeyUp, key: key);

    /// <summary>Letters as they are typed, whatever keyboard they come from.</summary>
    public void Type(string letters) => Add(Act.Type, letters: letters);

    internal void Deliver(float seconds)
    {
        _pointer.Advance(seconds);
        _keyboard.Advance(seconds);
        for (int left = _acts.Count; left > 0; left--)
        {
            (Act act, Vector2 point, float notches, Key key, string letters) = _acts.Dequeue();
            if (act is Act.Press or Act.PressAgain or Act.KeyDown) IsByKeys = act == Act.KeyDown;
            // A fast mouse tells more than a frame shows.
            if (act == Act.Move && _acts.TryPeek(out var next) && next.Act == Act.Move) continue;
            switch (act)
            {
                case Act.Move: _pointer.MoveTo(point); break;
                case Act.Press: _pointer.Press(isDouble: false); break;
                case Act.PressAgain: _pointer.Press(isDouble: true); break;
                case Act.Release: _pointer.Release(); break;
                case Act.Scroll: _pointer.Scroll(notches); break;
                case Act.KeyDown: _keyboard.Press(key); break;
                case Act.KeyUp: _keyboard.Release(key); break;
                case Act.Type: _keyboard.Type(letters); break;
            }
        }
    }

    private void Add(Act act, Vector2 point = default, float notches = 0, Key key = default, string letters = "") =>
        _acts.Enqueue((act, point, notches, key, letters));
}
