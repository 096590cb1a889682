namespace environment;

/// <summary>
/// The room that a thing takes: a box of cells, how many rows it rises above them, and which cells of the box are really
/// its own. Those are listed row by row from the bottom; a corner bench leaves some free.
/// </summary>
public readonly record struct GridSize(GridPoint bound, int height, IReadOnlyList<bool> indexer)
{
    public static GridSize _1x1 { get; } = Box(1, 1, 1);

    public static GridSize Box(int width, int depth, int height) =>
        new(new(width, depth), height, [.. Enumerable.Repeat(true, width * depth)]);

    /// <summary>Reads 4x2x5: four cells wide, two deep, five high.</summary>
    public static GridSize Parse(string text)
    {
        int[] sides = [.. text.Split('x').Select(side => int.TryParse(side, out int cells) ? cells : 0)];
        return sides is [> 0, > 0, >= 0]
            ? Box(sides[0], sides[1], sides[2])
            : throw new FormatException("must be cells wide, deep and high, like 4x2x5");
    }

    /// <summary>The cells that are its own when it stands at <paramref name="origin"/>, its lower left corner.</summary>
    public IEnumerable<GridPoint> CellsFrom(GridPoint origin)
    {
        for (int i = 0; i < indexer.Count; i++)
        {
            if (indexer[i]) yield return origin + new GridPoint(i % bound.x, i / bound.x);
        }
    }

    /// <summary>Turns it, as seen from above, within a box that keeps its lower left corner.</summary>
    public GridSize Rotate(Facing face)
    {
        if (face == Facing.Top) return this;

        GridPoint turned = face == Facing.Bottom ? bound : new(bound.y, bound.x);
        var mask = new bool[indexer.Count];
        foreach (GridPoint cell in CellsFrom(default))
        {
            GridPoint to = Turn(cell, face);
            mask[to.y * turned.x + to.x] = true;
        }
        return new GridSize(turned, height, mask);
    }

    private GridPoint Turn(GridPoint cell, Facing face) => face switch
    {
        Facing.Right => new(cell.y, bound.x - 1 - cell.x),
        Facing.Bottom => new(bound.x - 1 - cell.x, bound.y - 1 - cell.y),
        Facing.Left => new(bound.y - 1 - cell.y, cell.x),
        _ => throw new ArgumentOutOfRangeException(nameof(face), face, null),
    };
}

/// <summary>Which way furniture is turned. Saves hold the number.</summary>
public enum Facing { Top, Right, Bottom, Left }
