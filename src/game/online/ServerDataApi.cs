using System.Globalization;
using System.Text.Json.Nodes;
using tovarine.util;

namespace online;

/// <summary>
/// Asks for documents as older versions of the game left them: each save in one of its own, under the player and its number,
/// and the files of each bundle in a list.
/// </summary>
public static class ServerDataApi
{
    private const string Database = "User";
    private const string Collection = "SaveData";

    /// <summary>The whole document; a success without a value when there is none.</summary>
    public static Task<ValueRequestResult<JsonNode?>> GetSave(string userId, int slot) =>
        WebServices.FindOne(Database, Collection, Place(userId, slot));

    /// <summary>Keeps the text of a save, in the place of the one that is there.</summary>
    public static async Task<RequestResult> UploadSave(string userId, int slot, string saveData)
    {
        ValueRequestResult<JsonNode?> stored = await GetSave(userId, slot);
        if (stored.IsFail) return stored; // it may be there all the same, and a second one would hide it

        return stored.value is null
            ? await WebServices.InsertOne(Database, Collection, new { userId, slot = $"{slot}", saveData })
            : await WebServices.UpdateOne(Database, Collection, [("saveData", saveData)], Place(userId, slot));
    }

    public static async Task<RequestResult> DeleteSave(string userId, int slot) =>
        await WebServices.PostFilterRequest(DataApiClient.DeleteData, Database, Collection, Place(userId, slot));

    /// <summary>What can be downloaded from a server, and how large it is. Nothing, when nobody has listed anything.</summary>
    public static async Task<ValueRequestResult<BundleFileVersion[]>> GetBundleFileVersions(BundleKind bundle)
    {
        ValueRequestResult<JsonNode?> list = await WebServices.FindOne("BundleVersions", bundle.ToString());
        if (list.IsFail) return ValueRequestResult.Fail<BundleFileVersion[]>(list.message, code: 0);
        if (list.value is null) return ValueRequestResult.Success<BundleFileVersion[]>([], code: 0);

        BundleFileVersion?[]? files = (list.value["files"] as JsonArray)?.Select(BundleFileVersion.Read).ToArray();
        return files is null || files.Contains(null)
            ? ValueRequestResult.Fail<BundleFileVersion[]>(WebServices.Unreadable, code: 0)
            : ValueRequestResult.Success(files.OfType<BundleFileVersion>().ToArray(), code: 0);
    }

    private static (string, string)[] Place(string userId, int slot) => [("userId", userId), ("slot", $"{slot}")];
}

/// <summary>A file that can be downloaded, and its size in bytes.</summary>
public sealed record BundleFileVersion(string fileId, string version, long size)
{
    /// <summary>Some servers write numbers as texts. Null when it makes no sense.</summary>
    internal static BundleFileVersion? Read(JsonNode? file) =>
        file is JsonObject && long.TryParse($"{file[nameof(size)]}", NumberStyles.None, CultureInfo.InvariantCulture, out long bytes)
            ? new BundleFileVersion($"{file[nameof(fileId)]}", $"{file[nameof(version)]}", bytes)
            : null;
}
