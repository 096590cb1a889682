using item;

namespace environment;

/// <summary>
/// JSON format of a place's grid, for saves and <c>content/worlds</c>. <see cref="WorldGridJsonCodec"/> writes and reads it.
/// </summary>
internal sealed record WorldGridRecord
{
    /// <inheritdoc cref="WorldGrid.userId"/>
    public int userID { get; init; }

    /// <summary>Side length of a cell in world units.</summary>
    public required float cell { get; init; }

    /// <summary>Lower left corner of the grid in world units.</summary>
    public required float px { get; init; }
    public required float py { get; init; }

    /// <summary>Number of columns and of rows.</summary>
    public required int sizeX { get; init; }
    public required int sizeY { get; init; }

    /// <summary>Items in each cell, row by row from the bottom.</summary>
    public required Cell[] objects { get; init; }

    /// <summary>Kind and edge of each <see cref="GridCell"/>: see <see cref="GridArea.FromCellString"/>.</summary>
    public required string n { get; init; }

    /// <summary>
    /// Items in one cell. An item is only listed in the lower left of its cells. <c>stack</c> stands on a table. A carpet is
    /// saved as <c>prop</c>, or as <c>carpet</c> if other furniture has the same lower left cell.
    /// </summary>
    public readonly record struct Cell(
        BuildingPart? wall, BuildingPart? floor, Furniture? prop, Plant? plant, Furniture? stack, Furniture? carpet, BuildingPart? door);

    /// <summary>
    /// A wall, floor or door: id of its kind, and the number of its <see cref="Facing"/>, left out for <see cref="Facing.Top"/>.
    /// </summary>
    public readonly record struct BuildingPart(int id, int? f);

    /// <summary>Furniture or a carpet: id of its kind, number of its <see cref="Facing"/>, and contents.</summary>
    public readonly record struct Furniture(int id, int f, SavedSlot[]? inv);

    /// <summary>A plant: id of its kind, and the state of the <see cref="PlantInstance"/>.</summary>
    public readonly record struct Plant(int id, int totalDay, bool isWatering, float percentHarvest, int? health);
}
