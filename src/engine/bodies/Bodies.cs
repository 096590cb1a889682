using System.Numerics;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;
using Solid = nkast.Aether.Physics2D.Dynamics.Body;
using Solver = nkast.Aether.Physics2D.Dynamics.World;

namespace engine;

/// <summary>
/// Who stands and walks where, moved in fixed steps: see <see cref="Body"/> for who walks, <see cref="Wall"/> for what
/// stops them and <see cref="Trigger"/> for places that notice them. Nothing falls: the ground is seen from above.
/// </summary>
public sealed class Bodies
{
    // The solver only finds out at the end of a step who touches whom now.
    private const int StepsAfterChange = 2;

    private readonly Solver _solver = new(gravity: new(0, 0));
    private readonly List<Body> _bodies = [];
    private readonly List<Wall> _walls = [];
    private readonly List<Trigger> _triggers = [];
    private readonly CircleShape _reach = new(radius: 1, density: 1);

    // How many steps it still takes until all stand as they will go on standing.
    private int _stepsLeft;

    /// <summary>Fills the list with everybody of these layers whose body reaches into the circle.</summary>
    public void FindNear(Vector2 point, float radius, BodyLayers layers, List<Body> found)
    {
        found.Clear();
        _reach.Radius = radius;
        foreach (Body body in _bodies)
        {
            if ((body.Layer & layers) != 0 && body.Touches(_reach, point)) found.Add(body);
        }
    }

    /// <summary>Comes before the steps of a frame.</summary>
    internal void BeginSteps()
    {
        foreach (Body body in _bodies) body.Return();
    }

    internal void Step(float seconds)
    {
        // Mostly everybody stands, and after a step all would be as it was before.
        foreach (Wall wall in _walls) wall.BeginStep();
        foreach (Body body in _bodies) body.BeginStep();
        if (_stepsLeft > 0)
        {
            _stepsLeft--;
            _solver.Step(seconds);
            foreach (Body body in _bodies) body.EndStep();
        }

        // By index: who is told may add and remove triggers. One that is skipped by that notices in the next step.
        for (int i = 0; i < _triggers.Count; i++) _triggers[i].Notice(_bodies);
    }

    /// <summary>Comes after the steps of a frame, with the share of the next one that has already passed.</summary>
    internal void EndSteps(float share)
    {
        foreach (Body body in _bodies) body.Glide(share);
    }

    internal void Add(Body body) => _bodies.Add(body);
    internal void Add(Wall wall) => _walls.Add(wall);
    internal void Add(Trigger trigger) => _triggers.Add(trigger);
    internal void Remove(Wall wall) => _walls.Remove(wall);
    internal void Remove(Trigger trigger) => _triggers.Remove(trigger);

    internal void Remove(Body body)
    {
        _bodies.Remove(body);
        for (int i = 0; i < _triggers.Count; i++) _triggers[i].Forget(body);
    }

    /// <summary>Somebody walks, has come or gone, was put elsewhere, or meets other things than before.</summary>
    internal void LookAgain() => _stepsLeft = StepsAfterChange;

    internal Solid AddSolid(Vector2 place, BodyType type)
    {
        LookAgain();
        Solid solid = _solver.CreateBody(new(place.X, place.Y), rotation: 0, type);
        solid.FixedRotation = true;
        solid.SleepingAllowed = false;
        // Nobody is fast enough to slip through a wall within one step, and looking for such cases allocates.
        solid.IgnoreCCD = true;
        return solid;
    }

    internal void RemoveSolid(Solid solid)
    {
        LookAgain();
        _solver.Remove(solid);
    }

    internal void Put(Solid solid, Vector2 place)
    {
        var there = new nkast.Aether.Physics2D.Common.Vector2(place.X, place.Y);
        if (solid.Position == there) return;

        LookAgain();
        solid.SetTransformIgnoreContacts(ref there, angle: 0);
    }
}
