using System.Text.Json;
using System.Text.Json.Serialization;
using actor;
using core;
using localization;
using player;
using time;
using userInterface;

namespace save;

/// <summary>A saved game, with the names under which the store of saves keeps it.</summary>
public sealed record UserFile
{
    /// <summary>What this build writes. Saves made from older ones have less.</summary>
    public const int CurrentVersion = 5;

    private const string BeforeStreet = ", ";

    public int version { get; init; }

    /// <summary>What she has called it.</summary>
    public string? fileName { get; init; }
    public string? playerName { get; init; }

    /// <summary>By her own clock and the invariant culture: 12/24/2026 18:05:00.</summary>
    public string? timeLastSave { get; init; }

    /// <summary>Stays the same when she saves again into the same place.</summary>
    public string? guid { get; init; }
    public string? fileType { get; init; }
    public bool isEmpty { get; init; }
    public OldGlobalSerialize oldGlobalSerialize { get; init; }
    public SerializeData? systemData { get; init; }

    [JsonIgnore]
    public UserFileType SlotType =>
        Enum.TryParse(fileType, out UserFileType type) && Enum.IsDefined(type) && type.ToString() == fileType ? type : UserFileType.None;

    /// <summary>The day on which she goes on in it, or null where nobody can tell.</summary>
    internal Date? Day
    {
        get
        {
            TempDate old = oldGlobalSerialize.date;
            Date day = oldGlobalSerialize.isValid ? new Date(old.date, (Month)old.month, old.year) : ReadOfWorld<Date>("date");
            return day.Exists() ? day : null;
        }
    }

    /// <summary>Whether it tells of the life that she plays now. Older saves have no number: there her name is all that is known.</summary>
    internal bool IsOfThisLife => playerName == GLOBAL.Player.Name && ReadOfWorld<int>("life") == GLOBAL.Life;

    /// <summary>What it says of this day in a list, or nothing.</summary>
    internal string DayText => Day is { } day ? Tell(day, Localization.CurrentLocale) : "";

    /// <summary>She has left it at the name that was proposed to her, in whatever language.</summary>
    internal bool IsCalledByDay => Day is { } day && fileName is { } name
        && Enum.GetValues<Locale>().Any(language => name.StartsWith(Tell(day, language) + BeforeStreet, StringComparison.Ordinal));

    /// <summary>Whether it stands in a place that this build knows.</summary>
    internal bool HasPlace => SlotType != UserFileType.None;

    /// <summary>What the store holds, with all that this build does not know. A save of this run has none.</summary>
    internal JsonElement? Original { get; private init; }

    /// <summary>Whether all of the <see cref="Original"/> made sense.</summary>
    internal bool IsWhole { get; private init; } = true;

    /// <summary>Whether this build can write it anew and nothing is lost.</summary>
    internal bool IsOurs => IsWhole && version <= CurrentVersion;

    /// <summary>The name that is proposed to her: the day on which she will go on, and the street where she sleeps.</summary>
    internal static string NameFor(Date day, string street) => Tell(day, Localization.CurrentLocale) + BeforeStreet + street;

    /// <summary>Reads a save as far as it makes sense.</summary>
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
        IsWhole = record.IsWhole, // the last of all: it looks back on the others
    };

    private static string Tell(Date day, Locale language)
    {
        LocalizeString words = MenuTexts.DayOfStory;
        Localization.TryGet(language, words.keyID, words.group, out string text, $"{day.GetDayOfStory()}");
        return text;
    }

    private T ReadOfWorld<T>(string member) where T : struct
    {
        try
        {
            object? world = systemData?.systemData.FirstOrDefault(static part => part.name == "PlayerSystem")?.data;
            if (SystemRegistry.ToJson(world) is not { } part) return default;
            return new SavedPart(part, LeftOutTexts.Story, new LeftOut()).Read(member, default(T));
        }
        catch (JsonException)
        {
            return default; // the game will say so when she opens it
        }
    }
}

/// <summary>The places for saved games. All are kept alike; the names stand in saves.</summary>
public enum UserFileType { None, Local_0, Local_1, Local_2, Net_0, Net_1, Net_2, Paid_0 }
