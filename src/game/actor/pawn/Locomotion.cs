using System.Collections;
using System.Numerics;
using actor;
using tovarine.util;

namespace pawn;

/// <summary>
/// Moves a figure along a path, or in the direction in which it is steered. Walls stop it only while it is steered: a path may
/// cut the corner of a table, where the figure would get stuck.
/// </summary>
public sealed class Locomotion(Body body, IFigure figure, PathFinder findPath) : Component, ILocomotion
{
    /// <summary>Usual walking speed. 50 is one world unit per second.</summary>
    public const float DefaultSpeed = 160;

    // Distance at which a point of the path counts as reached, in world units.
    private const float StopDistance = 0.1f;

    // Sideways speed from which the figure turns, in world units per second.
    private const float MinTurnSpeed = 0.1f;

    // A little more than a cell of the path grid, in world units.
    private const float CellSize = 0.65f;

    private readonly List<Vector2> _path = [];
    private int _nextPointIndex;
    private bool _isFrozen;
    private bool _isInterruptible;
    private Action? _onReachDestination;
    private Action? _onInterrupted;

    /// <summary>Whether walls stop the figure while it is steered. Not needed for figures that only follow paths.</summary>
    public bool CollidesWithWalls { get; init; } = true;

    public Vector2 Velocity { get; private set; }
    public bool IsWalkingPath { get; private set; }
    public float Speed { get; set; } = DefaultSpeed;

    /// <summary>Whether the figure keeps its facing direction, even when it walks backwards.</summary>
    public bool KeepsFacing { get; set; }

    public Vector2 Position
    {
        get => Object.Position2D;
        set => Object.Position = new Vector3(value, 0);
    }

    public FaceDirection FaceDirection
    {
        get => figure.LooksRight ? FaceDirection.Right : FaceDirection.Left;
        set
        {
            Velocity = body.Velocity = Vector2.Zero;
            figure.LooksRight = value == FaceDirection.Right;
        }
    }

    public void Freeze()
    {
        Stop();
        _isFrozen = true;
    }

    public void Unfreeze() => _isFrozen = false;

    public void Stop()
    {
        IsWalkingPath = false;
        Velocity = Vector2.Zero;
    }

    public void MoveTo(Vector2 target, bool canInterrupted, Action? onReachDestination = null, Action? onInterrupted = null)
    {
        if (IsWalkingPath) RaiseInterrupted();
        if (_isFrozen || !IsRunning) return;

        bool hasArrived = Vector2.Distance(Position, target) < StopDistance;
        if (hasArrived || (IsWalkingPath && !canInterrupted)) onReachDestination?.Invoke();
        else findPath(Position, target, points => StartPath(points, canInterrupted, onReachDestination, onInterrupted));
    }

    /// <summary>
    /// Extends the current path by a straight line to this point, whatever is in between. Used for exact positions, since a path
    /// ends in the middle of a cell or at an obstacle.
    /// </summary>
    public void ExtendPathTo(Vector2 point)
    {
        if (_isFrozen || !IsRunning) return;

        if (!IsWalkingPath) StartPath([point], canInterrupted: false, onReachDestination: null, onInterrupted: null);
        else if (Vector2.Distance(_path[^1], point) < CellSize) _path[^1] = point;
        else _path.Add(point);
    }

    public void Move(Vector2 direction)
    {
        if (_isFrozen) return;

        if (IsWalkingPath && _isInterruptible && direction != Vector2.Zero)
        {
            IsWalkingPath = false;
            RaiseInterrupted();
        }
        if (!IsWalkingPath) Velocity = direction;
    }

    protected override void OnFixedUpdate()
    {
        if (IsWalkingPath) FollowPath();
        bool isSteered = !IsWalkingPath && Velocity != Vector2.Zero;
        body.CollidesWith = isSteered && CollidesWithWalls ? BodyLayers.Walls : BodyLayers.None;
        body.Velocity = NormalizeOrZero(Velocity) * Speed * Stage.FixedSeconds;
        if (!KeepsFacing && MathF.Abs(body.Velocity.X) >= MinTurnSpeed) figure.LooksRight = body.Velocity.X > 0;
    }

    // Otherwise the figure would walk on when it is shown again, perhaps in another position.
    protected override void OnDisable() => Stop();

    private void StartPath(IReadOnlyList<Vector2> points, bool canInterrupted, Action? onReachDestination, Action? onInterrupted)
    {
        Stop();
        if (points.Count == 0)
        {
            onReachDestination?.Invoke();
            return;
        }
        _path.Clear();
        _path.AddRange(points);
        _nextPointIndex = 0;
        _onReachDestination = onReachDestination;
        _onInterrupted = onInterrupted;
        _isInterruptible = canInterrupted;
        IsWalkingPath = true;
    }

    /// <summary>
    /// Walks towards the next point. Only the last one is reached exactly, as a jump onto each point would look jerky.
    /// </summary>
    private void FollowPath()
    {
        if (Vector2.Distance(Position, _path[_nextPointIndex]) < StopDistance) _nextPointIndex++;
        if (_nextPointIndex < _path.Count) Velocity = NormalizeOrZero(_path[_nextPointIndex] - Position);
        else Arrive();
    }

    private void Arrive()
    {
        Stop();
        Position = _path[^1];
        Action? onReachDestination = _onReachDestination;
        _onReachDestination = null;
        RaiseInterrupted();
        if (onReachDestination is not null) RoutineRunner.Run(InvokeAtEndOfFrame(onReachDestination), "Arrival of a walk");
    }

    private void RaiseInterrupted()
    {
        Action? onInterrupted = _onInterrupted;
        _onInterrupted = null;
        onInterrupted.RaiseSafely(Stage.Log);
    }

    private static IEnumerator InvokeAtEndOfFrame(Action onReachDestination)
    {
        yield return Yields.EndOfFrame;
        onReachDestination();
    }

    private static Vector2 NormalizeOrZero(Vector2 vector) => vector.Length() > 0.00001f ? Vector2.Normalize(vector) : Vector2.Zero;
}
