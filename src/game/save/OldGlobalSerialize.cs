using System.Text.Json.Serialization;

namespace save;

/// <summary>
/// World state of a game that an older version has saved. Every save has this member, but only those of older versions fill it: when
/// the game is saved again, the data of the systems replaces it.
/// </summary>
[JsonNumberHandling(JsonNumberHandling.AllowNamedFloatingPointLiterals)] // a damaged position can be NaN, and is written back
public readonly record struct OldGlobalSerialize
{
    /// <summary>Whether the save has this old state. False in newer saves, in which all other members are empty.</summary>
    public bool isValid { get; init; }

    public string? lastSave { get; init; }
    public TempTime time { get; init; }
    public TempDate date { get; init; }
    public bool perpusMember { get; init; }
    public string? playerHouse { get; init; }
    public string? lastScene { get; init; }
    public string? facts { get; init; }
    public bool haveHouse { get; init; }
    public int weddingCutsceneID { get; init; }
    public int husbandId { get; init; }
    public float playerPosX { get; init; }
    public float playerPosY { get; init; }

    internal static OldGlobalSerialize Read(StoredRecord record) => new()
    {
        isValid = record.Read<bool>(nameof(isValid)),
        lastSave = record.Read<string>(nameof(lastSave)),
        time = record.Read<TempTime>(nameof(time)),
        date = record.Read<TempDate>(nameof(date)),
        perpusMember = record.Read<bool>(nameof(perpusMember)),
        playerHouse = record.Read<string>(nameof(playerHouse)),
        lastScene = record.Read<string>(nameof(lastScene)),
        facts = record.Read<string>(nameof(facts)),
        haveHouse = record.Read<bool>(nameof(haveHouse)),
        weddingCutsceneID = record.Read<int>(nameof(weddingCutsceneID)),
        husbandId = record.Read<int>(nameof(husbandId)),
        playerPosX = record.Read<float>(nameof(playerPosX)),
        playerPosY = record.Read<float>(nameof(playerPosY)),
    };
}

/// <summary>A time of day in the game.</summary>
public readonly record struct TempTime(int minutes, int hour);

/// <summary>A date in the game's calendar. Month 0 is January.</summary>
public readonly record struct TempDate(int date, int month, int year);
