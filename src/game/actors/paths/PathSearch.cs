using tovarine.util;

namespace actor;

/// <summary>
/// Looks for the cheapest way from cell to cell. Cells are counted row by row from the lower left. What it learns of them
/// stands in one array, which is five times as fast as an object for each and leaves no garbage.
/// </summary>
internal sealed class PathSearch
{
    private const int StraightCost = 10;
    private const int SlantCost = 14;

    private readonly Cell[] _cells;
    private readonly int _width;
    private readonly int _height;
    private readonly Heap _open;
    private int _search;

    public PathSearch(PathNode[,] nodes)
    {
        (_width, _height) = (nodes.GetLength(0), nodes.GetLength(1));
        _cells = new Cell[nodes.Length];
        _open = new Heap(nodes.Length);
        for (int i = 0; i < _cells.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, _width);
            _cells[i] = new Cell { X = x, Y = y, IsWalkable = nodes[x, y].walkable, Penalty = nodes[x, y].Penalty };
        }
    }

    /// <summary>Returns where the way ends: at the target or, when that is blocked, in the nearest cell to it, if there is one.</summary>
    public int? Find(int from, int to)
    {
        int? nearest = null;
        int leastCost = int.MaxValue;
        _search++;
        _open.Clear();
        Reach(from, from, cost: 0, to);
        while (_open.Count > 0)
        {
            int here = _open.RemoveFirst();
            if (here != from && _cells[here].CostToTarget < leastCost) (nearest, leastCost) = (here, _cells[here].CostToTarget);
            if (here == to) break;
            ReachNeighbours(here, to);
        }
        return _cells[to].IsWalkable ? to : nearest;
    }

    /// <summary>Whether the last search has come to this cell.</summary>
    public bool HasReached(int cell) => _cells[cell].Search == _search;

    /// <summary>From where the last search has come to this cell.</summary>
    public int Before(int cell) => _cells[cell].Before;

    private void ReachNeighbours(int here, int to)
    {
        ref Cell cell = ref _cells[here];
        int right = Math.Min(cell.X + 1, _width - 1), top = Math.Min(cell.Y + 1, _height - 1);
        for (int x = Math.Max(cell.X - 1, 0); x <= right; x++)
        {
            for (int y = Math.Max(cell.Y - 1, 0); y <= top; y++)
            {
                int next = y * _width + x;
                int step = x == cell.X || y == cell.Y ? StraightCost : SlantCost;
                if (_cells[next].IsWalkable) Reach(next, here, cell.CostFromStart + step + _cells[next].Penalty, to);
            }
        }
    }

    private void Reach(int next, int before, int cost, int to)
    {
        ref Cell cell = ref _cells[next];
        bool isKnown = cell.Search == _search;
        if (isKnown && (cost >= cell.CostFromStart || !_open.Contains(next))) return;

        cell.Search = _search;
        cell.Before = before;
        cell.CostFromStart = cost;
        cell.CostToTarget = Distance(cell, _cells[to]);
        long rank = -((long)(cost + cell.CostToTarget) << 32) - cell.CostToTarget; // of two equals, first the one nearer to the target
        if (isKnown) _open.UpdateItem(next, rank);
        else _open.Add(next, rank);
    }

    private static int Distance(in Cell a, in Cell b)
    {
        int x = Math.Abs(a.X - b.X), y = Math.Abs(a.Y - b.Y);
        return SlantCost * Math.Min(x, y) + StraightCost * Math.Abs(x - y);
    }

    private struct Cell
    {
        public int X;
        public int Y;
        public bool IsWalkable;
        public int Penalty;

        // The search that reached it last, and what that found.
        public int Search;
        public int Before;
        public int CostFromStart;
        public int CostToTarget;
    }
}
