using System.Numerics;
using core;
using item;

namespace environment;

/// <summary>
/// What a house is made of and furnished with. Out of her bag it comes down in her own house where she lets go of it, if it
/// can stand there.
/// </summary>
public abstract class HouseItem : GridObjectItem, IDraggableItem
{
    private WorldGridMapHandler? _here;

    public void BeginDrag()
    {
        _here = SystemLocator.EnvironmentSystem.MapHandler is { CanFurnish: true } home ? home : null;
        _here?.BeginTryPlaceObject(this);
    }

    public void OnDrag(Vector2 point) => _here?.TryPlaceObject(point);

    public void EndDrag(bool isDropped)
    {
        _here?.EndTryPlaceObject(isDropped);
        _here = null;
    }
}
