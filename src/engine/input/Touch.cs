using System.Numerics;

namespace engine;

/// <summary>
/// What the pointer does to somebody, in that one's own units: those of an element from its upper left corner, y down;
/// for a thing in the world, the world's.
/// </summary>
public readonly record struct Touch(TouchKind Kind, Vector2 Point)
{
    /// <summary>
    /// How far the pointer has moved: since the press when a drag starts, then since the last <see cref="TouchKind.Drag"/>.
    /// </summary>
    public Vector2 Moved { get; init; }

    /// <summary>What is being dragged, if anything.</summary>
    public ITouchable? Carried { get; init; }

    /// <summary>
    /// What is dropped was not dragged here: the player has tapped it, and then this. Who may not be meant leaves it, and is clicked.
    /// </summary>
    public bool IsByTap { get; init; }

    /// <summary>When a drag ends: whether somebody took what was dropped.</summary>
    public bool WasTaken { get; init; }

    /// <summary>How far the wheel has turned; up is positive.</summary>
    public float Notches { get; init; }
}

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

/// <summary>Feels the pointer: an element of a canvas, or a component of a thing that stands in the world.</summary>
public interface ITouchable
{
    /// <summary>
    /// True when it takes this touch. What it leaves is offered to whatever lies around or behind it, so that a
    /// list can be dragged by the buttons in it.
    /// </summary>
    bool OnTouch(in Touch touch);
}
