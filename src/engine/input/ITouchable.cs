namespace engine;

/// <summary>Feels the pointer: an element of a canvas, or a component of a thing that stands in the world.</summary>
public interface ITouchable
{
    /// <summary>
    /// True when it takes this touch. What it leaves is offered to whatever lies around or behind it, so that a
    /// list can be dragged by the buttons in it.
    /// </summary>
    bool OnTouch(in Touch touch);
}
