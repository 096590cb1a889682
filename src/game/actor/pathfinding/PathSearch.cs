using tovarine.util;

namespace actor;

/// <summary>
/// A* search on a grid. Cells are numbered row by row from the lower left. Their data is in one array of structs, which is five
/// times as fast as an object for each and creates no garbage.
/// </summary>
internal sealed class PathSearch
{
    /// <summary>Cost of a step to the next cell in the same row or column.</summary>
    internal const int StraightCost = 10;
    private const int DiagonalCost = 14;

    private readonly Cell[] _cells;
    private readonly int _width;
    private readonly int _height;
    private readonly Heap _open;
    private int _searchNumber;

    public PathSearch(PathNode[,] nodes)
    {
        _width = nodes.GetLength(0);
        _height = nodes.GetLength(1);
        _cells = new Cell[nodes.Length];
        _open = new Heap(nodes.Length);
        for (int i = 0; i < _cells.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, _width);
            _cells[i] = new Cell { X = x, Y = y, IsWalkable = nodes[x, y].IsWalkable, Penalty = nodes[x, y].Penalty };
        }
    }

    /// <summary>
    /// Finds the cheapest path and returns its end: a free target, even if it can't be reached, or the reached cell nearest to a
    /// blocked one. Null if there is none.
    /// </summary>
    public int? Find(int from, int to)
    {
        int? nearest = null;
        int minCost = int.MaxValue;
        _searchNumber++;
        _open.Clear();
        VisitCell(from, from, cost: 0, to);
        while (_open.Count > 0)
        {
            int current = _open.RemoveFirst();
            if (current != from && _cells[current].CostToTarget < minCost) (nearest, minCost) = (current, _cells[current].CostToTarget);
            if (current == to) break;
            VisitNeighbors(current, to);
        }
        return _cells[to].IsWalkable ? to : nearest;
    }

    /// <summary>Whether the last search reached this cell.</summary>
    public bool HasReached(int cell) => _cells[cell].SearchNumber == _searchNumber;

    /// <summary>The cell before this one on the path found by the last search.</summary>
    public int PreviousCell(int cell) => _cells[cell].PreviousCell;

    private void VisitNeighbors(int current, int to)
    {
        ref Cell cell = ref _cells[current];
        int right = Math.Min(cell.X + 1, _width - 1), top = Math.Min(cell.Y + 1, _height - 1);
        for (int x = Math.Max(cell.X - 1, 0); x <= right; x++)
        {
            for (int y = Math.Max(cell.Y - 1, 0); y <= top; y++)
            {
                int next = y * _width + x;
                int step = x == cell.X || y == cell.Y ? StraightCost : DiagonalCost;
                if (_cells[next].IsWalkable) VisitCell(next, current, cell.CostFromStart + step + _cells[next].Penalty, to);
            }
        }
    }

    private void VisitCell(int next, int previous, int cost, int to)
    {
        ref Cell cell = ref _cells[next];
        bool isVisited = cell.SearchNumber == _searchNumber;
        if (isVisited && (cost >= cell.CostFromStart || !_open.Contains(next))) return;

        cell.SearchNumber = _searchNumber;
        cell.PreviousCell = previous;
        cell.CostFromStart = cost;
        cell.CostToTarget = Distance(cell, _cells[to]);
        // The heap returns the highest rank first: the lowest total cost and, among equal ones, the cell nearest to the target.
        long rank = -((long)(cost + cell.CostToTarget) << 32) - cell.CostToTarget;
        if (isVisited) _open.UpdateItem(next, rank);
        else _open.Add(next, rank);
    }

    private static int Distance(in Cell a, in Cell b)
    {
        int x = Math.Abs(a.X - b.X), y = Math.Abs(a.Y - b.Y);
        return DiagonalCost * Math.Min(x, y) + StraightCost * Math.Abs(x - y);
    }

    private struct Cell
    {
        public int X;
        public int Y;
        public bool IsWalkable;
        public int Penalty;

        // Number of the last search that reached the cell, and its results.
        public int SearchNumber;
        public int PreviousCell;
        public int CostFromStart;
        public int CostToTarget;
    }
}
