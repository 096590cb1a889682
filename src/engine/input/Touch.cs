using System.Numerics;

namespace engine;

/// <summary>
/// What the pointer does to somebody, in that one's own units: those of an element from its upper left corner, y down;
/// for a thing in the world, the world's.
/// </summary>
public readonly record struct Touch(TouchKind Kind, Vector2 Point)
{
    /// <summary>How far the pointer has moved: since the press when a drag starts, then since the last <see cref="TouchKind.Drag"/>.</summary>
    public Vector2 Moved { get; init; }

    /// <summary>What is being dragged, if anything.</summary>
    public ITouchable? Carried { get; init; }

    /// <summary>When a drag ends: whether somebody took what was dropped.</summary>
    public bool WasTaken { get; init; }

    /// <summary>How far the wheel has turned; up is positive.</summary>
    public float Notches { get; init; }
}
