using System.Numerics;
using item;

namespace environment;

/// <summary>Marks a garden cell that is the target of a drag or of a task in the queue.</summary>
internal sealed class GardenMarker
{
    // Puts a tool in front of the plant in the drawing order. In world units.
    private const float InFrontOfPlant = 0.01f;

    private readonly SceneObject _marker;

    public GardenMarker(SceneObject garden, GridCell cell = default)
    {
        _marker = garden.AddChild("marker");
        _marker.Add(new Sprite
        {
            Picture = garden.Stage.Pictures.Get("places/garden/mark"),
            Layer = Layer.Ground,
            Order = 2,
            TouchShape = new Shape.Box(3 * CellSize, 3 * CellSize, new Vector2(CellSize, -CellSize) / 2), // including the cells around it
        });
        MoveTo(cell);
    }

    public bool IsVisible { set => _marker.IsActive = value; }

    /// <summary>Moves the marker to a cell. The picture is drawn from the upper left corner.</summary>
    public void MoveTo(GridCell cell) => _marker.Position = new Vector3(cell.position + new Vector2(0, CellSize), 0);

    /// <summary>
    /// Shows the animation of a tool at this cell, in front of the plant and on the player character's side of it.
    /// </summary>
    public void Show(ToolData tool, Vector2 player)
    {
        SceneObject toolObject = _marker.AddChild("tool");
        toolObject.LocalPosition = new Vector3(CellSize / 2, -CellSize - InFrontOfPlant, 0);
        if (player.X < toolObject.Position.X) toolObject.LocalScale = new Vector2(-1, 1);
        toolObject.Add(new ToolAtWork(tool));
    }

    public void Destroy() => _marker.Destroy();

    private static float CellSize => WalkMap.CellSize / WorldDrawable.DrawingUnits;
}
