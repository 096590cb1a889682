namespace environment;

/// <summary>Column and row of a cell, counted from the lower left. Also used for sizes and offsets in cells.</summary>
public readonly record struct GridPoint(int x, int y)
{
    public static GridPoint operator +(GridPoint a, GridPoint b) => new(a.x + b.x, a.y + b.y);
    public static GridPoint operator -(GridPoint a, GridPoint b) => new(a.x - b.x, a.y - b.y);

    /// <summary>This cell and the eight around it. Some of them may be outside the grid.</summary>
    public IEnumerable<GridPoint> WithNeighbors()
    {
        for (int row = y - 1; row <= y + 1; row++)
        {
            for (int column = x - 1; column <= x + 1; column++) yield return new GridPoint(column, row);
        }
    }

    /// <summary>Straight-line distance in cells.</summary>
    public float DistanceTo(GridPoint other) => MathF.Sqrt(MathF.Pow(x - other.x, 2) + MathF.Pow(y - other.y, 2));
}
