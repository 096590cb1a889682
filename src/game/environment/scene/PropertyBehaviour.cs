using System.Numerics;
using userInterface;

namespace environment;

/// <summary>View of a piece of furniture.</summary>
public sealed class PropertyBehaviour(PropertyItem furniture) : GridObjectBehaviour
{
    private bool _hasLights;

    public override GridObjectItem GridObject => furniture;

    /// <summary>Whether the furniture stands in the room. False for the preview of a held item.</summary>
    private bool IsPlaced => furniture.World is not null;

    public override void RefreshRender(WorldGrid world)
    {
        base.RefreshRender(world);
        (Render.Layer, Render.Order) = furniture.propertyData.isCarpet ? (Layer.Ground, 1) : (Layer.Standing, 0);
        (Render.Picture, Render.IsMirrored) = View;
        if (furniture.Parent is { } table) StandOn(table, world);
        if (_hasLights || !IsPlaced) return;

        _hasLights = true; // the light needs the final position
        PlaceLights.Add(Render, furniture.propertyData.top);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsPlaced || furniture.Use is not { } use) return;

        WorldButton button = Object.Add(use.CreateButton(furniture.propertyData.top, Stage.Theme));
        button.OnClick += () => Object.Parent?.Get<WorldGridMapHandler>()?.Use(furniture);
    }

    private (Picture? Picture, bool IsMirrored) View => furniture.Facing switch
    {
        Facing.Top => (furniture.propertyData.top, false),
        Facing.Right => (furniture.propertyData.right, false),
        Facing.Bottom => (furniture.propertyData.bottom, false),
        Facing.Left => (furniture.propertyData.right, true),
        var face => throw new ArgumentOutOfRangeException(nameof(furniture), face, null),
    };

    /// <summary>
    /// Positions an item on its table. Both have the same foot for the drawing order, so that no person is drawn between them. On
    /// the table, front rows are drawn above back rows.
    /// </summary>
    private void StandOn(PropertyItem table, WorldGrid world)
    {
        int rows = furniture.Cell.y - table.Cell.y;
        Render.Lift = rows * world.area.cellSize;
        float depth = rows - world.area.size.y; // always below 0, the table's depth, and thus in front
        Object.Position = new Vector3(Object.Position.X, world.area[table.Cell].position.Y, depth);
    }
}
