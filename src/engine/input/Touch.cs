using System.Numerics;

namespace engine;

/// <summary>
/// A pointer event, in the receiver's coordinates: for an element, canvas units from its upper left corner, y down; for an object
/// in the world, world units.
/// </summary>
public readonly record struct Touch(TouchKind Kind, Vector2 Point)
{
    /// <summary>
    /// For <see cref="TouchKind.DragStart"/>, the movement since the press; for <see cref="TouchKind.Drag"/>, since the previous
    /// event of the drag.
    /// </summary>
    public Vector2 Delta { get; init; }

    /// <inheritdoc cref="Input.Dragged"/>
    public ITouchable? Dragged { get; init; }

    /// <summary>
    /// Whether a drop comes from two taps (item, then target), not from a drag. A target that may have been tapped for another reason
    /// should decline it, and is clicked instead.
    /// </summary>
    public bool IsByTap { get; init; }

    /// <summary>Whether a target accepted the drop. Only set for <see cref="TouchKind.DragEnd"/>.</summary>
    public bool WasDropAccepted { get; init; }

    /// <summary>Wheel steps; positive is up.</summary>
    public float Notches { get; init; }
}
