using gameEvent;

namespace environment;

/// <summary>She has stepped into another cell of the place she is in. Beside the beds of a garden it lies outside of its grid.</summary>
public readonly record struct PlayerCellChangedEvent(int x, int y, WorldGridMapHandler handler) : IEvent
{
    public static void Raise(GridPoint cell, WorldGridMapHandler handler) =>
        EVENT.Invoke(new PlayerCellChangedEvent(cell.x, cell.y, handler));
}
