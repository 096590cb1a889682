using gameEvent;

namespace environment;

/// <summary>She has stepped into another cell of the place she is in. Beside the beds of a garden it lies outside of its grid.</summary>
public readonly record struct PlayerCellChangedEvent(GridPoint cell, WorldGrid world) : IEvent
{
    public static void Raise(GridPoint cell, WorldGrid world) => EVENT.Invoke(new PlayerCellChangedEvent(cell, world));
}
