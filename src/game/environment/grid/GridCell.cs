using System.Numerics;

namespace environment;

/// <summary>
/// A cell of a place's grid, with its lower left corner in world units. The two numbers are written to saves:
/// <paramref name="kind"/> is 1 where items can be placed, -1 for an extension of the floor and 0 outside;
/// <paramref name="edge"/> is 1 along the border, -1 along its lower side and 0 elsewhere.
/// </summary>
public readonly record struct GridCell(Vector2 position, int kind, int edge)
{
    public bool IsValid => kind != 0;
    public bool IsExtension => kind == -1;
    public bool IsEdge => edge != 0;

    /// <summary>Whether the cell is at the lower border. Not used by the game.</summary>
    public bool IsBottomEdge => edge == -1;
}
