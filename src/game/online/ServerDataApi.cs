using System.Text.Json.Nodes;
using tovarine.util;

namespace online;

/// <summary>Keeps saves as older versions of the game did: each in a document of its own, under the player and its number.</summary>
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

    private static (string, string)[] Place(string userId, int slot) => [("userId", userId), ("slot", $"{slot}")];
}
