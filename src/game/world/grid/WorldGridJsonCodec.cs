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

    private static Log Log => Stage.Current.Log;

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
    /// Null when the text is damaged. A thing that the game does not know any more is left out, and a wrong number takes
    /// the usual one. The log tells of all three.
    /// </summary>
    public static WorldGrid? Read(string text)
    {
        try
        {
            return Build(JsonSerializer.Deserialize<WorldGridRecord>(text, s_options) ?? throw new FormatException("It holds nothing."));
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            Log.Warning($"What stands in a place cannot be read: {error.Message}");
            return null;
        }
    }

    private static WorldGridRecord.Cell WriteCell(WorldGrid world, GridPoint cell) => new(
        WritePiece(world[GridLayer.Wall, cell]),
        WritePiece(world[GridLayer.Floor, cell]),
        WriteProperty(world[GridLayer.Property, cell]),
        WritePlant(world[GridLayer.Plant, cell]),
        WriteProperty(world[GridLayer.Container, cell]));

    private static WorldGridRecord.Piece? WritePiece(GridObjectItem? piece) =>
        piece is null ? null : new(piece.DataId);

    private static WorldGridRecord.Furniture? WriteProperty(GridObjectItem? thing) =>
        thing is PropertyItem furniture ? new(furniture.DataId, (int)furniture.Facing, WriteInventory(furniture.inventory)) : null;

    private static WorldGridRecord.Plant? WritePlant(GridObjectItem? thing) =>
        thing is PlantInstance plant ? new(plant.DataId, plant.totalDay, plant.isWatering, plant.percentHarvest, plant.health) : null;

    private static SavedSlot[]? WriteInventory(Inventory? inventory) =>
        inventory is null or { IsEmpty: true } ? null : [.. from slot in SavedSlot.Write(inventory) select slot with { @lock = null }];

    private static WorldGrid Build(WorldGridRecord record)
    {
        GridArea area = GridArea.FromCellString(record.n, new(record.sizeX, record.sizeY), new(record.px, record.py), record.cell);
        if (record.objects.Length < record.sizeX * record.sizeY) throw new FormatException($"It tells only of {record.objects.Length} cells.");

        var world = new WorldGrid(record.userID, area);
        foreach ((GridPoint at, WorldGridRecord.Cell cell) in area.Points.Zip(record.objects))
        {
            if (cell.wall is { } wall) ReadWall(world, at, wall);
            if (cell.floor is { } floor && Make<FloorItem>(floor.id) is { } tile) world.Place(tile, at);
            if (cell.prop is { } furniture) ReadProperty(world, at, furniture);
            if (cell.plant is { } plant) ReadPlant(world, at, plant);
        }
        // A table must stand before the things on it do.
        foreach ((GridPoint at, WorldGridRecord.Cell cell) in area.Points.Zip(record.objects))
        {
            if (cell.stack is { } thing) ReadProperty(world, at, thing, world.GetContainerAt(at));
        }
        return world;
    }

    // The walls around a place are part of it.
    private static void ReadWall(WorldGrid world, GridPoint at, WorldGridRecord.Piece saved)
    {
        if (Make<WallItem>(saved.id) is not { } wall) return;
        wall.IsLock = world.area[at].IsEdge;
        world.Place(wall, at);
    }

    private static void ReadProperty(WorldGrid world, GridPoint at, WorldGridRecord.Furniture saved, PropertyItem? parent = null)
    {
        if (Make<PropertyItem>(saved.id) is not { } furniture) return;
        furniture.Facing = Known((Facing)saved.f);
        furniture.Parent = parent;
        if (furniture.inventory is not null && saved.inv is not null) SavedSlot.Read(saved.inv, furniture.SetInventory(saved.inv.Length));
        world.Place(furniture, at);
    }

    private static void ReadPlant(WorldGrid world, GridPoint at, WorldGridRecord.Plant saved)
    {
        if (Make<PlantInstance>(saved.id) is not { } plant) return;
        (plant.totalDay, plant.isWatering, plant.percentHarvest) = (saved.totalDay, saved.isWatering, saved.percentHarvest);
        plant.health = saved.health ?? plant.plantData.dayGrow;
        world.Place(plant, at);
    }

    private static T? Make<T>(int id) where T : class, IItem
    {
        IItem? item = ItemDatabase.CreateItem(id, ItemQuality.Biasa);
        if (item is T wanted) return wanted;

        ItemDatabase.ReleaseItem(item);
        Log.Warning($"A place holds item {id}, which is no {typeof(T).Name} now. It is left out.");
        return null;
    }

    private static T Known<T>(T value) where T : struct, Enum
    {
        if (Enum.IsDefined(value)) return value;
        Log.Warning($"A place holds {value} as a {typeof(T).Name}. It takes {default(T)}.");
        return default;
    }

    /// <summary>Numbers that may have a fraction keep their point also when they are whole.</summary>
    private sealed class PointedNumber : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.ToString(float.IsInteger(value) ? "0.0" : "R"));
    }
}
