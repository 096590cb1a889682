using System.Numerics;

namespace engine;

/// <summary>
/// Shows the part of the world where its object is. It glides after a target and keeps the view inside its bounds.
/// Of several cameras, the one switched on last is the main one.
/// </summary>
public sealed class Camera : Component
{
    private CameraBounds? _bounds;

    /// <summary>World units from the top to the bottom of the window.</summary>
    public float Height { get; set; } = 16;

    /// <summary>About how long it takes to catch up with its target.</summary>
    public float DampingSeconds { get; set; } = 0.25f;

    /// <summary>Whom it follows. Without a target it stays with its object.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>
    /// The outline of the place, which the view never leaves. Where the place is
    /// smaller than the view, it stands in the middle.
    /// </summary>
    public IReadOnlyList<Vector2>? Bounds
    {
        get;
        set
        {
            field = value;
            _bounds = value is null ? null : new CameraBounds(value);
        }
    }

    /// <summary>Follows somebody else from now on, and is there at once.</summary>
    public void JumpTo(SceneObject target)
    {
        Target = target;
        Object.Position = target.Position with { Z = Object.Position.Z };
    }

    protected override void OnEnable() => Stage.World.Add(this);
    protected override void OnDisable() => Stage.World.Remove(this);

    /// <summary>Comes when everybody has moved, or the target would run ahead of the view.</summary>
    internal View Look(Vector2 window, float seconds)
    {
        if (Target is { IsDestroyed: true }) Target = null;
        Vector2 own = Flat(Object.Position), wished = Target is null ? own : Flat(Target.Position);
        // One pixel less than there is: rounding must not show what lies beyond the edge.
        Vector2 half = (window / 2 + Vector2.One) * (Height / window.Y);
        Vector2 goal = _bounds?.Nearest(wished, half) ?? wished;
        Vector2 middle = DampingSeconds > 0 ? Vector2.Lerp(goal, own, MathF.Exp(-seconds / DampingSeconds)) : goal;
        middle = _bounds?.Nearest(middle, half) ?? middle;

        Object.Position = new Vector3(middle, Object.Position.Z);
        // At an edge the place has to stand still on the window, not the one who walks towards it.
        var steady = new Vector2(goal.X == wished.X ? wished.X : 0, goal.Y == wished.Y ? wished.Y : 0);
        return View.Around(middle, steady, Height, window);
    }

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
}
