/*
 * Keeps one static solver body, carrying all the shapes, for as long as the component is enabled,
 * and BeginStep passes the object's position on to it.
 */
using nkast.Aether.Physics2D.Dynamics;
using SolverBody = nkast.Aether.Physics2D.Dynamics.Body;

namespace engine;

/// <summary>Blocks bodies. One wall can have many shapes, such as all obstacles in a place.</summary>
public sealed class Wall(params IReadOnlyList<Shape> shapes) : Component
{
    private SolverBody _solverBody = null!;

    public BodyLayers Layer { get; init; } = BodyLayers.Walls;
    public BodyLayers CollidesWith { get; init; } = BodyLayers.All;

    protected override void OnEnable()
    {
        _solverBody = Stage.Physics.AddSolverBody(Object.Position2D, BodyType.Static);
        foreach (Shape shape in shapes) SolverShapes.AddTo(_solverBody, SolverShapes.OfWall(shape), Layer, CollidesWith);
        // Comes last, since BeginStep needs the body.
        Stage.Physics.Add(this);
    }

    protected override void OnDisable()
    {
        // Reverse order of OnEnable: the wall is unregistered while its body still exists.
        Stage.Physics.Remove(this);
        Stage.Physics.RemoveSolverBody(_solverBody);
    }

    /// <summary>
    /// The solver doesn't move static bodies itself, so a moved object takes its wall along only
    /// through this call.
    /// </summary>
    internal void BeginStep() => Stage.Physics.MoveSolverBody(_solverBody, Object.Position2D);
}
