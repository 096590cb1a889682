namespace environment;

/// <summary>A cell by its column and row, counted from the lower left one. Also a size in cells.</summary>
public readonly record struct GridPoint(int x, int y)
{
    public static GridPoint operator +(GridPoint a, GridPoint b) => new(a.x + b.x, a.y + b.y);
    public static GridPoint operator -(GridPoint a, GridPoint b) => new(a.x - b.x, a.y - b.y);

    /// <summary>In cells, as the crow flies.</summary>
    public float DistanceTo(GridPoint other) => MathF.Sqrt(MathF.Pow(x - other.x, 2) + MathF.Pow(y - other.y, 2));
}

/// <summary>
/// What sort of thing stands in a cell. A container is what carries others, so this is what stands on a table. Of each sort
/// there is one in a cell: a chair can stand on a carpet, and no carpet on another.
/// </summary>
public enum GridLayer { Floor, Wall, Door, Carpet, Property, Container, Plant }

/// <summary>Names one thing on a grid: its sort, and the lower left cell that it stands on.</summary>
public readonly record struct GridCellKey(GridLayer layer, GridPoint cell);
