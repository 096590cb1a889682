using tovarine.util;

namespace actor;

/// <summary>What a search knows of one cell.</summary>
internal sealed class PathStep(PathNode node) : IHeapItem<PathStep>
{
    public PathNode Node { get; } = node;
    public int HeapIndex { get; set; }

    /// <summary>The search that reached it last. All below belongs to that one.</summary>
    public int Search { get; private set; }
    public PathStep? Before { get; private set; }
    public int CostFromStart { get; private set; }
    public int CostToTarget { get; private set; }

    /// <summary>The cheapest comes out of the heap first; of equals, the one nearer to the target.</summary>
    public int CompareTo(PathStep? other)
    {
        if (other is null) return 1;
        int byCost = (other.CostFromStart + other.CostToTarget).CompareTo(CostFromStart + CostToTarget);
        return byCost != 0 ? byCost : other.CostToTarget.CompareTo(CostToTarget);
    }

    public void Reach(int search, PathStep? before, int costFromStart, int costToTarget)
    {
        Search = search;
        Before = before;
        CostFromStart = costFromStart;
        CostToTarget = costToTarget;
    }
}
