using System.Numerics;
using actor;

namespace environment;

/// <summary>Walkable area of a place: square cells, each free or blocked. The rows are listed from top to bottom.</summary>
public sealed class WalkMap(IReadOnlyList<string> rows)
{
    /// <summary>Side length of a cell in drawing units.</summary>
    public const int CellSize = 16;

    private const float CellInWorldUnits = CellSize / WorldDrawable.DrawingUnits;

    // Extra cost of a cell beside a blocked one. Paths keep away from walls and furniture if there is room.
    private const int PenaltyBesideBlocked = PathSearch.StraightCost;

    public int Width => rows.Count > 0 ? rows[0].Length : 0;
    public int Height => rows.Count;

    /// <summary>
    /// The map in the format of the path grid: the extra cost of each cell from the lower left on, or -1 if it is blocked.
    /// </summary>
    public string PathGridJson => field ??=
        $$"""{"cell":{{CellInWorldUnits}},"px":0,"py":0,"sizeX":{{Width}},"sizeY":{{Height}},"n":"{{Penalties}}"}""";

    /// <summary>Creates a map from a path grid.</summary>
    public static WalkMap FromPathGrid(PathGrid paths) => new(
        [.. from y in Enumerable.Range(1, paths.Size.Y)
            select string.Concat(
                from x in Enumerable.Range(0, paths.Size.X) select paths.Nodes[x, paths.Size.Y - y].IsWalkable ? '.' : '#')]);

    /// <summary>Whether the cell is free. False outside the map.</summary>
    public bool IsFree(int x, int y) => y >= 0 && y < Height && x >= 0 && x < rows[^(y + 1)].Length && rows[^(y + 1)][x] == '.';

    /// <summary>The cell at a point in drawing units.</summary>
    public static (int X, int Y) CellAt(Vector2 point) => ((int)MathF.Floor(point.X / CellSize), (int)MathF.Floor(point.Y / CellSize));

    /// <summary>The middle of a cell in drawing units.</summary>
    public static Vector2 CenterOf((int X, int Y) cell) => new Vector2(cell.X + 0.5f, cell.Y + 0.5f) * CellSize;

    /// <summary>
    /// Collision shapes in world units. Combines the blocked cells into a few large boxes, and adds four boxes around the map.
    /// </summary>
    public IReadOnlyList<Shape> ToWalls()
    {
        List<Shape> boxes = [Box(-1, -1, Width + 2, 1), Box(-1, Height, Width + 2, 1), Box(-1, 0, 1, Height), Box(Width, 0, 1, Height)];
        var done = new HashSet<(int, int)>();
        foreach ((int x, int y) in Cells())
        {
            if (!NeedsBox(x, y)) continue;
            int width = 1, height = 1;
            while (x + width < Width && NeedsBox(x + width, y)) width++;
            while (y + height < Height && Enumerable.Range(x, width).All(column => NeedsBox(column, y + height))) height++;
            boxes.Add(Box(x, y, width, height));
            for (int cell = 0; cell < width * height; cell++) done.Add((x + cell % width, y + cell / width));
        }
        return boxes;

        bool NeedsBox(int x, int y) => !IsFree(x, y) && !done.Contains((x, y));
    }

    /// <summary>All cells that can be reached from this one without diagonal steps.</summary>
    public HashSet<(int X, int Y)> GetReachableCells((int X, int Y) start)
    {
        var reached = new HashSet<(int, int)>();
        var stack = new Stack<(int X, int Y)>([start]);
        while (stack.TryPop(out (int X, int Y) cell))
        {
            if (!IsFree(cell.X, cell.Y) || !reached.Add(cell)) continue;
            foreach ((int x, int y) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)]) stack.Push((cell.X + x, cell.Y + y));
        }
        return reached;
    }

    private IEnumerable<(int X, int Y)> Cells() =>
        from y in Enumerable.Range(0, Height) from x in Enumerable.Range(0, Width) select (x, y);

    private string Penalties => string.Join('.', Cells().Select(cell => PenaltyOf(cell.X, cell.Y)));

    private int PenaltyOf(int x, int y)
    {
        if (!IsFree(x, y)) return -1;

        return IsBesideBlocked(x, y) ? PenaltyBesideBlocked : 0;
    }

    private bool IsBesideBlocked(int x, int y)
    {
        for (int row = Math.Max(0, y - 1); row <= Math.Min(Height - 1, y + 1); row++)
        {
            for (int column = Math.Max(0, x - 1); column <= Math.Min(Width - 1, x + 1); column++)
            {
                if (!IsFree(column, row)) return true;
            }
        }
        return false;
    }

    private static Shape.Box Box(int x, int y, int width, int height) =>
        new Shape.Box(width * CellInWorldUnits, height * CellInWorldUnits, new Vector2(x + width / 2f, y + height / 2f) * CellInWorldUnits);
}
