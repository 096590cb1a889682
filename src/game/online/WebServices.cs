using System.Text.Json;
using System.Text.Json.Nodes;
using core;
using save;
using tovarine.util;

namespace online;

/// <summary>
/// Access to the game's online services. Common requests have a method here; <see cref="DataApiClient"/> sends any other. The
/// <see cref="Endpoints"/> say which server answers.
/// </summary>
public static class WebServices
{
    internal const string UnreadableResponse = "Fail process data";

    private static readonly TimeSpan s_serverTimeTimeout = TimeSpan.FromMilliseconds(3500);
    private static readonly TimeSpan s_downloadTimeout = TimeSpan.FromMilliseconds(50000);
    private static readonly TimeSpan s_networkCheckInterval = TimeSpan.FromSeconds(1);

    public static Endpoints Endpoints { get; private set; } = Endpoints.Read(static _ => null);
    internal static RequestSender RequestSender { get; private set; } = null!;
    internal static TimeProvider Clock { get; private set; } = TimeProvider.System;

    /// <summary>Reads the settings and starts the local service. Call once when the program starts.</summary>
    public static void Open(Platform platform)
    {
        Clock = platform.Clock;
        Endpoints = Endpoints.Read(platform.Setting);
        foreach (string name in Endpoints.InvalidSettings) platform.Log.Warning($"{name} must hold an address that begins with https://");
        RequestSender = new RequestSender(new LocalService(platform), Clock);
        platform.Ending += RequestSender.Dispose;
    }

    public static Task<ValueRequestResult<string>> DataApiRequest(string url, RequestPipeline pipeline) =>
        DataApiClient.Post(url, pipeline);

    /// <summary>
    /// Sends one of the actions of <see cref="DataApiClient"/> for the documents that have all these values under these names.
    /// </summary>
    public static Task<ValueRequestResult<string>> PostFilterRequest(
        string action, string database, string collection, params (string Name, string Text)[] filter) =>
        DataApiRequest(Endpoints.BaseUrl + action, new RequestPipeline(collection, database) { filter = filter.ToDictionary() });

    /// <summary>The first matching document, or a success with null if there is none.</summary>
    public static async Task<ValueRequestResult<JsonNode?>> FindOne(
        string database, string collection, params (string Name, string Text)[] filter)
    {
        var response = await PostFilterRequest(DataApiClient.GetData, database, collection, filter).ConfigureAwait(false);
        if (response.IsFail) return ValueRequestResult.Fail<JsonNode?>(response.message, code: 0);
        return Read(response.value)?.TryGetPropertyValue("document", out JsonNode? document) == true
            ? ValueRequestResult.Success(document, code: 0)
            : ValueRequestResult.Fail<JsonNode?>(UnreadableResponse, code: 0);
    }

    /// <summary>All matching documents.</summary>
    public static async Task<ValueRequestResult<JsonNode?[]>> Find(
        string database, string collection, params (string Name, string Text)[] filter)
    {
        var response = await PostFilterRequest(DataApiClient.GetAllData, database, collection, filter).ConfigureAwait(false);
        if (response.IsFail) return ValueRequestResult.Fail<JsonNode?[]>(response.message, code: 0);
        return Read(response.value)?["documents"] is JsonArray documents
            ? ValueRequestResult.Success(documents.ToArray(), code: 0)
            : ValueRequestResult.Fail<JsonNode?[]>(UnreadableResponse, code: 0);
    }

    public static async Task<RequestResult> InsertOne(string database, string collection, object document) =>
        WithoutStatus(await DataApiRequest(
            Endpoints.BaseUrl + DataApiClient.InsertData, new RequestPipeline(collection, database) { document = document }));

    /// <summary>Sets members of the first matching document. Also succeeds if there is none.</summary>
    public static async Task<RequestResult> UpdateOne(
        string database, string collection, (string Name, object? Value)[] update, params (string Name, string Text)[] filter) =>
        WithoutStatus(await DataApiRequest(Endpoints.BaseUrl + DataApiClient.UpdateData, new RequestPipeline(collection, database)
        {
            filter = filter.ToDictionary(),
            update = [new Dictionary<string, object?> { ["$set"] = update.ToDictionary() }],
        }));

    /// <summary>The downloads of a kind that the server offers. The label is "Audio" or "Image".</summary>
    public static async Task<ValueRequestResult<AssetVersion>> GetAssetVersion(string label)
    {
        var found = await FindOne("Metadata", "AssetVersion", ("label", label)).ConfigureAwait(false);
        if (found.IsFail) return ValueRequestResult.Fail<AssetVersion>(found.message, code: 0);
        return ReadVersions(found.value) is { } versions
            ? ValueRequestResult.Success(versions, code: 0)
            : ValueRequestResult.Fail<AssetVersion>(UnreadableResponse, code: 0);
    }

    /// <summary>Updates the server's list of downloads, for those who maintain a server. Not used by the game.</summary>
    public static Task<RequestResult> SetAssetVersion(string label, AssetVersion version) =>
        UpdateOne("Metadata", "AssetVersion", [("entries", version.entries)], ("label", label));

    /// <summary>The daily rewards of the normal list, in their order. Not used by the game.</summary>
    public static Task<ValueRequestResult<RewardSpec[]>> GetNormalRewards() => GetDailyRewards(special: false);

    /// <summary>The daily rewards of the special list, in their order. Not used by the game.</summary>
    public static Task<ValueRequestResult<RewardSpec[]>> GetSpecialRewards() => GetDailyRewards(special: true);

    /// <summary>The daily rewards of the special or the normal list, in their order.</summary>
    public static async Task<ValueRequestResult<RewardSpec[]>> GetDailyRewards(bool special)
    {
        var documents = await Find("DailyRewards", special ? "CurrentSpecialRewardList" : "CurrentRewardList");
        if (documents.IsFail) return ValueRequestResult.Fail<RewardSpec[]>(documents.message, code: 0);
        return DailyRewardReader.ReadAll(documents.value) is { } rewards
            ? ValueRequestResult.Success(rewards, code: 0)
            : ValueRequestResult.Fail<RewardSpec[]>(UnreadableResponse, code: 0);
    }

    /// <summary>The player's saves from older versions, one for each slot. Not used by the game.</summary>
    public static async Task<ValueRequestResult<SaveFileRecord[]>> GetOldSaves(string userId)
    {
        var documents = await Find("User", "SaveData", ("userId", userId)).ConfigureAwait(false);
        return documents.IsFail
            ? ValueRequestResult.Fail<SaveFileRecord[]>(documents.message, code: 0)
            : ValueRequestResult.Success(OldSaves.AssignToSlots(userId, documents.value), code: 0);
    }

    /// <summary>
    /// Requests the server's date and time, in the server's own time zone. Also stores it as <c>GLOBAL.LastServerTime</c>, or the time of
    /// this computer if the server doesn't answer.
    /// </summary>
    public static async Task<ValueRequestResult<DateTime>> GetServerTime()
    {
        string key = Endpoints.ApiKeyServerTime;
        string url = $"{Endpoints.ServerTimeURL}?secret={Uri.EscapeDataString(key)}";
        ServerResponse response = await RequestSender.Send(HttpMethod.Get, url, [], key, s_serverTimeTimeout);
        ValueRequestResult<DateTime> time = ServerTimeResponse.Read(response);
        GLOBAL.LastServerTime = time.IsFail ? DeviceNow() : time.value;
        return time;
    }

    public static DateTime DeviceNow() => Clock.GetLocalNow().DateTime;

    /// <summary>Downloads a file. Aborts when <c>GLOBAL.IsOnline</c> becomes false.</summary>
    public static async Task<ValueRequestResult<byte[]>> DownloadBytes(string url)
    {
        using var offline = new CancellationTokenSource();
        Task<ServerResponse> download = RequestSender.Send(HttpMethod.Get, url, [], key: null, s_downloadTimeout, offline.Token);
        while (await Task.WhenAny(download, Task.Delay(s_networkCheckInterval, Clock)) != download)
        {
            if (!GLOBAL.IsOnline) offline.Cancel();
        }
        ServerResponse response = await download;
        return offline.IsCancellationRequested && response.Error is not null
            ? ValueRequestResult.Fail<byte[]>("No internet connection.", code: 0)
            : await BackgroundWork.Run(() => ReadFile(response));
    }

    /// <summary>Downloads a voice clip, a picture or a text that isn't part of the game's content.</summary>
    public static Task<ValueRequestResult<byte[]>> DownloadBundleFile(string id, BundleKind kind) =>
        DownloadBytes($"{Endpoints.StorageBaseUrl}{kind.ToString().ToLowerInvariant()}/{Uri.EscapeDataString(id)}.pln");

    /// <summary>Sends a player's bug report, with an optional file. Afterwards, one of the two actions is called.</summary>
    public static void SendBugReport(string message, Action? onSuccess, Action<string>? onFail, byte[]? data, string? fileName) =>
        RoutineRunner.Run(BugReportSender.Send(message, onSuccess, onFail, data, fileName), "Bug report");

    private static ValueRequestResult<byte[]> ReadFile(ServerResponse response) => response switch
    {
        { IsTimedOut: true } => ValueRequestResult.Fail<byte[]>("Request time up.", code: 0),
        { Error: { } error } => ValueRequestResult.Fail<byte[]>(error, code: 0),
        // Some servers report a missing file with a status of success.
        _ when response.Text.Contains("404 not found", StringComparison.OrdinalIgnoreCase) =>
            ValueRequestResult.Fail<byte[]>("404 not found!", code: 0),
        _ => ValueRequestResult.Success(response.Body, code: 0),
    };

    private static AssetVersion? ReadVersions(JsonNode? document)
    {
        try
        {
            AssetVersion? versions = document.Deserialize<AssetVersion>();
            return versions?.entries?.All(static entry => entry is { id: not null }) == true ? versions : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static JsonObject? Read(string response)
    {
        try
        {
            return JsonNode.Parse(response, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static RequestResult WithoutStatus(ValueRequestResult<string> response) =>
        response.IsFail ? RequestResult.Fail(response.message) : RequestResult.Success(code: 0);
}

/// <summary>Kinds of downloads. In lower case, the name is that of the folder on the server.</summary>
public enum BundleKind { None, AudioBundle, SpriteBundle, LocalizationBundle }
