using System.Text.Json;
using core;

namespace save;

/// <summary>
/// A save in the format of older versions: an envelope of strings, two of which contain JSON. A missing string is null.
/// </summary>
internal sealed record OldSaveFileData(string? ver, string? id, string? global, string? name, string? playerName, string? systemData)
{
    private static readonly JsonSerializerOptions s_strict =
        new() { RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true };

    // The store rejects duplicate members, and with them all saves in the same request.
    private static readonly JsonDocumentOptions s_noDuplicates = new() { AllowDuplicateProperties = false };

    /// <exception cref="JsonException">Not an envelope.</exception>
    public static OldSaveFileData Read(string text)
    {
        JsonElement envelope = JsonElement.Parse(text, s_noDuplicates);
        if (envelope.ValueKind != JsonValueKind.Object) throw new JsonException("It is not a JSON object.");
        return new(
            Text(nameof(ver)), Text(nameof(id)), Text(nameof(global)),
            Text(nameof(name)), Text(nameof(playerName)), Text(nameof(systemData)));

        string? Text(string member) => envelope.TryGetProperty(member, out JsonElement value) ? TextOf(value) : null;
    }

    /// <summary>The value of a JSON string. For anything else, its JSON.</summary>
    public static string TextOf(JsonElement json) => json.ValueKind == JsonValueKind.String ? Read<string>(json) : json.ToString();

    /// <exception cref="JsonException">Data is missing without which the game can't continue.</exception>
    public UserFile ToUserFile()
    {
        if (ver is not [>= '0' and <= '9', ..]) throw new JsonException("It has no version.");
        JsonElement world = JsonElement.Parse(global ?? "", s_noDuplicates);
        Position position = Read<SavedWorld>(world).playerPos;
        return new UserFile
        {
            version = ver[0] - '0',
            fileName = name ?? "",
            playerName = playerName ?? "",
            timeLastSave = "",
            guid = id ?? "",
            oldGlobalSerialize = OldGlobalSerialize.Read(new StoredRecord(world)) with
            {
                isValid = true,
                playerPosX = position.x,
                playerPosY = position.y,
            },
            systemData = new SerializeData(
                [.. ReadSystems().Select(static system => new SystemData(TextOf(system.systemName), system.systemData))]),
        };
    }

    private IEnumerable<OldSystem> ReadSystems()
    {
        if (string.IsNullOrEmpty(systemData)) return [];
        if (JsonElement.Parse(systemData, s_noDuplicates) is not { ValueKind: not JsonValueKind.Null } systems) return [];
        return Read<JsonElement[]>(systems).Select(Read<OldSystem>);
    }

    private static T Read<T>(JsonElement json) where T : class =>
        json.Deserialize<T>(s_strict) ?? throw new JsonException($"There is no {typeof(T).Name}.");

    private sealed record SavedWorld(Position playerPos);
    private sealed record Position(float x, float y);
    private sealed record OldSystem(JsonElement systemName, JsonElement systemData);
}
