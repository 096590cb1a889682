namespace environment;

/// <summary>
/// Size of an item on the grid: a box of cells, its height in rows, and a mask of the cells that the item really takes. The mask
/// is listed row by row from the bottom; a corner bench, for example, leaves some cells free.
/// </summary>
public readonly record struct GridSize(GridPoint bound, int height, IReadOnlyList<bool> indexer)
{
    public static GridSize _1x1 { get; } = Box(1, 1, 1);

    public static GridSize Box(int width, int depth, int height) =>
        new(new(width, depth), height, [.. Enumerable.Repeat(true, width * depth)]);

    /// <summary>Reads the format used in content: 4x2x5 is four cells wide, two deep and five high.</summary>
    public static GridSize Parse(string text)
    {
        int[] lengths = [.. text.Split('x').Select(side => int.TryParse(side, out int cells) ? cells : 0)];
        return lengths is [> 0, > 0, >= 0]
            ? Box(lengths[0], lengths[1], lengths[2])
            : throw new FormatException("must be cells wide, deep and high, like 4x2x5");
    }

    /// <summary>
    /// The cells that an object of this size takes when the lower left corner of its box is at <paramref name="origin"/>.
    /// </summary>
    public IEnumerable<GridPoint> CellsFrom(GridPoint origin)
    {
        for (int i = 0; i < indexer.Count; i++)
        {
            if (indexer[i]) yield return origin + new GridPoint(i % bound.x, i / bound.x);
        }
    }

    /// <summary>Rotates the cells as seen from above. The lower left corner of the box stays where it is.</summary>
    public GridSize Rotate(Facing facing)
    {
        if (facing == Facing.Top) return this;

        GridPoint rotatedBound = facing == Facing.Bottom ? bound : new(bound.y, bound.x);
        var mask = new bool[indexer.Count];
        foreach (GridPoint cell in CellsFrom(default))
        {
            GridPoint rotatedCell = RotateCell(cell, facing);
            mask[rotatedCell.y * rotatedBound.x + rotatedCell.x] = true;
        }
        return new GridSize(rotatedBound, height, mask);
    }

    private GridPoint RotateCell(GridPoint cell, Facing facing) => facing switch
    {
        Facing.Right => new(cell.y, bound.x - 1 - cell.x),
        Facing.Bottom => new(bound.x - 1 - cell.x, bound.y - 1 - cell.y),
        Facing.Left => new(bound.y - 1 - cell.y, cell.x),
        _ => throw new ArgumentOutOfRangeException(nameof(facing), facing, null),
    };
}

/// <summary>Rotation of an item on the grid. Saves contain the number.</summary>
public enum Facing { Top, Right, Bottom, Left }
