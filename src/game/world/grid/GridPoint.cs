namespace environment;

/// <summary>A cell by its column and row, counted from the lower left one. Also a size in cells.</summary>
public readonly record struct GridPoint(int x, int y)
{
    public static GridPoint operator +(GridPoint a, GridPoint b) => new(a.x + b.x, a.y + b.y);
}

/// <summary>What sort of thing stands in a cell. A container is what carries others, so this is what stands on a table.</summary>
public enum GridLayer { Floor, Wall, Property, Container, Plant }

/// <summary>Names one thing on a grid: its sort, and the lower left cell that it stands on.</summary>
public readonly record struct GridCellKey(GridLayer layer, GridPoint cell);
