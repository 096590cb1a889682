using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;
using SolverBody = nkast.Aether.Physics2D.Dynamics.Body;
using SolverShape = nkast.Aether.Physics2D.Collision.Shapes.Shape;

namespace engine;

/// <summary>
/// Physics body that moves its object: with a <see cref="Velocity"/>, up to the obstacles that it <see cref="CollidesWith"/>.
/// Setting the object's position moves the body there.
/// </summary>
public sealed class Body(Shape shape) : Component
{
    // Longest step, in world units. A body that moves farther was placed there: its movement isn't interpolated.
    private const float MaxStepDistance = 0.5f;

    private SolverBody _solverBody = null!;

    // Positions after the last two steps, and the one between them at which the object is shown.
    private Vector2 _previousPosition;
    private Vector2 _currentPosition;
    private Vector2 _shownPosition;

    public BodyLayers Layer { get; init; } = BodyLayers.People;

    /// <summary>
    /// Layers that block this body, if what is on them collides with its <see cref="Layer"/>, too. A body placed inside such an obstacle
    /// is pushed out.
    /// </summary>
    public BodyLayers CollidesWith
    {
        get;
        set
        {
            field = value;
            if (!IsRunning) return;

            SolverShapes.SetCollidesWith(_solverBody, value);
            Stage.Physics.Wake();
        }
    } = BodyLayers.Walls;

    /// <summary>Whether the body moves with its velocity through all obstacles.</summary>
    public bool IgnoresObstacles { get; init; }

    /// <summary>Velocity in world units per second. After a step, only the part that was not blocked.</summary>
    public Vector2 Velocity
    {
        get;
        set
        {
            // Catches NaN, usually from normalizing a zero vector. The solver would lose the body for good.
            if (!float.IsFinite(value.X + value.Y)) throw new ArgumentException($"{Object} cannot have the velocity {value}.");
            field = value;
        }
    }

    internal Vector2 Position
    {
        get => Object.Position2D;
        private set => Object.Position = new Vector3(value, Object.Position.Z);
    }

    protected override void OnEnable()
    {
        _previousPosition = _currentPosition = _shownPosition = Position;
        _solverBody = Stage.Physics.AddSolverBody(Position, IgnoresObstacles ? BodyType.Kinematic : BodyType.Dynamic);
        SolverShapes.AddTo(_solverBody, SolverShapes.Of(shape), Layer, CollidesWith);
        Stage.Physics.Add(this);
    }

    protected override void OnDisable()
    {
        Stage.Physics.Remove(this);
        Stage.Physics.RemoveSolverBody(_solverBody);
    }

    /// <summary>
    /// Moves the object from its interpolated position back to that of the body, unless its position was set meanwhile.
    /// </summary>
    internal void RestorePosition()
    {
        if (Position == _shownPosition) ShowAt(_currentPosition);
        else _previousPosition = _currentPosition = _shownPosition = Position;
    }

    internal void BeginStep()
    {
        if (_previousPosition != _currentPosition || Velocity != Vector2.Zero) Stage.Physics.Wake(); // moving, or being pushed out
        _previousPosition = _currentPosition;
        _currentPosition = Position;
        Stage.Physics.MoveSolverBody(_solverBody, _currentPosition);
        _solverBody.LinearVelocity = new(Velocity.X, Velocity.Y);
    }

    internal void EndStep()
    {
        _currentPosition = new(_solverBody.Position.X, _solverBody.Position.Y);
        bool wasPlaced = Vector2.Distance(_previousPosition, _currentPosition) > MaxStepDistance;
        if (wasPlaced) _previousPosition = _currentPosition;
        Velocity = new(_solverBody.LinearVelocity.X, _solverBody.LinearVelocity.Y);
        ShowAt(_currentPosition);
    }

    /// <summary>
    /// Shows the object between its positions after the last two steps. Frames are more frequent than steps, so walking would
    /// stutter.
    /// </summary>
    // Vector2.Lerp would round, and so move idle bodies.
    internal void Interpolate(float progress) => ShowAt(_previousPosition + (_currentPosition - _previousPosition) * progress);

    /// <summary>Whether the body overlaps this solver shape at <paramref name="position"/>.</summary>
    internal bool Overlaps(SolverShape solverShape, Vector2 position)
    {
        for (int i = 0; i < _solverBody.FixtureList.Count; i++)
        {
            if (SolverShapes.Overlap(solverShape, position, _solverBody.FixtureList[i].Shape, Position)) return true;
        }
        return false;
    }

    private void ShowAt(Vector2 position)
    {
        Position = position;
        // Read back, since rounding under a rotated parent changes it a little.
        _shownPosition = Position;
    }
}
