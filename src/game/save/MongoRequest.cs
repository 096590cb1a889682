using System.Text.Json.Serialization;
using core;
using online;

namespace save;

/// <summary>Request to the data API for saved games. The API defines the member names.</summary>
internal sealed record MongoRequest(string collection)
{
    public string dataSource { get; } = Endpoints.Cluster;
    public string database { get; } = "User";
    public Filter? filter { get; init; }
    public Update? update { get; init; }
    public object? document { get; init; }
}

/// <summary>Selects the document of a user, and with a file type one of its saves.</summary>
internal sealed record Filter(string userId)
{
    [JsonPropertyName("files.fileType")]
    public string? FileType { get; init; }
}

/// <summary>New values for what the filter selects.</summary>
internal sealed record Update([property: JsonPropertyName("$set")] SetUserFile Set);

/// <summary>Either the whole list of saves, or new values for the one that the filter selects.</summary>
internal sealed record SetUserFile(SerializeData sharedData)
{
    /// <summary>Saves, or the stored JSON of those that haven't changed.</summary>
    [JsonPropertyName("files")]
    public object[]? Files { get; init; }

    [JsonPropertyName("files.$.version")]
    public int? Ver { get; init; }

    [JsonPropertyName("files.$.fileName")]
    public string? FileName { get; init; }

    [JsonPropertyName("files.$.playerName")]
    public string? PlayerName { get; init; }

    [JsonPropertyName("files.$.timeLastSave")]
    public string? TimeLastSave { get; init; }

    [JsonPropertyName("files.$.isEmpty")]
    public bool? IsEmpty { get; init; }

    [JsonPropertyName("files.$.systemData")]
    public SerializeData? systemData { get; init; }

    [JsonPropertyName("files.$.oldGlobalSerialize")]
    public OldGlobalSerialize? oldGlobalSerialize { get; init; }
}
