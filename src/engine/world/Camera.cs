using System.Numerics;

namespace engine;

/// <summary>
/// Shows the part of the world around its object. Follows a target smoothly and keeps the view inside the bounds. Of several
/// enabled cameras, the one enabled last is used.
/// </summary>
public sealed class Camera : Component
{
    private CameraBounds? _bounds;

    /// <summary>Visible height in world units.</summary>
    public float Height { get; set; } = 16;

    /// <summary>
    /// Time constant of the smoothing: how long the camera takes to close most of the distance to its target. 0 follows at once.
    /// </summary>
    public float DampingSeconds { get; set; } = 0.25f;

    /// <summary>The object to follow. Without a target, the camera stays where it is.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>
    /// Outline of the place, a polygon of any shape. The view never leaves it, and is centred where the place is smaller than the
    /// view.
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

    /// <summary>Follows another object from now on, and moves there without smoothing.</summary>
    public void JumpTo(SceneObject target)
    {
        Target = target;
        Object.Position = target.Position with { Z = Object.Position.Z };
    }

    protected override void OnEnable() => Stage.World.Add(this);
    protected override void OnDisable() => Stage.World.Remove(this);

    /// <summary>
    /// Moves the camera and returns the new view. Called after all other objects have moved, or the view would lag behind the
    /// target.
    /// </summary>
    internal View UpdateView(Vector2 windowSize, float seconds)
    {
        if (Target is { IsDestroyed: true }) Target = null;
        Vector2 current = Object.Position2D, target = Target?.Position2D ?? current;
        // One pixel larger than the view, so that rounding never shows what lies beyond the bounds.
        Vector2 halfSize = (windowSize / 2 + Vector2.One) * (Height / windowSize.Y);
        Vector2 goal = _bounds?.NearestCenter(target, halfSize) ?? target;
        Vector2 center = DampingSeconds > 0 ? Vector2.Lerp(goal, current, MathF.Exp(-seconds / DampingSeconds)) : goal;
        center = _bounds?.NearestCenter(center, halfSize) ?? center;

        Object.Position = new Vector3(center, Object.Position.Z);
        // The point that keeps still on the screen: the target, or the world itself along an axis on which the bounds stop the
        // camera.
        var fixedPoint = new Vector2(goal.X == target.X ? target.X : 0, goal.Y == target.Y ? target.Y : 0);
        return View.Around(center, fixedPoint, Height, windowSize);
    }
}
