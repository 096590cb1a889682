using System.Numerics;

namespace environment;

/// <summary>View of one floor cell. If the floor's picture covers several cells, it shows the part for this cell.</summary>
public sealed class FloorBehaviour(FloorItem floor) : GridObjectBehaviour
{
    private const int CellSize = WalkMap.CellSize;

    public override GridObjectItem GridObject => floor;

    public override void RefreshRender(WorldGrid world)
    {
        Picture whole = Rotate(((FloorData)floor.Data).sprite);
        int columns = (int)whole.Bounds.Width / CellSize, rows = (int)whole.Bounds.Height / CellSize;
        (int x, int y) = (floor.Cell.x % columns, floor.Cell.y % rows);

        Render.Lift = 0;
        (Render.Layer, Render.Order) = (Layer.Ground, -1); // below sunlight and the doormat
        Render.Picture = whole.Crop(new Rect(x * CellSize, (rows - 1 - y) * CellSize, CellSize, CellSize));
        Object.Position = new Vector3(world.area[floor.Cell].position + new Vector2(-x, rows - y) * world.area.cellSize, 0);
    }

    /// <summary>
    /// Rotates the picture by rearranging and mirroring its tiles. Floors with the same rotation still join each other.
    /// </summary>
    private Picture Rotate(Picture whole)
    {
        if (floor.Facing == Facing.Top) return whole;

        bool isMirrored = floor.Facing is Facing.Right or Facing.Bottom;
        bool isUpsideDown = floor.Facing is Facing.Bottom or Facing.Left;
        var tiles = new Tile[(int)whole.Bounds.Width / CellSize, (int)whole.Bounds.Height / CellSize];
        (int right, int bottom) = (tiles.GetLength(0) - 1, tiles.GetLength(1) - 1);
        for (int i = 0; i < tiles.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, right + 1);
            int column = isMirrored ? right - x : x;
            int row = isUpsideDown ? bottom - y : y;
            tiles[x, y] = new Tile(whole, column, row, isMirrored, isUpsideDown);
        }
        return Stage.Pictures.FromTiles($"{whole.Name}: {floor.Facing}", whole.Bounds, tiles);
    }
}
