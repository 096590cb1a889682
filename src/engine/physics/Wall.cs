using nkast.Aether.Physics2D.Dynamics;
using Solid = nkast.Aether.Physics2D.Dynamics.Body;

namespace engine;

/// <summary>Blocks bodies. One wall can have many shapes, such as all obstacles in a place.</summary>
public sealed class Wall(params IReadOnlyList<Shape> shapes) : Component
{
    private Solid _solid = null!;

    public BodyLayers Layer { get; init; } = BodyLayers.Walls;
    public BodyLayers Meets { get; init; } = BodyLayers.All;

    protected override void OnEnable()
    {
        _solid = Stage.Bodies.AddSolid(Object.Foot, BodyType.Static);
        foreach (Shape shape in shapes) Forms.AddTo(_solid, Forms.OfWall(shape), Layer, Meets);
        Stage.Bodies.Add(this);
    }

    protected override void OnDisable()
    {
        Stage.Bodies.Remove(this);
        Stage.Bodies.RemoveSolid(_solid);
    }

    internal void BeginStep() => Stage.Bodies.Put(_solid, Object.Foot);
}
