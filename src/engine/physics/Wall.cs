using nkast.Aether.Physics2D.Dynamics;
using Solid = nkast.Aether.Physics2D.Dynamics.Body;

namespace engine;

/// <summary>Blocks bodies. One wall can have many shapes, such as all obstacles in a place.</summary>
public sealed class Wall(params IReadOnlyList<Shape> shapes) : Component
{
    private Solid _solid = null!;

    public BodyLayers Layer { get; init; } = BodyLayers.Walls;
    public BodyLayers CollidesWith { get; init; } = BodyLayers.All;

    protected override void OnEnable()
    {
        _solid = Stage.Physics.AddSolid(Object.Position2D, BodyType.Static);
        foreach (Shape shape in shapes) SolverShapes.AddTo(_solid, SolverShapes.OfWall(shape), Layer, CollidesWith);
        Stage.Physics.Add(this);
    }

    protected override void OnDisable()
    {
        Stage.Physics.Remove(this);
        Stage.Physics.RemoveSolid(_solid);
    }

    internal void BeginStep() => Stage.Physics.MoveSolid(_solid, Object.Position2D);
}
