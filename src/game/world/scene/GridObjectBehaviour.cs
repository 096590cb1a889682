using System.Numerics;

namespace environment;

/// <summary>
/// Shows one thing that stands on a place's grid. It keeps nothing in mind itself: what has happened to the thing is seen
/// as soon as the view looks at it again.
/// </summary>
public abstract class GridObjectBehaviour : Component
{
    public abstract GridObjectItem GridObject { get; }

    // Over the floor, so that one sees it is in her hands.
    private const float HeldLift = 6 / Thing.DrawingUnits;
    private const float FadeSeconds = 0.4f;
    private const float SeeThrough = 0.2f;
    private static readonly Color s_fits = Color.Hex("#9EF28CD9"), s_doesNotFit = Color.Hex("#FF857AD9");

    /// <summary>It hides her: one can see through it.</summary>
    public bool IsSeeThrough
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Stage.Tweens.Stop(this);
            Stage.Tweens.Run(Render.Tint.A, value ? SeeThrough : 1, FadeSeconds, Fade).Named(this);
        }
    }

    protected Sprite Render { get; } = new();

    /// <summary>Looks at the thing again: where it stands, and how it is now.</summary>
    public virtual void RefreshRender(WorldGrid world)
    {
        Render.Lift = 0;
        // Pictures have their 0,0 in the middle of the front edge.
        Vector2 toMiddle = new(GridObject.Size.bound.x * world.area.cellSize / 2, 0);
        Object.Position = new Vector3(world.area[GridObject.Cell].position + toMiddle, 0);
    }

    /// <summary>She may turn it. Has all its sides drawn, or the last one would stand in the place of the next for a moment.</summary>
    public void ExpectTurns(WorldGrid world)
    {
        var sides = new List<Picture>();
        foreach (Facing side in Enum.GetValues<Facing>())
        {
            GridObject.Facing = side;
            RefreshRender(world);
            if (Render.Picture is { } picture) sides.Add(picture);
        }
        Stage.Pictures.Prepare(sides, Stage.World.View.PixelsPerUnit / Thing.DrawingUnits).LogFailure(Stage.Log);
    }

    /// <summary>She holds it here, after the last <see cref="RefreshRender"/>.</summary>
    public void Hold(bool fits)
    {
        Render.Lift += HeldLift;
        Render.Tint = fits ? s_fits : s_doesNotFit;
    }

    protected override void OnCreate() => Object.Add(Render);

    private void Fade(float alpha) => Render.Tint = Render.Tint with { A = alpha };
}
