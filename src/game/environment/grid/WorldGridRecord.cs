using item;

namespace environment;

/// <summary>
/// JSON format of a place's grid, for saves and <c>content/worlds</c>: its size and position, the items in each cell row by row
/// from the bottom, and the cells themselves (see <see cref="GridArea.FromCellString"/>).
/// </summary>
internal sealed record WorldGridRecord
{
    public int userID { get; init; }
    public required float cell { get; init; }
    public required float px { get; init; }
    public required float py { get; init; }
    public required int sizeX { get; init; }
    public required int sizeY { get; init; }
    public required Cell[] objects { get; init; }
    public required string n { get; init; }

    /// <summary>
    /// Items in one cell. An item is only listed in the lower left of its cells. <c>stack</c> stands on a table. A carpet is
    /// saved as <c>prop</c>, or as <c>carpet</c> if other furniture has the same lower left cell.
    /// </summary>
    public readonly record struct Cell(
        PlacedItem? wall, PlacedItem? floor, Furniture? prop, Plant? plant, Furniture? stack, Furniture? carpet, PlacedItem? door);

    /// <summary>The rotation is left out if it is <see cref="Facing.Top"/>.</summary>
    public readonly record struct PlacedItem(int id, int? f);
    public readonly record struct Furniture(int id, int f, SavedSlot[]? inv);
    public readonly record struct Plant(int id, int totalDay, bool isWatering, float percentHarvest, int? health);
}
