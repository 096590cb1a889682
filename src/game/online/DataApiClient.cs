using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using tovarine.util;

namespace online;

/// <summary>Sends requests to the data API, a document database.</summary>
public static class DataApiClient
{
    public const string GetData = "action/findOne";
    public const string GetAllData = "action/find";
    public const string UpdateData = "action/updateOne";
    public const string InsertData = "action/insertOne";
    public const string DeleteData = "action/deleteOne";

    private static readonly TimeSpan s_timeout = TimeSpan.FromMilliseconds(5000);

    private static readonly JsonSerializerOptions s_jsonOptions = new()
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>Sends a request. Network errors are returned as a message, not thrown.</summary>
    /// <param name="url">An address that begins with <see cref="Endpoints.BaseUrl"/>.</param>
    /// <param name="body">Sent as JSON without null members. Must not change any more, since it is read on another thread.</param>
    public static async Task<ValueRequestResult<string>> Post(string url, object body)
    {
        // Serializing a whole save takes longer than a frame.
        byte[] json = await BackgroundWork.Run(() => JsonSerializer.SerializeToUtf8Bytes(body, s_jsonOptions)).ConfigureAwait(false);
        ServerResponse response = await WebServices.RequestSender
            .Send(HttpMethod.Post, url, json, WebServices.Endpoints.APIKey, s_timeout).ConfigureAwait(false);
        return response switch
        {
            { IsTimedOut: true } when Endpoints.IsLocalService(url) => ValueRequestResult.Fail<string>(OnlineTexts.SavesInUse, code: 0),
            { IsTimedOut: true } => ValueRequestResult.Fail<string>(OnlineTexts.NoAnswer, code: 0),
            { Error: { } message, IsForPlayer: true } => ValueRequestResult.Fail<string>(message, code: 0),
            { Error: { } error } => ValueRequestResult.Fail<string>($"WebRequest Error: {error}\nError Code: {response.Status}", code: 0),
            _ => ValueRequestResult.Success(response.Text, response.Status),
        };
    }
}

/// <summary>Body of a request to the data API. The members are sent by these names, except those that are null.</summary>
public sealed record RequestPipeline(string collection, string database)
{
    public string dataSource { get; init; } = Endpoints.Cluster;

    /// <summary>Values that a document must have under these names.</summary>
    public IReadOnlyDictionary<string, string>? filter { get; init; }

    /// <summary>The members to return (1) or to leave out (0). Not used by the game.</summary>
    public IReadOnlyDictionary<string, int>? projection { get; init; }

    /// <summary>Stages of an aggregation. Not used by the game.</summary>
    public IReadOnlyList<IReadOnlyDictionary<string, object?>>? pipeline { get; init; }

    /// <summary>The changes, as a list of stages.</summary>
    public IReadOnlyList<IReadOnlyDictionary<string, object?>>? update { get; init; }
    public object? document { get; init; }
}
