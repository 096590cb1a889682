using System.Numerics;

namespace item;

/// <summary>
/// What she can drag out of her bag into the place where she is: a chair to put there, a seed to sow, a can to water with.
/// Meanwhile it stays in its slot.
/// </summary>
public interface IDraggableItem
{
    void BeginDrag();

    /// <summary>The pointer is over this point of the world now.</summary>
    void OnDrag(Vector2 point);

    /// <param name="isDropped">
    /// She lets go of it over the place. If not, somebody or something on the screen has taken it, or the drag was broken off.
    /// </param>
    void EndDrag(bool isDropped);
}
