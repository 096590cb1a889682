using System.Numerics;
using SolverShape = nkast.Aether.Physics2D.Collision.Shapes.Shape;

namespace engine;

/// <summary>An area that reports which bodies enter and leave it. It blocks none of them.</summary>
public sealed class Trigger(Shape shape) : Component
{
    private readonly SolverShape[] _solverShapes = SolverShapes.Of(shape);
    private readonly List<Body> _inside = [];

    public BodyLayers DetectedLayers { get; init; } = BodyLayers.All;

    /// <summary>Bodies in the area, in the order in which they entered.</summary>
    public IReadOnlyList<Body> Inside => _inside;

    public event Action<Body>? Entered;

    /// <summary>Raised when a body leaves, or when the body or the trigger is disabled or destroyed.</summary>
    public event Action<Body>? Exited;

    protected override void OnEnable() => Stage.Physics.Add(this);

    protected override void OnDisable()
    {
        Stage.Physics.Remove(this);
        while (_inside.Count > 0) Remove(_inside[^1]);
    }

    /// <summary>
    /// Reports first the bodies that have left, then those that have entered. Listeners may disable any body, and also this trigger.
    /// </summary>
    internal void UpdateInside(List<Body> bodies)
    {
        for (int i = _inside.Count - 1; i >= 0; i--)
        {
            if (i >= _inside.Count) continue; // a listener has removed several bodies
            if (!Contains(_inside[i])) Remove(_inside[i]);
        }
        for (int i = 0; i < bodies.Count && IsRunning; i++)
        {
            Body body = bodies[i];
            if (_inside.Contains(body) || !Contains(body)) continue;
            _inside.Add(body);
            Entered.RaiseSafely(body, Stage.Log);
        }
    }

    internal void Remove(Body body)
    {
        if (_inside.Remove(body)) Exited.RaiseSafely(body, Stage.Log);
    }

    private bool Contains(Body body)
    {
        if (!body.IsRunning || (body.Layer & DetectedLayers) == 0 || body.Object == Object) return false;
        Vector2 position = Object.Position2D;
        foreach (SolverShape solverShape in _solverShapes)
        {
            if (body.Overlaps(solverShape, position)) return true;
        }
        return false;
    }
}
