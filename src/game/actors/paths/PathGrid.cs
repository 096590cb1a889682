using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using core;

namespace actor;

/// <summary>Takes the points of a way, from the first step to its end. The list belongs to the path grid: copy what is needed.</summary>
public delegate void PathFoundCallback(IReadOnlyList<Vector2> points);

/// <summary>
/// Finds ways through a place: square cells, each free or blocked. A way goes from cell to cell, also slantwise between
/// two blocked ones. Where the target is blocked it ends as near to it as one can get.
/// </summary>
public sealed class PathGrid
{
    private readonly Stack<List<Vector2>> _spareLists = new();
    private PathSearch _search;

    /// <param name="nodes">By column and row, from the lower left.</param>
    /// <param name="origin">The lower left corner, in world units.</param>
    /// <param name="cellSize">The side of a cell, in world units.</param>
    public PathGrid(PathNode[,] nodes, Vector2 origin, float cellSize) => Reset(nodes, origin, cellSize);

    public PathNode[,] Nodes { get; private set; }
    public Vector2 Origin { get; private set; }
    public float CellSize { get; private set; }
    public (int X, int Y) Size => (Nodes.GetLength(0), Nodes.GetLength(1));

    /// <summary>The middle of every cell on which somebody can stand.</summary>
    public IEnumerable<Vector2> FreePlaces =>
        Enumerable.Range(0, Size.X * Size.Y).Where(cell => Nodes[cell % Size.X, cell / Size.X].walkable).Select(MiddleOf);

    /// <summary>Things were moved: whoever holds this grid finds new ways from now on.</summary>
    [MemberNotNull(nameof(Nodes), nameof(_search))]
    public void Reset(PathNode[,] nodes, Vector2 origin, float cellSize)
    {
        (Nodes, Origin, CellSize) = (nodes, origin, cellSize);
        _search = new PathSearch(nodes);
    }

    /// <summary>Whether somebody can stand there. Beyond the grid nobody can.</summary>
    public bool IsWalkable(Vector2 point)
    {
        Vector2 cell = (point - Origin) / CellSize;
        return cell.X >= 0 && cell.Y >= 0 && cell.X < Size.X && cell.Y < Size.Y && Nodes[(int)cell.X, (int)cell.Y].walkable;
    }

    /// <summary>Whether somebody can walk from here to there, and stand.</summary>
    public bool IsReachable(Vector2 start, Vector2 point)
    {
        if (!IsWalkable(point)) return false;

        int target = CellAt(point);
        _search.Find(CellAt(start), target);
        return _search.HasReached(target);
    }

    /// <summary>Answers before it returns. Without a point, one is there already or can get no nearer.</summary>
    public void FindPath(Vector2 start, Vector2 target, PathFoundCallback? callback)
    {
        List<Vector2> points = _spareLists.TryPop(out List<Vector2>? spare) ? spare : [];
        int from = CellAt(start);
        int? end = _search.Find(from, CellAt(target));
        if (end is { } last) Trace(from, last, start, points);
        callback?.Invoke(points);
        points.Clear();
        _spareLists.Push(points);
        if (end is null) GameLog.Log("target node missing.");
    }

    /// <summary>Writes the way down, backwards from its end. If that was never reached, it ends where it starts.</summary>
    private void Trace(int from, int end, Vector2 start, List<Vector2> points)
    {
        if (!_search.HasReached(end))
        {
            points.Add(start);
            return;
        }
        for (int cell = end; cell != from; cell = _search.Before(cell)) points.Add(MiddleOf(cell));
        points.Reverse();
    }

    /// <summary>Outside of the grid it is the nearest one at its border.</summary>
    private int CellAt(Vector2 point)
    {
        Vector2 cell = (point - Origin) / CellSize;
        int x = Math.Clamp((int)MathF.Floor(cell.X), 0, Size.X - 1), y = Math.Clamp((int)MathF.Floor(cell.Y), 0, Size.Y - 1);
        return y * Size.X + x;
    }

    private Vector2 MiddleOf(int cell)
    {
        (int y, int x) = Math.DivRem(cell, Size.X);
        return Origin + new Vector2(x + 0.5f, y + 0.5f) * CellSize;
    }
}

/// <summary>One cell of a <see cref="PathGrid"/>. A penalty makes a step onto it unwelcome; a straight step alone costs 10.</summary>
public readonly record struct PathNode(bool walkable, int Penalty = 0);
