using actor;
using core;
using engine.tests;
using flows;
using time;

namespace save.tests;

public sealed class SaveStorageTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public SaveStorageTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData(2, "../../2", "0.sd 7.sd x1.sd ID")] // an id must not become a path
    [InlineData(3, "a", "0.sd 25x.sd 2abc.sd 7.sd x1.sd")] // only slots 0 to 2 exist
    public async Task Save_replaces_only_files_of_its_slot(int slot, string id, string expected)
    {
        foreach (string name in "0.sd 25x.sd 2abc.sd 7.sd x1.sd".Split(' ')) File.WriteAllText(Path.Combine(_testStage.Folder, name), "");

        var storage = new LocalSaveStorage(3);
        bool isSaved = (await storage.Save(slot, "Panen", new SaveFileRecord { id = id, systemData = "[]", isEmpty = true })).success;

        Assert.Equal(slot < 3, isSaved);
        string path = isSaved ? $"{slot}{storage.Records[slot].id}.sd" : "";
        Assert.Equal(expected.Replace("ID", path).Split(' ').Order(),
            Directory.GetFiles(_testStage.Folder, "*.sd").Select(Path.GetFileName).Order());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Save_can_be_loaded_until_it_is_deleted(bool isLocal)
    {
        ISaveStorage Open() => isLocal ? new LocalSaveStorage(3) : new ServerCloudSaveStorage(3);
        var record = new SaveFileRecord
        {
            global = new GlobalSerialize { lastScene = "Kafe", time = new(7, 30), date = new(12, Month.Mei, 2), playerPos = new(3.5f, -2) },
            name = "Panen",
            systemData = "[]",
            id = "0b7e5a4c-51f4-4c3b-8f0e-2f4d6a1f9c11",
        };
        Assert.True((await Open().Save(1, "Panen", record)).success);

        ISaveStorage storage = Open();
        Assert.True((await storage.Load()).success);
        Assert.Equal(record with { playerName = GLOBAL.Player.Name }, storage.Records[1]);
        Assert.True(storage.Records[0].isEmpty);

        Assert.True((await storage.Delete(1)).success);
        Assert.True((await storage.Load()).success);
        Assert.True(storage.Records[1].isEmpty);
    }
}
