namespace engine;

/// <summary>What has happened in a <see cref="Touch"/>.</summary>
public enum TouchKind
{
    /// <summary>The pointer has come over the target, perhaps while dragging something. The pointer or the target may have moved.</summary>
    Enter,
    Leave,

    Press,

    /// <summary>
    /// Sent to the target that handled the press, wherever the pointer is now. Also sent when the press turns into a drag.
    /// </summary>
    Release,

    /// <summary>Pressed and released on the same target. An object in the world may have moved away in between.</summary>
    Click,

    /// <summary>Pressed for half a second without a drag. If it is handled, no click follows.</summary>
    Hold,

    /// <summary>Pressed and moved. The target that handles it is dragged until <see cref="DragEnd"/>.</summary>
    DragStart,
    Drag,

    /// <summary>
    /// A dragged item was released over the target, and gets <see cref="DragEnd"/> next; or a tap offers the selected item to the target.
    /// </summary>
    Drop,
    DragEnd,

    Wheel,

    /// <summary>The target was hidden, disabled or destroyed while pressed or dragged.</summary>
    Cancel,
}
