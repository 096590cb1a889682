using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using core;
using flows;
using gameEvent;
using online;
using save;
using tovarine.util;

namespace shared;

/// <summary>
/// Saves and loads through the real store, for a game whose only system holds a note. The saves are described by slot and note:
/// <c>Net_0:harvest Net_1:married</c>.
/// </summary>
public sealed class SaveStoreFixture : IDisposable
{
    private readonly Stage _stage;
    private readonly Notebook _notebook = new();
    private string? _address;

    public SaveStoreFixture()
    {
        _stage = new Stage(new Platform
        {
            DataFolder = Directory.CreateTempSubdirectory("pelundi-test-").FullName,
            HasNetwork = static () => true,
            Setting = name => name == "PELUNDI_DATA_API" ? _address : null,
        });
        EVENT.Create();
        for (IEnumerator initialization = SystemRegistry.Initialize([_notebook]); initialization.MoveNext();) { }
        RestartGame();
    }

    public string BackupFolder => Path.Combine(_stage.Platform.DataFolder, "originals");

    /// <summary>Backups of saved data that could not be read completely.</summary>
    public FileInfo[] Backups => new DirectoryInfo(BackupFolder) is { Exists: true } folder ? folder.GetFiles() : [];

    /// <summary>Restarts the game. Without the address of a server, it saves on this computer.</summary>
    public void RestartGame(string? address = null)
    {
        Connect(address);
        UserFileService.ResetCache();
    }

    /// <summary>Connects the running game to another server.</summary>
    public void Connect(string? address)
    {
        _address = address;
        WebServices.Open(_stage.Platform);
    }

    public void DamageStore() => File.WriteAllText(Path.Combine(_stage.Platform.DataFolder, "saves.db"), new string('?', 9000));

    public Task<RequestResult> Save(UserFileType slot, string note, string? name = null)
    {
        _notebook.Note = note;
        return UserFileService.Save("Ayu", slot, "Ayu", new DateTime(2026, 12, 4, 18, 5, 0), name);
    }

    /// <summary>Restarts the game, and describes all slots with a save.</summary>
    public async Task<string> RestartAndDescribeSlots()
    {
        RestartGame();
        RequestResult result = await UserFileService.LoadAll("Ayu");
        Assert.True(result.success, result.message);
        return DescribeSlots();
    }

    public static string DescribeSlots() => string.Join(' ',
        from slot in UserFileService.Slots where !slot.Value.isEmpty orderby slot.Key select $"{slot.Key}:{NoteIn(slot.Value)}");

    /// <summary>Inserts a document into the store, as another program would.</summary>
    public static async Task InsertDocument(string collection, string document)
    {
        var request = new { dataSource = Endpoints.Cluster, database = "User", collection, document = JsonNode.Parse(document) };
        Assert.True((await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.InsertData, request)).success);
    }

    /// <summary>All documents of the player in the store.</summary>
    public static async Task<JsonElement> GetDocuments()
    {
        var request = new { dataSource = Endpoints.Cluster, database = "User", collection = "Data", filter = new { userId = "Ayu" } };
        var result = await DataApiClient.Post(WebServices.Endpoints.BaseUrl + DataApiClient.GetAllData, request);
        return JsonElement.Parse(result.value!).GetProperty("documents");
    }

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_stage.Platform.DataFolder, recursive: true);
    }

    private static string NoteIn(UserFile file) => file.systemData?.systemData.FirstOrDefault()?.data.ToString() ?? "";

    private sealed class Notebook : IGameSystem
    {
        public string Alias => "Notebook";
        public string Note { get; set; } = "";

        public IEnumerator Initialize()
        {
            yield break;
        }

        public object Save() => Note;
    }
}
