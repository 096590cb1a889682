namespace engine;

/// <summary>What has happened in a <see cref="Touch"/>.</summary>
public enum TouchKind
{
    /// <summary>The pointer has moved onto the target, perhaps while dragging something.</summary>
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

    /// <summary>A dragged item was released over the target. Sent before <see cref="DragEnd"/>.</summary>
    Drop,
    DragEnd,

    Wheel,

    /// <summary>The target was hidden, disabled or destroyed while pressed or dragged.</summary>
    Cancel,
}
