using System.Numerics;

namespace core;

/// <summary>Takes a point of the world.</summary>
public delegate void WorldTapHandler(Vector2 point);

/// <inheritdoc cref="WorldTapHandler"/>
public delegate void WorldHoldHandler(Vector2 point);

/// <summary>What the player does to the world itself: she taps it, holds it, or steers with the stick or the keys.</summary>
public sealed class InputService
{
    private WorldTapHandler? _tapped;
    private WorldHoldHandler? _held;
    private Vector2 _direction;

    public bool Enabled { get; private set; }

    /// <summary>Where she steers, of length 1 or none.</summary>
    public Vector2 MoveDirection => Enabled ? _direction : Vector2.Zero;

    public void Enable() => Enabled = true;
    public void Disable() => Enabled = false;

    public void AddTapListener(WorldTapHandler handler) => _tapped += handler;
    public void RemoveTapListener(WorldTapHandler handler) => _tapped -= handler;
    public void AddHoldListener(WorldHoldHandler handler) => _held += handler;
    public void RemoveHoldListener(WorldHoldHandler handler) => _held -= handler;

    internal void RaiseTap(Vector2 point)
    {
        if (Enabled) _tapped?.Invoke(point);
    }

    internal void RaiseHold(Vector2 point)
    {
        if (Enabled) _held?.Invoke(point);
    }

    internal void SetMoveDirection(Vector2 direction) => _direction = direction;
}
