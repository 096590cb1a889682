namespace environment;

/// <summary>A cell by its column and row, counted from the lower left one. Also a size in cells.</summary>
public readonly record struct GridPoint(int x, int y)
{
    public static GridPoint operator +(GridPoint a, GridPoint b) => new(a.x + b.x, a.y + b.y);
}
