using tovarine.util;

namespace online;

/// <summary>
/// Developer commands that send one request of each kind, and return the response as text. They show whether a server supports
/// what the game needs. What they store stays on the server, under a player id that doesn't exist or without any.
/// </summary>
public static class NetworkTester
{
    private const string Database = "User";
    private const string Collection = "SaveData";
    private const string TestUser = "1234890890235";

    /// <summary>Inserts a save the first time, and updates it from then on.</summary>
    public static async Task<string> TestSave() =>
        Describe(await ServerDataApi.UploadSave(TestUser, 1, """{"testing":"alalalalalalal"}"""));

    /// <summary>Inserts another document without a player id at each call.</summary>
    public static async Task<string> TestInsertOne() =>
        Describe(await WebServices.InsertOne(Database, Collection, new { testing = "testing" }));

    /// <summary>Updates the save of <see cref="TestSave"/>. Also succeeds if there is none.</summary>
    public static async Task<string> TestUpdate() =>
        Describe(await WebServices.UpdateOne(Database, Collection, [("slot", "1")], ("userId", TestUser)));

    public static async Task<string> TestGetSave()
    {
        var save = await ServerDataApi.GetSave(TestUser, 1);
        return save.IsFail ? save.message : save.value?.ToJsonString() ?? "no save";
    }

    /// <summary>Reads the list of audio downloads.</summary>
    public static async Task<string> TestFindOne()
    {
        var files = await ServerDataApi.GetBundleFileVersions(BundleKind.AudioBundle);
        return files.IsFail ? files.message : string.Join('\n', files.value.Select(static file => $"{file.fileId} {file.version}"));
    }

    private static string Describe(RequestResult result) => result.success ? "success" : result.message;
}
