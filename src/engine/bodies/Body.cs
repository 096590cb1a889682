using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;
using Form = nkast.Aether.Physics2D.Collision.Shapes.Shape;
using Solid = nkast.Aether.Physics2D.Dynamics.Body;

namespace engine;

/// <summary>
/// Lets its object walk: it moves with a <see cref="Velocity"/> and stops at whatever it <see cref="Meets"/>.
/// Whoever sets the object's position puts the body there.
/// </summary>
public sealed class Body(Shape shape) : Component
{
    // Nobody gets farther in one step: it was put there.
    private const float LongestStep = 0.5f;

    private Solid _solid = null!;
    private Vector2 _before;
    private Vector2 _now;
    private Vector2 _shown;

    public BodyLayers Layer { get; init; } = BodyLayers.People;

    /// <summary>Whoever is set down inside of something that it meets is pushed out of it.</summary>
    public BodyLayers Meets
    {
        get;
        set
        {
            field = value;
            if (!IsRunning) return;

            Forms.Meet(_solid, value);
            Stage.Bodies.LookAgain();
        }
    } = BodyLayers.Walls;

    /// <summary>Goes where its velocity leads, whatever stands in its way.</summary>
    public bool IsUnstoppable { get; init; }

    /// <summary>World units a second. After a step it is what the walls have left of it.</summary>
    public Vector2 Velocity
    {
        get;
        set
        {
            // The usual slip: a direction of no length was brought to length 1. The solver would lose it for ever.
            if (!float.IsFinite(value.X + value.Y)) throw new ArgumentException($"{Object} cannot walk with {value}.");
            field = value;
        }
    }

    internal Vector2 Place
    {
        get => Object.Foot;
        private set => Object.Position = new Vector3(value, Object.Position.Z);
    }

    protected override void OnEnable()
    {
        _before = _now = _shown = Place;
        _solid = Stage.Bodies.AddSolid(Place, IsUnstoppable ? BodyType.Kinematic : BodyType.Dynamic);
        Forms.AddTo(_solid, Forms.Of(shape), Layer, Meets);
        Stage.Bodies.Add(this);
    }

    protected override void OnDisable()
    {
        Stage.Bodies.Remove(this);
        Stage.Bodies.RemoveSolid(_solid);
    }

    /// <summary>Takes the object from where it was shown back to where its body is, unless somebody has put it elsewhere.</summary>
    internal void Return()
    {
        if (Place == _shown) Show(_now);
        else _before = _now = _shown = Place;
    }

    internal void BeginStep()
    {
        if (_before != _now || Velocity != Vector2.Zero) Stage.Bodies.LookAgain(); // it walks, or is being pushed out of something
        _before = _now;
        _now = Place;
        Stage.Bodies.Put(_solid, _now);
        _solid.LinearVelocity = new(Velocity.X, Velocity.Y);
    }

    internal void EndStep()
    {
        _now = new(_solid.Position.X, _solid.Position.Y);
        if (Vector2.DistanceSquared(_before, _now) > LongestStep * LongestStep) _before = _now;
        Velocity = new(_solid.LinearVelocity.X, _solid.LinearVelocity.Y);
        Show(_now);
    }

    /// <summary>
    /// Frames come more often than steps. Between two of them it is shown a part of the way, or its walk would stutter.
    /// </summary>
    internal void Glide(float share) => Show(_before + (_now - _before) * share); // Lerp rounds, and would move whoever stands still

    /// <summary>Whether it reaches into a form that stands at <paramref name="place"/>.</summary>
    internal bool Touches(Form form, Vector2 place)
    {
        for (int i = 0; i < _solid.FixtureList.Count; i++)
        {
            if (Forms.Overlap(form, place, _solid.FixtureList[i].Shape, Place)) return true;
        }
        return false;
    }

    private void Show(Vector2 place)
    {
        Place = place;
        _shown = Place; // read back: under a turned parent it is not quite the same number
    }
}
