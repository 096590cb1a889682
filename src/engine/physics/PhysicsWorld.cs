using System.Numerics;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;
using SolverBody = nkast.Aether.Physics2D.Dynamics.Body;
using Solver = nkast.Aether.Physics2D.Dynamics.World;

namespace engine;

/// <summary>
/// Physics of walking and collisions, in fixed steps. A <see cref="Body"/> moves, a <see cref="Wall"/> blocks it, and a
/// <see cref="Trigger"/> is an area that detects it. There is no gravity, since the ground is seen from above.
/// </summary>
public sealed class PhysicsWorld
{
    // The solver finds new contacts only at the end of a step, so they take effect in the next one.
    private const int StepsAfterChange = 2;

    private readonly Solver _solver = new(gravity: new(0, 0));
    private readonly List<Body> _bodies = [];
    private readonly List<Wall> _walls = [];
    private readonly List<Trigger> _triggers = [];
    private readonly CircleShape _queryCircle = new(radius: 1, density: 1);

    // Steps until everything is at rest. At 0, the solver is skipped.
    private int _stepsLeft;

    /// <summary>Fills the list with all bodies of these layers that overlap the circle.</summary>
    public void FindInCircle(Vector2 center, float radius, BodyLayers layers, List<Body> result)
    {
        result.Clear();
        _queryCircle.Radius = radius;
        foreach (Body body in _bodies)
        {
            if ((body.Layer & layers) != 0 && body.Overlaps(_queryCircle, center)) result.Add(body);
        }
    }

    /// <summary>Called before the fixed steps of a frame.</summary>
    internal void BeginSteps()
    {
        foreach (Body body in _bodies) body.RestorePosition();
    }

    internal void Step(float seconds)
    {
        foreach (Wall wall in _walls) wall.BeginStep();
        foreach (Body body in _bodies) body.BeginStep();
        // Most of the time nothing moves, and the solver is skipped.
        if (_stepsLeft > 0)
        {
            _stepsLeft--;
            _solver.Step(seconds);
            foreach (Body body in _bodies) body.EndStep();
        }

        // By index, since listeners may add and remove triggers. If that skips one, it is updated in the next step.
        for (int i = 0; i < _triggers.Count; i++) _triggers[i].UpdateInside(_bodies);
    }

    /// <summary>Called after the fixed steps of a frame, with the fraction of the next step that has already passed.</summary>
    internal void EndSteps(float progress)
    {
        foreach (Body body in _bodies) body.Interpolate(progress);
    }

    internal void Add(Body body) => _bodies.Add(body);
    internal void Add(Wall wall) => _walls.Add(wall);
    internal void Add(Trigger trigger) => _triggers.Add(trigger);
    internal void Remove(Wall wall) => _walls.Remove(wall);
    internal void Remove(Trigger trigger) => _triggers.Remove(trigger);

    internal void Remove(Body body)
    {
        _bodies.Remove(body);
        for (int i = 0; i < _triggers.Count; i++) _triggers[i].Remove(body);
    }

    /// <summary>
    /// Makes the solver run again. Called when a body walks, is added, removed or moved, or when its layers change.
    /// </summary>
    internal void Wake() => _stepsLeft = StepsAfterChange;

    internal SolverBody AddSolverBody(Vector2 position, BodyType type)
    {
        Wake();
        SolverBody solverBody = _solver.CreateBody(new(position.X, position.Y), rotation: 0, type);
        solverBody.FixedRotation = true;
        solverBody.SleepingAllowed = false;
        // No continuous collision detection: it allocates, and no body is fast enough to pass through a wall in one step.
        solverBody.IgnoreCCD = true;
        return solverBody;
    }

    internal void RemoveSolverBody(SolverBody solverBody)
    {
        Wake();
        _solver.Remove(solverBody);
    }

    internal void MoveSolverBody(SolverBody solverBody, Vector2 position)
    {
        var solverPosition = new nkast.Aether.Physics2D.Common.Vector2(position.X, position.Y);
        if (solverBody.Position == solverPosition) return;

        Wake();
        solverBody.SetTransformIgnoreContacts(ref solverPosition, angle: 0);
    }
}
