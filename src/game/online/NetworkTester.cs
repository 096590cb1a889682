using tovarine.util;

namespace online;

/// <summary>
/// Asks wherever her saves are kept for one thing of each kind, on behalf of a player who does not exist, and says what came
/// back: so a developer sees whether a server does what the game needs.
/// </summary>
public static class NetworkTester
{
    private const string Database = "User";
    private const string Collection = "SaveData";
    private const string Nobody = "1234890890235";

    /// <summary>The first time it inserts a save, from then on it changes it.</summary>
    public static async Task<string> TestSave() =>
        Describe(await ServerDataApi.UploadSave(Nobody, 1, """{"testing":"alalalalalalal"}"""));

    public static async Task<string> TestInsertOne() =>
        Describe(await WebServices.InsertOne(Database, Collection, new { testing = "testing" }));

    public static async Task<string> TestUpdate() =>
        Describe(await WebServices.UpdateOne(Database, Collection, [("slot", "1")], ("userId", Nobody)));

    public static async Task<string> TestGetSave()
    {
        var save = await ServerDataApi.GetSave(Nobody, 1);
        return save.IsFail ? save.message : save.value?.ToJsonString() ?? "no save";
    }

    public static async Task<string> TestFindOne()
    {
        var files = await ServerDataApi.GetBundleFileVersions(BundleKind.AudioBundle);
        return files.IsFail ? files.message : string.Join('\n', files.value.Select(static file => $"{file.fileId} {file.version}"));
    }

    private static string Describe(RequestResult result) => result.success ? "success" : result.message;
}
