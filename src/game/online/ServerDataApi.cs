using System.Globalization;
using System.Text.Json.Nodes;
using tovarine.util;

namespace online;

/// <summary>
/// Requests in the format of older versions of the game: one document for each save, found by player and slot, and one list of
/// files for each bundle. Only the developer commands of <see cref="NetworkTester"/> still send them.
/// </summary>
public static class ServerDataApi
{
    private const string Database = "User";
    private const string Collection = "SaveData";

    /// <summary>The whole document, or a success with null if there is none.</summary>
    public static Task<ValueRequestResult<JsonNode?>> GetSave(string userId, int slot) =>
        WebServices.FindOne(Database, Collection, SaveFilter(userId, slot));

    /// <summary>Stores a save, and replaces the previous one in this slot.</summary>
    public static async Task<RequestResult> UploadSave(string userId, int slot, string saveData)
    {
        ValueRequestResult<JsonNode?> stored = await GetSave(userId, slot);
        // A save may exist all the same, and a second one would hide it.
        if (stored.IsFail) return stored;

        return stored.value is null
            ? await WebServices.InsertOne(Database, Collection, new { userId, slot = $"{slot}", saveData })
            : await WebServices.UpdateOne(Database, Collection, [("saveData", saveData)], SaveFilter(userId, slot));
    }

    /// <summary>Deletes the save in this slot. Not used by the game.</summary>
    public static async Task<RequestResult> DeleteSave(string userId, int slot) =>
        await WebServices.PostFilterRequest(DataApiClient.DeleteData, Database, Collection, SaveFilter(userId, slot));

    /// <summary>The files that can be downloaded, or an empty list if the server has none.</summary>
    public static async Task<ValueRequestResult<BundleFileVersion[]>> GetBundleFileVersions(BundleKind bundle)
    {
        ValueRequestResult<JsonNode?> list = await WebServices.FindOne("BundleVersions", bundle.ToString());
        if (list.IsFail) return ValueRequestResult.Fail<BundleFileVersion[]>(list.message, code: 0);
        if (list.value is null) return ValueRequestResult.Success<BundleFileVersion[]>([], code: 0);

        BundleFileVersion?[]? files = (list.value["files"] as JsonArray)?.Select(BundleFileVersion.Read).ToArray();
        return files is null || files.Contains(null)
            ? ValueRequestResult.Fail<BundleFileVersion[]>(WebServices.UnreadableResponse, code: 0)
            : ValueRequestResult.Success(files.OfType<BundleFileVersion>().ToArray(), code: 0);
    }

    private static (string, string)[] SaveFilter(string userId, int slot) => [("userId", userId), ("slot", $"{slot}")];
}

/// <summary>A file that can be downloaded, with its size in bytes.</summary>
public sealed record BundleFileVersion(string fileId, string version, long size)
{
    /// <summary>Reads a list entry, or returns null if it is invalid. Some servers send numbers as strings.</summary>
    internal static BundleFileVersion? Read(JsonNode? file) =>
        file is JsonObject && long.TryParse($"{file[nameof(size)]}", NumberStyles.None, CultureInfo.InvariantCulture, out long bytes)
            ? new BundleFileVersion($"{file[nameof(fileId)]}", $"{file[nameof(version)]}", bytes)
            : null;
}
