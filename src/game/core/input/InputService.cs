using System.Numerics;

namespace core;

/// <summary>
/// Player input for the game world: tap, hold, movement by joystick or keys, and the action key.
/// <see cref="MobileInputProcessor"/> recognizes the gestures.
/// </summary>
public sealed class InputService
{
    private readonly SceneObject _root = GLOBAL.PersistentScene.Add("== Input ==");
    private Action<Vector2>? _tapListeners;
    private Func<Vector2, bool>? _holdListeners;
    private Action? _actionListeners;
    private Vector2 _direction;

    /// <param name="tapSeconds">Up to this duration, a drag over the ground counts as a tap on its last point.</param>
    /// <param name="holdSeconds">Time after which a press counts as a hold.</param>
    public InputService(float tapSeconds, float holdSeconds)
    {
        _root.Add(new MobileInputProcessor(this, tapSeconds, holdSeconds));
        Disable();
    }

    public bool Enabled => _root.IsActive;

    /// <summary>Direction for walking: a unit vector, or zero.</summary>
    public Vector2 MoveDirection => Enabled ? _direction : Vector2.Zero;

    /// <summary>Whether the player has walked by keys, and hasn't used the pointer since.</summary>
    public bool IsWalkingByKeyboard { get; internal set; }

    public void Disable() => _root.IsActive = false;

    public void Enable()
    {
        if (!Enabled) _root.Stage.Input.RestartDebounce();
        _root.IsActive = true;
    }

    // Listeners receive the position in world units.
    public void AddTapListener(Action<Vector2> listener) => _tapListeners += listener;
    public void RemoveTapListener(Action<Vector2> listener) => _tapListeners -= listener;

    /// <param name="listener">Returns whether there is something to hold. If not, the press counts as a tap.</param>
    public void AddHoldListener(Func<Vector2, bool> listener) => _holdListeners += listener;
    public void RemoveHoldListener(Func<Vector2, bool> listener) => _holdListeners -= listener;

    public void AddActionListener(Action listener) => _actionListeners += listener;
    public void RemoveActionListener(Action listener) => _actionListeners -= listener;

    internal void RaiseTap(Vector2 point)
    {
        if (Enabled) _tapListeners.RaiseSafely(point, _root.Stage.Log);
    }

    internal bool RaiseHold(Vector2 point) => Enabled && _holdListeners?.Invoke(point) == true;

    internal void RaiseAction()
    {
        if (Enabled) _actionListeners.RaiseSafely(_root.Stage.Log);
    }

    internal void SetMoveDirection(Vector2 direction) => _direction = direction;
}
