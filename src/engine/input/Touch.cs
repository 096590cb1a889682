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

public enum TouchKind
{
    /// <summary>The pointer has moved onto it, perhaps while dragging something.</summary>
    Enter,
    Leave,

    Press,

    /// <summary>
    /// Sent to the target that handled the press, wherever the pointer is now. Also sent when the press turns into a drag.
    /// </summary>
    Release,

    /// <summary>Pressed and released on the same target.</summary>
    Click,

    /// <summary>Pressed for half a second without a drag. If it is handled, no click follows.</summary>
    Hold,

    /// <summary>Pressed and moved. The target that handles it is dragged until <see cref="DragEnd"/>.</summary>
    DragStart,
    Drag,

    /// <summary>A dragged item was released over it. Sent before <see cref="DragEnd"/>.</summary>
    Drop,
    DragEnd,

    Wheel,

    /// <summary>The target was hidden, disabled or destroyed while pressed or dragged.</summary>
    Cancel,
}

/// <summary>Receives pointer events: an element of a canvas, or a component of an object in the world.</summary>
public interface ITouchable
{
    /// <summary>
    /// True when it has handled the event. Otherwise the event goes on to the parent or the object behind, so that a list can be
    /// dragged by its buttons.
    /// </summary>
    bool OnTouch(in Touch touch);
}
