namespace engine;

/// <summary>Receives pointer events: an element of a canvas, or a component of an object in the world.</summary>
public interface ITouchable
{
    /// <summary>
    /// Returns whether the receiver has handled the event. If not, the event goes on to the parent or the object behind, so that a
    /// list can be dragged by its buttons.
    /// </summary>
    bool OnTouch(in Touch touch);
}
