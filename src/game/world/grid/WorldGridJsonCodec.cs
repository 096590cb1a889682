using System.Text.Json;
using System.Text.Json.Serialization;
using item;

namespace environment;

/// <summary>Writes a place's grid as the text that saves and authored worlds hold, and reads it back.</summary>
public static class WorldGridJsonCodec
{
    private static readonly JsonSerializerOptions s_options = new()
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectNullableAnnotations = true,
        Converters = { new PointedNumber() },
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
    /// Null when the text is damaged. What the game does not know any more is left
    /// out, and a wrong number takes the usual one.
    /// </summary>
    /// <param name="text">What <see cref="Write"/> has written, or an author.</param>
    /// <param name="place">Where it is to lie. The cells of a place are those that it has now, whatever an old text says.</param>
    /// <param name="leaveOut">Hears of all that is not as it was written; else the log does.</param>
    public static WorldGrid? Read(string text, GridArea? place = null, Action<string>? leaveOut = null)
    {
        leaveOut ??= Stage.Current.Log.Warning;
        try
        {
            var record = JsonSerializer.Deserialize<WorldGridRecord>(text, s_options) ?? throw new FormatException("It holds nothing.");
            return Build(record, place, leaveOut);
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            leaveOut($"what stands in a place cannot be read: {error.Message}");
            return null;
        }
    }

    private static WorldGridRecord.Cell WriteCell(WorldGrid world, GridPoint cell)
    {
        GridObjectItem? furniture = world[GridLayer.Property, cell], carpet = world[GridLayer.Carpet, cell];
        return new(
            WritePiece(world[GridLayer.Wall, cell]),
            WritePiece(world[GridLayer.Floor, cell]),
            WriteProperty(furniture ?? carpet),
            WritePlant(world[GridLayer.Plant, cell]),
            WriteProperty(world[GridLayer.Container, cell]),
            furniture is null ? null : WriteProperty(carpet),
            WritePiece(world[GridLayer.Door, cell]));
    }

    private static WorldGridRecord.Piece? WritePiece(GridObjectItem? piece) =>
        piece is null ? null : new(piece.DataId, piece.Facing == Facing.Top ? null : (int)piece.Facing);

    private static WorldGridRecord.Furniture? WriteProperty(GridObjectItem? thing) =>
        thing is PropertyItem furniture ? new(furniture.DataId, (int)furniture.Facing, WriteInventory(furniture.inventory)) : null;

    private static WorldGridRecord.Plant? WritePlant(GridObjectItem? thing) =>
        thing is PlantInstance plant ? new(plant.DataId, plant.totalDay, plant.isWatering, plant.percentHarvest, plant.health) : null;

    private static SavedSlot[]? WriteInventory(Inventory? inventory) =>
        inventory is null or { IsEmpty: true } ? null : [.. from slot in SavedSlot.Write(inventory) select slot with { @lock = null }];

    private static WorldGrid Build(WorldGridRecord record, GridArea? place, Action<string> leaveOut)
    {
        var size = new GridPoint(record.sizeX, record.sizeY);
        GridArea area = place ?? GridArea.FromCellString(record.n, size, new(record.px, record.py), record.cell);
        if (size.x < 1 || (place is null && record.objects.Length < size.x * size.y))
        {
            throw new FormatException($"It tells of {record.objects.Length} cells, {size.x} in a row.");
        }

        var world = new WorldGrid(record.userID, area);
        new WorldGridReader(world, leaveOut).Read(record.objects, size.x);
        return world;
    }

    /// <summary>Numbers that may have a fraction keep their point also when they are whole.</summary>
    private sealed class PointedNumber : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.ToString(float.IsInteger(value) ? "0.0" : "R"));
    }
}
