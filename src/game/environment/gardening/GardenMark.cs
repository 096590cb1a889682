using System.Numerics;
using item;

namespace environment;

/// <summary>Marks a garden cell that is the target of a drag or of a task in the queue.</summary>
internal sealed class GardenMark
{
    private readonly SceneObject _mark;

    public GardenMark(SceneObject garden, GridCell cell = default)
    {
        _mark = garden.AddChild("mark");
        _mark.Add(new Sprite
        {
            Picture = garden.Stage.Pictures.Get("places/garden/mark"),
            Layer = Layer.Ground,
            Order = 2,
            TouchShape = new Shape.Box(3 * Side, 3 * Side, new Vector2(Side, -Side) / 2), // including the cells around it
        });
        Put(cell);
    }

    public bool IsVisible { set => _mark.IsActive = value; }

    /// <summary>Moves the mark to a cell. The picture is drawn from the upper left corner.</summary>
    public void Put(GridCell cell) => _mark.Position = new Vector3(cell.position + new Vector2(0, Side), 0);

    /// <summary>
    /// Shows the animation of a tool at this cell, in front of the plant and on the player character's side of it.
    /// </summary>
    public void Show(ToolData tool, Vector2 player)
    {
        SceneObject place = _mark.AddChild("hand");
        place.LocalPosition = new Vector3(Side / 2, -Side - 0.01f, 0);
        if (player.X < place.Position.X) place.LocalScale = new Vector2(-1, 1);
        place.Add(new ToolAtWork(tool));
    }

    public void Destroy() => _mark.Destroy();

    private static float Side => WalkMap.Cell / WorldDrawable.DrawingUnits;
}
