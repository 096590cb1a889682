using System.Numerics;

namespace environment;

/// <summary>The cells of a place's grid, with their positions in world units.</summary>
public sealed class GridArea
{
    private readonly GridCell[,] _cells;

    private GridArea(GridPoint size, Vector2 origin, float cellSize, Func<GridPoint, (int Kind, int Edge)> getKindAndEdge)
    {
        this.size = size;
        this.origin = origin;
        this.cellSize = cellSize;
        _cells = new GridCell[size.x, size.y];
        foreach (GridPoint cell in Points)
        {
            (int kind, int edge) = getKindAndEdge(cell);
            _cells[cell.x, cell.y] = new GridCell(origin + cellSize * new Vector2(cell.x, cell.y), kind, edge);
        }
    }

    public GridPoint size { get; }

    /// <summary>The lower left corner, in world units.</summary>
    public Vector2 origin { get; }
    public float cellSize { get; }

    public GridCell this[GridPoint cell] => _cells[cell.x, cell.y];

    /// <summary>All cells, row by row from the bottom. Saves use this order.</summary>
    public IEnumerable<GridPoint> Points
    {
        get
        {
            for (int y = 0; y < size.y; y++)
            {
                for (int x = 0; x < size.x; x++) yield return new GridPoint(x, y);
            }
        }
    }

    /// <summary>
    /// Reads a plan with one character per cell, the top row first: <c>.</c> is a free cell, <c>#</c> an edge, <c>_</c> a bottom
    /// edge, <c>+</c> an extension; a blank is outside.
    /// </summary>
    public static GridArea FromPlan(IReadOnlyList<string> rows, Vector2 origin, float cellSize) =>
        new(new(rows[0].Length, rows.Count), origin, cellSize, cell => rows[rows.Count - 1 - cell.y][cell.x] switch
        {
            // Kind and edge, as explained at GridCell.
            '.' => (1, 0),
            '#' => (1, 1),
            '_' => (1, -1),
            '+' => (-1, 0),
            ' ' => (0, 0),
            var unknown => throw new FormatException($"'{unknown}' is not a valid cell."),
        });

    /// <summary>Reads the format that saves use: the kind and the edge of each cell, as in <c>1^0.1^-1</c>.</summary>
    /// <exception cref="FormatException">The number of cells doesn't match the size, or a cell can't be read.</exception>
    public static GridArea FromCellString(string cells, GridPoint size, Vector2 origin, float cellSize)
    {
        string[] cellTexts = cells.TrimEnd('.').Split('.');
        if (size.x < 1 || size.y < 1 || cellSize <= 0 || (long)size.x * size.y != cellTexts.Length)
        {
            throw new FormatException($"{cellTexts.Length} cells don't match a grid of {size.x} x {size.y} with cell size {cellSize}.");
        }

        return new GridArea(size, origin, cellSize, cell => cellTexts[cell.y * size.x + cell.x].Split('^') is [var kind, var edge]
            ? (int.Parse(kind), int.Parse(edge))
            : throw new FormatException($"The cell at {cell.x}, {cell.y} has no kind and edge."));
    }

    public string ToCellString() => string.Join('.', Points.Select(cell => $"{this[cell].kind}^{this[cell].edge}"));

    public bool IsInside(GridPoint cell) => cell.x >= 0 && cell.y >= 0 && cell.x < size.x && cell.y < size.y;

    /// <summary>The cell at a point in world units. It may be outside the area: see <see cref="IsInside"/>.</summary>
    public GridPoint WorldToCell(Vector2 point)
    {
        Vector2 cells = (point - origin) / cellSize;
        return new GridPoint((int)MathF.Floor(cells.X), (int)MathF.Floor(cells.Y));
    }
}
