using gameEvent;

namespace environment;

/// <summary>
/// Raised when the player character has stepped into another cell, and once more for the same cell after furniture has changed.
/// Beside the beds of a garden, that cell is outside the grid.
/// </summary>
public readonly record struct PlayerCellChangedEvent(int x, int y, WorldGridMapHandler handler) : IEvent
{
    public static void Raise(GridPoint cell, WorldGridMapHandler handler) =>
        EVENT.Invoke(new PlayerCellChangedEvent(cell.x, cell.y, handler));
}
