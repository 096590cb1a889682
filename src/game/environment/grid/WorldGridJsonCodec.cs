using System.Text.Json;
using System.Text.Json.Serialization;
using item;

namespace environment;

/// <summary>Converts a place's grid to and from JSON, for saves and for the files in <c>content/worlds</c>.</summary>
public static class WorldGridJsonCodec
{
    private static readonly JsonSerializerOptions s_options = new()
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectNullableAnnotations = true,
        Converters = { new DecimalPointConverter() },
    };

    public static string Write(WorldGrid world)
    {
        GridArea area = world.area;
        var record = new WorldGridRecord
        {
            userID = world.userId,
            cell = area.cellSize,
            px = area.origin.X,
            py = area.origin.Y,
            sizeX = area.size.x,
            sizeY = area.size.y,
            objects = [.. area.Points.Select(cell => WriteCell(world, cell))],
            n = area.ToCellString(),
        };
        return JsonSerializer.Serialize(record, s_options);
    }

    /// <summary>
    /// Returns null if the text is damaged. Leaves out items that the game doesn't know any more, and replaces invalid values by
    /// defaults.
    /// </summary>
    /// <param name="text">JSON from <see cref="Write"/> or from a content file.</param>
    /// <param name="currentArea">Cells of the place, which may have changed since the save. If null, those in the text are used.</param>
    /// <param name="reportSkipped">Called with a message for everything that could not be restored. Logs a warning if null.</param>
    public static WorldGrid? Read(string text, GridArea? currentArea = null, Action<string>? reportSkipped = null)
    {
        reportSkipped ??= Stage.Current.Log.Warning;
        try
        {
            var record = JsonSerializer.Deserialize<WorldGridRecord>(text, s_options) ?? throw new FormatException("The JSON is null.");
            return Build(record, currentArea, reportSkipped);
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            reportSkipped($"the grid of a place can't be read: {error.Message}");
            return null;
        }
    }

    private static WorldGridRecord.Cell WriteCell(WorldGrid world, GridPoint cell)
    {
        GridObjectItem? furniture = world[GridLayer.Property, cell];
        GridObjectItem? carpet = world[GridLayer.Carpet, cell];
        return new(
            wall: WriteBuildingPart(world[GridLayer.Wall, cell]),
            floor: WriteBuildingPart(world[GridLayer.Floor, cell]),
            prop: WriteProperty(furniture ?? carpet),
            plant: WritePlant(world[GridLayer.Plant, cell]),
            stack: WriteProperty(world[GridLayer.Container, cell]),
            carpet: furniture is null ? null : WriteProperty(carpet),
            door: WriteBuildingPart(world[GridLayer.Door, cell]));
    }

    private static WorldGridRecord.BuildingPart? WriteBuildingPart(GridObjectItem? gridObject)
    {
        if (gridObject is null) return null;

        int? facing = gridObject.Facing == Facing.Top ? null : (int)gridObject.Facing;
        return new(gridObject.DataId, facing);
    }

    private static WorldGridRecord.Furniture? WriteProperty(GridObjectItem? gridObject) =>
        gridObject is PropertyItem furniture ? new(furniture.DataId, (int)furniture.Facing, WriteInventory(furniture.inventory)) : null;

    private static WorldGridRecord.Plant? WritePlant(GridObjectItem? gridObject) =>
        gridObject is PlantInstance plant ? new(plant.DataId, plant.totalDay, plant.isWatering, plant.percentHarvest, plant.health) : null;

    private static SavedSlot[]? WriteInventory(Inventory? inventory) =>
        inventory is null or { IsEmpty: true } ? null : [.. from slot in SavedSlot.Write(inventory) select slot with { @lock = null }];

    private static WorldGrid Build(WorldGridRecord record, GridArea? currentArea, Action<string> reportSkipped)
    {
        var size = new GridPoint(record.sizeX, record.sizeY);
        GridArea area = currentArea ?? GridArea.FromCellString(record.n, size, new(record.px, record.py), record.cell);
        if (size.x < 1 || (currentArea is null && record.objects.Length < size.x * size.y))
        {
            throw new FormatException($"{record.objects.Length} cells can't fill the grid, which has {size.x} columns.");
        }

        var world = new WorldGrid(record.userID, area);
        new WorldGridReader(world, reportSkipped).Read(record.objects, size.x);
        return world;
    }

    /// <summary>Writes whole numbers with a decimal point: 2.0.</summary>
    private sealed class DecimalPointConverter : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.ToString(float.IsInteger(value) ? "0.0" : "R"));
    }
}
