using System.Numerics;

namespace environment;

/// <summary>
/// One square of a place, with its lower left corner in the world. Saves hold its two numbers: <paramref name="kind"/>
/// is 1 where things can be put, -1 for an extension of the floor and 0 outside; <paramref name="edge"/> is 1 along the
/// border, -1 along its lower side and 0 elsewhere.
/// </summary>
public readonly record struct GridCell(Vector2 position, int kind, int edge)
{
    public bool IsValid => kind != 0;
    public bool IsExtension => kind == -1;
    public bool IsEdge => edge != 0;
    public bool IsBottomEdge => edge == -1;
}
