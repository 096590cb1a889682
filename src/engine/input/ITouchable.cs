namespace engine;

/// <summary>Receives pointer events: an element of a canvas, or a component of an object in the world.</summary>
public interface ITouchable
{
    /// <summary>
    /// True when it has handled the event. Otherwise the event goes on to the parent or the object behind, so that a list can be
    /// dragged by its buttons.
    /// </summary>
    bool OnTouch(in Touch touch);
}
