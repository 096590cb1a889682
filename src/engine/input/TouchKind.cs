namespace engine;

public enum TouchKind
{
    /// <summary>The pointer has come over it, perhaps with something that it carries.</summary>
    Enter,
    Leave,

    Press,

    /// <summary>Goes to whoever took the press, wherever the pointer is by now; also when a drag takes over.</summary>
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

    /// <summary>It was hidden, switched off or destroyed while it was pressed or dragged.</summary>
    Cancel,
}
