using System.Numerics;

namespace actor;

/// <summary>One cell of a <see cref="PathGrid"/>.</summary>
public sealed class PathNode
{
    public required (int X, int Y) GridPosition { get; init; }

    /// <summary>The middle of the cell: ways lead through here.</summary>
    public required Vector2 WorldPosition { get; init; }
    public bool walkable { get; init; }

    /// <summary>How unwelcome a step onto it is. A straight step costs 10.</summary>
    public int Penalty { get; set; }
}
