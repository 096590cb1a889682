using System.Text.Json;
using online;
using tovarine.util;

namespace save;

/// <summary>Reads and writes a user's document through the data API. Large JSON is parsed and written in the background.</summary>
internal static class UserDataStore
{
    private const string Collection = "Data";
    private const string OldCollection = "SaveData";

    /// <summary>The user's document, or null if there is none.</summary>
    public static Task<ValueRequestResult<UserData?>> FindUserDocument(string userId) =>
        Send(DataApiClient.GetData, new MongoRequest(Collection) { filter = new Filter(userId) }, ReadDocument);

    /// <summary>The saves in the first document of the store, for any user.</summary>
    public static Task<ValueRequestResult<UserFile[]>> LoadAnyDocument() =>
        Send(DataApiClient.GetData, new MongoRequest(Collection), static response => ReadDocument(response)?.files ?? []);

    /// <summary>Saves of older versions, which had one document per game.</summary>
    public static Task<ValueRequestResult<UserFile[]>> LoadOldDocuments(string userId) =>
        Send(DataApiClient.GetAllData, new MongoRequest(OldCollection) { filter = new Filter(userId) }, static response =>
            SaveDataDocument.ReadFiles(Read<JsonElement>(response, "documents")));

    public static async Task<RequestResult> Insert(UserData document)
    {
        var request = new MongoRequest(Collection) { document = new { document.userId, document.sharedData, files = GetFiles(document) } };
        return await Send(DataApiClient.InsertData, request, static response => Read<JsonElement>(response, "insertedId"));
    }

    /// <summary>Replaces the whole list of saves.</summary>
    public static Task<RequestResult> UpdateAll(UserData document) =>
        Update(new Filter(document.userId!), new SetUserFile(document.sharedData!) { Files = GetFiles(document) });

    /// <summary>Updates a single save in place.</summary>
    public static Task<RequestResult> Update(UserData document, UserFile file) => Update(
        new Filter(document.userId!) { FileType = file.fileType },
        new SetUserFile(document.sharedData!)
        {
            Ver = file.version,
            FileName = file.fileName,
            PlayerName = file.playerName,
            TimeLastSave = file.timeLastSave,
            IsEmpty = file.isEmpty,
            systemData = file.systemData,
            oldGlobalSerialize = file.oldGlobalSerialize,
        });

    /// <summary>Saves that were not written in this run go back as their original JSON.</summary>
    private static object[] GetFiles(UserData document) => [.. document.files.Select(static file => file.Original ?? (object)file)];

    private static async Task<RequestResult> Update(Filter filter, SetUserFile members)
    {
        var request = new MongoRequest(Collection) { filter = filter, update = new Update(members) };
        ValueRequestResult<int?> matched =
            await Send(DataApiClient.UpdateData, request, static response => Read<int?>(response, "matchedCount"));
        return matched.value == 0 ? RequestResult.Fail(SaveTexts.NotSaved) : matched;
    }

    /// <param name="action">An action of <see cref="DataApiClient"/>.</param>
    /// <param name="request">The request body.</param>
    /// <param name="read">Parses the answer.</param>
    private static async Task<ValueRequestResult<T>> Send<T>(string action, MongoRequest request, Func<JsonElement, T> read)
    {
        ValueRequestResult<string> response = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + action, request);
        if (response.IsFail) return ValueRequestResult.Fail<T>(response.message, response.code);
        try
        {
            return ValueRequestResult.Success(await BackgroundWork.Run(() => read(JsonElement.Parse(response.value))), code: 0);
        }
        catch (JsonException)
        {
            return ValueRequestResult.Fail<T>(SaveTexts.SavesUnreadable, code: 0);
        }
    }

    private static UserData? ReadDocument(JsonElement response) => Read<JsonElement>(response, "document") switch
    {
        { ValueKind: JsonValueKind.Object } document when document.GetPropertyCount() > 0 => UserData.Read(document),
        { ValueKind: JsonValueKind.Null or JsonValueKind.Object } => null,
        _ => throw new JsonException("The response has no document member."),
    };

    private static T? Read<T>(JsonElement response, string name)
    {
        if (response.ValueKind != JsonValueKind.Object) throw new JsonException("The response is not a JSON object.");
        return response.TryGetProperty(name, out JsonElement member) ? member.Deserialize<T>() : default;
    }
}
