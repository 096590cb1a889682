using System.Numerics;
using System.Text.Json;
using actor;
using core;

namespace save;

/// <summary>Converts saves to and from the envelopes of older versions. See <see cref="OldSaveFileData"/>. Not used by the game.</summary>
public static class SaveFileCodec
{
    private static readonly JsonSerializerOptions s_indented = new() { WriteIndented = true };

    /// <summary>Writes a save as an envelope, with the current name of the player character instead of the name in the record.</summary>
    public static string Write(SaveFileRecord record) => JsonSerializer.Serialize(
        new OldSaveFileData(
            ver: "4.0.0",
            record.id,
            WriteGlobal(record.global),
            record.name,
            playerName: GLOBAL.Player.Name,
            record.systemData),
        s_indented);

    /// <summary>
    /// Reads an envelope, with default values for missing members. An empty text gives an empty slot, and the JSON value null a save
    /// without data.
    /// </summary>
    /// <exception cref="JsonException">Not an envelope.</exception>
    public static SaveFileRecord Read(string? text)
    {
        if (string.IsNullOrWhiteSpace(text)) return SaveFileRecord.Empty();
        if (text.Trim() == "null") return new SaveFileRecord { playerName = UserFile.UnnamedPlayer };

        OldSaveFileData envelope = OldSaveFileData.Read(text);
        return new SaveFileRecord
        {
            name = envelope.name ?? Guid.NewGuid().ToString(),
            playerName = envelope.playerName ?? UserFile.UnnamedPlayer,
            systemData = envelope.systemData ?? "",
            id = envelope.id ?? Guid.NewGuid().ToString(),
            global = envelope.global is { } global ? ReadGlobal(global) : default,
        };
    }

    private static string WriteGlobal(GlobalSerialize global) => JsonSerializer.Serialize(new
    {
        global.lastSave,
        time = new TempTime(global.time.minutes, global.time.hour),
        date = new TempDate(global.date.date, (int)global.date.month, global.date.year),
        global.perpusMember,
        global.playerHouse,
        global.lastScene,
        global.facts,
        global.haveHouse,
        global.weddingCutsceneID,
        global.husbandId,
        playerPos = new { x = global.playerPos.X, y = global.playerPos.Y },
    });

    private static GlobalSerialize ReadGlobal(string text)
    {
        JsonElement json = JsonElement.Parse(text);
        if (json.ValueKind != JsonValueKind.Object) throw new JsonException("The world state is not a JSON object.");
        var record = new StoredRecord(json);
        return GlobalSerialize.Create(OldGlobalSerialize.Read(record)) with
        {
            playerPos = record.Read("playerPos", static position => new Vector2(position.Read<float>("x"), position.Read<float>("y"))),
        };
    }
}
