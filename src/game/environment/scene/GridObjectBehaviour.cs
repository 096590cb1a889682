using System.Numerics;

namespace environment;

/// <summary>
/// View of one item on a grid. <see cref="RefreshRender"/> reads everything from the item, except <see cref="IsSeeThrough"/>.
/// </summary>
public abstract class GridObjectBehaviour : Component
{
    // Raises the preview of a held item above the floor.
    private const float HeldLift = 6 / WorldDrawable.DrawingUnits;
    private const float FadeSeconds = 0.4f;
    private const float SeeThroughAlpha = 0.2f;
    private static readonly Color s_fits = Color.Hex("#9EF28CD9"), s_doesNotFit = Color.Hex("#FF857AD9");

    public abstract GridObjectItem GridObject { get; }

    /// <summary>Whether the item is drawn transparent, since it hides the player character or a held item.</summary>
    public bool IsSeeThrough
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Stage.Tweens.Stop(this);
            Stage.Tweens.Run(Render.Tint.A, value ? SeeThroughAlpha : 1, FadeSeconds, Fade).Named(this);
        }
    }

    protected Sprite Render { get; } = new();

    /// <summary>Updates the picture and the position from the item.</summary>
    public virtual void RefreshRender(WorldGrid world)
    {
        Render.Lift = 0;
        // The origin of the pictures is in the middle of the front edge.
        Vector2 toCenter = new(GridObject.Size.bound.x * world.area.cellSize / 2, 0);
        Object.Position = new Vector3(world.area[GridObject.Cell].position + toCenter, 0);
    }

    /// <summary>
    /// Preloads the pictures for all rotations. Otherwise the old rotation would be visible for a moment after turning.
    /// </summary>
    public void PreloadRotations(WorldGrid world)
    {
        Facing facing = GridObject.Facing;
        var sides = new List<Picture>();
        foreach (Facing side in Enum.GetValues<Facing>())
        {
            GridObject.Facing = side;
            RefreshRender(world);
            if (Render.Picture is { } picture) sides.Add(picture);
        }
        GridObject.Facing = facing;
        RefreshRender(world);
        Stage.Pictures.Prepare(sides, Stage.World.View.PixelsPerUnit / WorldDrawable.DrawingUnits).LogFailure(Stage.Log);
    }

    /// <summary>
    /// Shows the item as held: in front of furniture that would hide it, and coloured by whether it fits. Call after each
    /// <see cref="RefreshRender"/>.
    /// </summary>
    public void ShowAsHeld(bool fits)
    {
        Render.Lift += HeldLift;
        // A wall is high enough to be seen behind furniture, and the windows of the back wall are drawn in front of it.
        if (GridObject is not WallItem) Render.Layer = Layer.Front;
        Render.Tint = fits ? s_fits : s_doesNotFit;
    }

    protected override void OnCreate() => Object.Add(Render);

    private void Fade(float alpha) => Render.Tint = Render.Tint with { A = alpha };
}
