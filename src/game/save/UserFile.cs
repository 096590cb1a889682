using System.Text.Json;
using core;

namespace save;

/// <summary>A saved game, with the names under which the store of saves keeps it.</summary>
public sealed record UserFile
{
    /// <summary>What this build writes. Saves made from older ones have less.</summary>
    public const int CurrentVersion = 5;

    public int version { get; init; }

    /// <summary>What she has called it.</summary>
    public string? fileName { get; init; }
    public string? playerName { get; init; }
    public string? timeLastSave { get; init; }

    /// <summary>Stays the same when she saves again into the same place.</summary>
    public string? guid { get; init; }
    public string? fileType { get; init; }
    public bool isEmpty { get; init; }
    public OldGlobalSerialize oldGlobalSerialize { get; init; }
    public SerializeData? systemData { get; init; }

    /// <summary>What the store holds, with all that this build does not know. A save of this run has none.</summary>
    internal JsonElement? Original { get; init; }

    public UserFileType SlotType => Enum.TryParse(fileType, out UserFileType type) && Enum.IsDefined(type) && type.ToString() == fileType ? type : UserFileType.None;
}
