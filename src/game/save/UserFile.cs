using System.Text.Json;
using System.Text.Json.Serialization;
using actor;
using core;
using player;
using time;

namespace save;

/// <summary>A saved game. The store uses the same member names.</summary>
public sealed record UserFile
{
    /// <summary>Format version that this build writes.</summary>
    public const int CurrentVersion = 5;

    /// <summary>Name of the player character until the player has chosen one. Older versions also saved it.</summary>
    public const string UnnamedPlayer = "Player";

    public int version { get; init; }

    /// <summary>Name that the player has given to the save.</summary>
    public string? fileName { get; init; }
    public string? playerName { get; init; }

    /// <summary>Local time in the invariant culture: 12/24/2026 18:05:00.</summary>
    public string? timeLastSave { get; init; }

    /// <summary>Stays the same when the slot is saved again.</summary>
    public string? guid { get; init; }

    /// <summary>Name of the slot, see <see cref="SlotType"/>.</summary>
    public string? fileType { get; init; }
    public bool isEmpty { get; init; }
    public OldGlobalSerialize oldGlobalSerialize { get; init; }
    public SerializeData? systemData { get; init; }

    /// <summary>The slot; <see cref="UserFileType.None"/> if this build doesn't know it.</summary>
    [JsonIgnore]
    public UserFileType SlotType =>
        Enum.GetValues<UserFileType>().FirstOrDefault(type => type.ToString() == fileType, UserFileType.None);

    internal bool HasKnownSlot => SlotType != UserFileType.None;

    /// <summary>In-game date on which the game continues; null if it can't be read.</summary>
    internal Date? Day
    {
        get
        {
            TempDate old = oldGlobalSerialize.date;
            Date day = oldGlobalSerialize.isValid ? new Date(old.date, (Month)old.month, old.year) : ReadFromPlayerSystem<Date>("date");
            return day.IsValid() ? day : null;
        }
    }

    /// <summary>
    /// Number of the playthrough. Older saves have none, and get one from their guid: two players of one computer may use the same
    /// name, and must not replace each other's games.
    /// </summary>
    internal int LifeId
    {
        get
        {
            int savedNumber = ReadFromPlayerSystem<int>("life");
            if (savedNumber != 0) return savedNumber;
            return Guid.TryParse(guid, out Guid id) ? id.GetHashCode() : 0;
        }
    }

    /// <summary>Whether the save belongs to the playthrough that is running.</summary>
    internal bool IsOfCurrentLife => playerName == GLOBAL.Player.Name && LifeId == GLOBAL.LifeId;

    /// <summary>Whether the player has kept the proposed name.</summary>
    internal bool HasDefaultName => fileName is { } name && Day is { } day && DefaultSaveName.Matches(name, day);

    /// <summary>The JSON from the store, including members that this build doesn't know; null for a save made in this run.</summary>
    internal JsonElement? Original { get; private init; }

    /// <summary>Whether all of <see cref="Original"/> could be read.</summary>
    internal bool IsComplete { get; private init; } = true;

    /// <summary>Whether this build can write the save again without losing data.</summary>
    internal bool CanBeRewritten => IsComplete && version <= CurrentVersion;

    /// <summary>Reads a save as far as possible.</summary>
    internal static UserFile Read(StoredRecord record) => new()
    {
        version = record.Read<int>(nameof(version)),
        fileName = record.Read<string>(nameof(fileName)),
        playerName = record.Read<string>(nameof(playerName)),
        timeLastSave = record.Read<string>(nameof(timeLastSave)),
        guid = record.Read<string>(nameof(guid)),
        fileType = record.Read<string>(nameof(fileType)),
        isEmpty = record.Read<bool>(nameof(isEmpty)),
        oldGlobalSerialize = record.Read(nameof(oldGlobalSerialize), OldGlobalSerialize.Read),
        systemData = record.ReadSystems(nameof(systemData)),
        Original = record.Json,
        IsComplete = record.IsComplete, // must come last, as it depends on the reads above
    };

    private T ReadFromPlayerSystem<T>(string member) where T : struct
    {
        try
        {
            object? data = systemData?.systemData.FirstOrDefault(static json => json.name == "PlayerSystem")?.data;
            if (SystemRegistry.ToJson(data) is not { } json) return default;
            return new SavedPart(json, LeftOutTexts.Story, new SkippedSaveData()).Read(member, default(T));
        }
        catch (JsonException)
        {
            return default; // reported when the player loads the game
        }
    }
}
