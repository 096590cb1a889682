using System.Numerics;

namespace core;

/// <summary>
/// What the player does to the world itself: she taps it, holds it, steers with the stick or the keys, or strikes the
/// key that does whatever there is to do. What she meant is found out by <see cref="MobileInputProcessor"/>.
/// </summary>
public sealed class InputService
{
    private readonly SceneObject _root = GLOBAL.PersistentScene.Add("== Input ==");
    private Action<Vector2>? _tapped;
    private Func<Vector2, bool>? _held;
    private Action? _acted;
    private Vector2 _direction;

    /// <param name="tapSeconds">How long a drag over the ground may take that is a tap where it ends.</param>
    /// <param name="holdSeconds">How long she presses what she then holds.</param>
    public InputService(float tapSeconds, float holdSeconds)
    {
        _root.Add(new MobileInputProcessor(this, tapSeconds, holdSeconds));
        Disable();
    }

    public bool Enabled => _root.IsActive;

    /// <summary>Where she steers, of length 1 or none.</summary>
    public Vector2 MoveDirection => Enabled ? _direction : Vector2.Zero;

    /// <summary>She has walked by keys, and not touched the pointer since.</summary>
    public bool IsLedByKeys { get; internal set; }

    public void Disable() => _root.IsActive = false;

    public void Enable()
    {
        if (!Enabled) _root.Stage.Input.BeginAnew();
        _root.IsActive = true;
    }

    // Listeners are given the point of the world.
    public void AddTapListener(Action<Vector2> listener) => _tapped += listener;
    public void RemoveTapListener(Action<Vector2> listener) => _tapped -= listener;

    /// <param name="listener">Answers whether there is anything to hold. Elsewhere a slow press is a tap.</param>
    public void AddHoldListener(Func<Vector2, bool> listener) => _held += listener;
    public void RemoveHoldListener(Func<Vector2, bool> listener) => _held -= listener;

    public void AddActionListener(Action listener) => _acted += listener;
    public void RemoveActionListener(Action listener) => _acted -= listener;

    internal void RaiseTap(Vector2 point)
    {
        if (Enabled) _tapped.Tell(point, _root.Stage.Log);
    }

    internal bool RaiseHold(Vector2 point) => Enabled && _held?.Invoke(point) == true;

    internal void RaiseAction()
    {
        if (Enabled) _acted.Tell(_root.Stage.Log);
    }

    internal void SetMoveDirection(Vector2 direction) => _direction = direction;
}
