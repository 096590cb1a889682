using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using core;

namespace actor;

/// <summary>
/// Receives the points of a path, from the first step to the end. The list is reused after the call: copy what you need.
/// </summary>
public delegate void PathFoundCallback(IReadOnlyList<Vector2> points);

/// <summary>
/// Pathfinding grid of a place: square cells, each free or blocked. Paths go from cell to cell, also diagonally between two
/// blocked ones. If the target is blocked, the path ends as near to it as possible.
/// </summary>
public sealed class PathGrid
{
    private readonly Stack<List<Vector2>> _pooledLists = new();
    private PathSearch _search;

    /// <param name="nodes">Cells by column and row, from the lower left.</param>
    /// <param name="origin">Lower left corner, in world units.</param>
    /// <param name="cellSize">Side of a cell, in world units.</param>
    public PathGrid(PathNode[,] nodes, Vector2 origin, float cellSize) => Reset(nodes, origin, cellSize);

    public PathNode[,] Nodes { get; private set; }
    public Vector2 Origin { get; private set; }
    public float CellSize { get; private set; }
    public (int X, int Y) Size => (Nodes.GetLength(0), Nodes.GetLength(1));

    /// <summary>Centers of all free cells.</summary>
    public IEnumerable<Vector2> FreeCellCenters =>
        Enumerable.Range(0, Size.X * Size.Y).Where(cell => Nodes[cell % Size.X, cell / Size.X].IsWalkable).Select(CenterOf);

    /// <summary>Replaces all cells after objects have been moved. References to this grid stay valid.</summary>
    [MemberNotNull(nameof(Nodes), nameof(_search))]
    public void Reset(PathNode[,] nodes, Vector2 origin, float cellSize)
    {
        Nodes = nodes;
        Origin = origin;
        CellSize = cellSize;
        _search = new PathSearch(nodes);
    }

    /// <summary>Whether the point is in a free cell. False outside the grid.</summary>
    public bool IsWalkable(Vector2 point)
    {
        Vector2 cell = (point - Origin) / CellSize;
        return cell.X >= 0 && cell.Y >= 0 && cell.X < Size.X && cell.Y < Size.Y && Nodes[(int)cell.X, (int)cell.Y].IsWalkable;
    }

    /// <summary>Whether the point is in a free cell, and a path leads there from <paramref name="start"/>.</summary>
    public bool IsReachable(Vector2 start, Vector2 point)
    {
        if (!IsWalkable(point)) return false;

        int target = CellAt(point);
        _search.Find(CellAt(start), target);
        return _search.HasReached(target);
    }

    /// <summary>
    /// Finds a path and passes it to the callback before returning. The path is empty if start and target are in the same cell, or
    /// if the target is blocked and no other cell can be reached. If the target is free but can't be reached, the path is only the
    /// start.
    /// </summary>
    public void FindPath(Vector2 start, Vector2 target, PathFoundCallback? callback)
    {
        List<Vector2> points = _pooledLists.TryPop(out List<Vector2>? pooled) ? pooled : [];
        int from = CellAt(start);
        int? end = _search.Find(from, CellAt(target));
        if (end is { } last) Trace(from, last, start, points);
        callback?.Invoke(points);
        points.Clear();
        _pooledLists.Push(points);
        if (end is null) GameLog.Log("target node missing.");
    }

    /// <summary>
    /// Collects the points of the path, from its end to its start. If the end wasn't reached, the path is only the start.
    /// </summary>
    private void Trace(int from, int end, Vector2 start, List<Vector2> points)
    {
        if (!_search.HasReached(end))
        {
            points.Add(start);
            return;
        }
        for (int cell = end; cell != from; cell = _search.PreviousCell(cell)) points.Add(CenterOf(cell));
        points.Reverse();
    }

    /// <summary>Index of the cell at this point, or of the nearest one if the point is outside the grid.</summary>
    private int CellAt(Vector2 point)
    {
        Vector2 cell = (point - Origin) / CellSize;
        int x = Math.Clamp((int)MathF.Floor(cell.X), 0, Size.X - 1), y = Math.Clamp((int)MathF.Floor(cell.Y), 0, Size.Y - 1);
        return y * Size.X + x;
    }

    private Vector2 CenterOf(int cell)
    {
        (int y, int x) = Math.DivRem(cell, Size.X);
        return Origin + new Vector2(x + 0.5f, y + 0.5f) * CellSize;
    }
}

/// <summary>
/// A cell of a <see cref="PathGrid"/>. The penalty is added to the cost of a step onto it; a straight step costs 10.
/// </summary>
public readonly record struct PathNode(bool IsWalkable, int Penalty = 0);
