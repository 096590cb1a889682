using System.Text.Json.Serialization;

namespace save;

/// <summary>What saves of older versions knew of the world as a whole. Once such a game is saved again, it is gone.</summary>
[JsonNumberHandling(JsonNumberHandling.AllowNamedFloatingPointLiterals)] // a damaged position must not keep her from saving
public readonly record struct OldGlobalSerialize
{
    /// <summary>Whether there is anything in it.</summary>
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

public readonly record struct TempTime(int minutes, int hour);

/// <summary>A day of the village's calendar; month 0 is January.</summary>
public readonly record struct TempDate(int date, int month, int year);
