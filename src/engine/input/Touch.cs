using System.Numerics;

namespace engine;

/// <summary>
/// A pointer event, in the receiver's coordinates: for an element, canvas units from its upper left corner, y down; for an object
/// in the world, world units.
/// </summary>
public readonly record struct Touch(TouchKind Kind, Vector2 Point)
{
    /// <summary>
    /// Movement since the last <see cref="TouchKind.Drag"/>, or since the press for <see cref="TouchKind.DragStart"/>.
    /// </summary>
    public Vector2 Delta { get; init; }

    /// <summary>The item being dragged or selected by a tap; null if none.</summary>
    public ITouchable? Dragged { get; init; }

    /// <summary>
    /// The drop comes from two taps (item, then target), not from a drag. A target that may have been tapped for another reason
    /// should decline it, and is clicked instead.
    /// </summary>
    public bool IsByTap { get; init; }

    /// <summary>For <see cref="TouchKind.DragEnd"/>: whether a target accepted the drop.</summary>
    public bool WasDropAccepted { get; init; }

    /// <summary>Wheel steps; positive is up.</summary>
    public float Notches { get; init; }
}
