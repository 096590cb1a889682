using System.Numerics;
using core;
using tovarine.util;

namespace actor;

/// <summary>Takes the points of a way, from the first step to its end. The list belongs to the path grid: copy what is needed.</summary>
public delegate void PathFoundCallback(IReadOnlyList<Vector2> points);

/// <summary>
/// Finds ways through a place: square cells, each free or blocked. A way goes from cell to cell, also slantwise between
/// two blocked ones. Where the target cannot be entered it ends beside it.
/// </summary>
public sealed class PathGrid
{
    private const int StraightCost = 10;
    private const int SlantCost = 14;

    private readonly PathStep[,] _steps;
    private readonly Heap<PathStep> _open;
    private readonly Stack<List<Vector2>> _freeLists = new();
    private int _search;

    public PathGrid(PathNode[,] nodes, Vector2 origin, float cellSize)
    {
        Nodes = (PathNode[,])nodes.Clone();
        Origin = origin;
        CellSize = cellSize;
        _open = new Heap<PathStep>(nodes.Length);
        _steps = new PathStep[Size.X, Size.Y];
        foreach (PathNode node in nodes) _steps[node.GridPosition.X, node.GridPosition.Y] = new PathStep(node);
    }

    /// <summary>By column and row, from the lower left.</summary>
    public PathNode[,] Nodes { get; }
    public (int X, int Y) Size => (Nodes.GetLength(0), Nodes.GetLength(1));

    /// <summary>The lower left corner, in world units.</summary>
    public Vector2 Origin { get; }
    public float CellSize { get; }

    public PathNode GetNode(int x, int y) => Nodes[x, y];

    /// <summary>Answers before it returns. No points: she is there already, or cannot get any nearer.</summary>
    public void FindPath(Vector2 start, Vector2 target, PathFoundCallback? callback)
    {
        PathStep from = StepAt(start), to = StepAt(target);
        PathStep? end = Search(from, to);
        List<Vector2> points = _freeLists.TryPop(out List<Vector2>? free) ? free : [];
        if (end is not null) Trace(from, end, start, points);
        callback?.Invoke(points);
        points.Clear();
        _freeLists.Push(points);
        if (end is null) GameLog.Log("target node missing.");
    }

    /// <summary>Returns where the way ends: the target, or when that is blocked the nearest cell that can be reached.</summary>
    private PathStep? Search(PathStep from, PathStep to)
    {
        PathStep? nearest = null;
        _open.Clear();
        from.Reach(++_search, before: null, costFromStart: 0, GetDistance(from, to));
        _open.Add(from);
        while (_open.Count > 0)
        {
            PathStep current = _open.RemoveFirst();
            if (current != from && (nearest is null || current.CostToTarget < nearest.CostToTarget)) nearest = current;
            if (current == to) break;
            ReachNeighbours(current, to);
        }
        return to.Node.walkable ? to : nearest;
    }

    private void ReachNeighbours(PathStep current, PathStep to)
    {
        (int x, int y) = current.Node.GridPosition;
        int right = Math.Min(x + 1, Size.X - 1), top = Math.Min(y + 1, Size.Y - 1);
        for (int column = Math.Max(x - 1, 0); column <= right; column++)
        {
            for (int row = Math.Max(y - 1, 0); row <= top; row++) Reach(_steps[column, row], current, to);
        }
    }

    private void Reach(PathStep step, PathStep before, PathStep to)
    {
        bool isKnown = step.Search == _search;
        if (!step.Node.walkable || (isKnown && !_open.Contains(step))) return;

        int cost = before.CostFromStart + GetDistance(before, step) + step.Node.Penalty;
        if (isKnown && cost >= step.CostFromStart) return;

        step.Reach(_search, before, cost, GetDistance(step, to));
        if (isKnown) _open.UpdateItem(step);
        else _open.Add(step);
    }

    /// <summary>Writes the way down, backwards from its end. One that was never reached leaves her where she is.</summary>
    private void Trace(PathStep from, PathStep end, Vector2 start, List<Vector2> points)
    {
        if (end.Search != _search)
        {
            points.Add(start);
            return;
        }
        for (PathStep step = end; step != from; step = step.Before!) points.Add(step.Node.WorldPosition);
        points.Reverse();
    }

    /// <summary>Outside of the grid it is the nearest cell at its border.</summary>
    private PathStep StepAt(Vector2 point)
    {
        Vector2 cell = (point - Origin) / CellSize;
        return _steps[Math.Clamp((int)MathF.Floor(cell.X), 0, Size.X - 1), Math.Clamp((int)MathF.Floor(cell.Y), 0, Size.Y - 1)];
    }

    private static int GetDistance(PathStep a, PathStep b)
    {
        int x = Math.Abs(a.Node.GridPosition.X - b.Node.GridPosition.X), y = Math.Abs(a.Node.GridPosition.Y - b.Node.GridPosition.Y);
        return SlantCost * Math.Min(x, y) + StraightCost * Math.Abs(x - y);
    }
}
