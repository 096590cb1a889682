using System.Numerics;

namespace engine;

/// <summary>
/// The pointer and the keys. The window (or a test) says what the player does; the next step delivers it in order.
/// </summary>
public sealed class Input
{
    private readonly Queue<Action> _events = new();

    /// <summary>Where the pointer is, in window pixels.</summary>
    public Vector2 Pointer { get; private set; }
    public bool IsPressed { get; private set; }

    public void MovePointer(Vector2 pixels) => _events.Enqueue(() => Pointer = pixels);
    public void Press() => _events.Enqueue(() => IsPressed = true);
    public void Release() => _events.Enqueue(() => IsPressed = false);
    public void Scroll(float notches) => _events.Enqueue(() => { });
    public void KeyDown(Key key) => _events.Enqueue(() => { });
    public void KeyUp(Key key) => _events.Enqueue(() => { });

    /// <summary>Letters as they are typed, whatever keyboard they come from.</summary>
    public void Type(string letters) => _events.Enqueue(() => { });

    internal void Deliver()
    {
        for (int left = _events.Count; left > 0; left--) _events.Dequeue()();
    }
}
