using item;

namespace environment;

/// <summary>
/// A place's grid in the form in which saves and <c>content/worlds</c> hold it: its measures, what stands in each cell,
/// row by row from the bottom, and the cells themselves (see <see cref="GridArea.FromCellString"/>).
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
    /// Each thing stands in the entry of its own lower left cell. What stands on a table is the stack. A carpet is a piece
    /// of furniture like others, and only has a member of its own where one of them stands on its corner.
    /// </summary>
    public readonly record struct Cell(
        Piece? wall, Piece? floor, Furniture? prop, Plant? plant, Furniture? stack, Furniture? carpet, Piece? door);

    /// <summary>What was never turned does not say how it faces.</summary>
    public readonly record struct Piece(int id, int? f);
    public readonly record struct Furniture(int id, int f, SavedSlot[]? inv);
    public readonly record struct Plant(int id, int totalDay, bool isWatering, float percentHarvest, int? health);
}
