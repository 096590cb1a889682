namespace engine;

public enum TouchKind
{
    /// <summary>The pointer has come over it, perhaps with something that it carries.</summary>
    Enter,
    Leave,

    Press,

    /// <summary>Goes to whoever took the press, wherever the pointer is by now.</summary>
    Release,

    /// <summary>Pressed and released on the same thing.</summary>
    Click,

    /// <summary>Pressed for half a second without moving. Whoever takes it gets no click afterwards.</summary>
    Hold,

    /// <summary>Pressed and moved. Whoever takes it is dragged until <see cref="DragEnd"/>.</summary>
    DragStart,
    Drag,

    /// <summary>Something that is dragged was let go above it. Comes before the drag ends.</summary>
    Drop,
    DragEnd,

    Wheel,

    /// <summary>A press or drag ends without release: it was hidden, switched off or destroyed, or the press became a drag.</summary>
    Cancel,
}
