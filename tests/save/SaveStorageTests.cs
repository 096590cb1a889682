/*
 * Tests what a save storage promises: a slot can be saved, loaded and deleted without touching its
 * neighbours. The first tests look at the file names LocalSaveStorage leaves in the test folder.
 * The theories run the same steps through ISaveStorage on the local storage and on
 * ServerCloudSaveStorage, chosen by Open. The constructor starts the program first, as saved
 * records carry the name of GLOBAL.Player.
 */
using actor;
using core;
using time;

namespace save.tests;

public sealed class SaveStorageTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public SaveStorageTests()
    {
        _testStage.StartProgram();
    }

    /// <summary>
    /// Reads the folder anew at each use, and sorts the names because GetFiles promises no order.
    /// </summary>
    private IEnumerable<string?> SavedFiles => Directory.GetFiles(_testStage.Folder, "*.sd").Select(Path.GetFileName).Order();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public async Task Save_replaces_only_the_files_of_its_slot()
    {
        AddFiles("0.sd", "25x.sd", "2abc.sd", "7.sd", "x1.sd");
        var storage = new LocalSaveStorage(count: 3);

        Assert.True((await storage.Save(slot: 2, "Panen", new SaveFileRecord())).success);

        // 25x.sd and 2abc.sd are gone since they begin with the slot's digit. The id in the new
        // name is read from Records, because Save can replace the one it was given.
        Assert.Equal(["0.sd", $"2{storage.Records[2].id}.sd", "7.sd", "x1.sd"], SavedFiles);
    }

    [Fact]
    public async Task Save_in_a_slot_that_does_not_exist_changes_nothing()
    {
        // 3.sd has the name a file of slot 3 would have. It must survive, so the slot has to be
        // checked before old files are removed.
        AddFiles("0.sd", "3.sd");
        var storage = new LocalSaveStorage(count: 3); // slots 0 to 2

        Assert.True((await storage.Save(slot: 3, "Panen", new SaveFileRecord())).IsFail);

        Assert.Equal(["0.sd", "3.sd"], SavedFiles);
    }

    [Fact]
    public async Task Id_that_is_a_path_is_replaced()
    {
        var storage = new LocalSaveStorage(count: 3);

        // A file name is the slot, the id and .sd; this id would give 2../../2.sd, a path that
        // leads out of the folder.
        await storage.Save(slot: 2, "Panen", new SaveFileRecord { id = "../../2" });

        Assert.True(Guid.TryParse(storage.Records[2].id, out _));
        Assert.Single(SavedFiles);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Save_can_be_loaded_from_its_slot(bool isLocal)
    {
        SaveFileRecord record = CreateRecord();
        Assert.True((await Open(isLocal).Save(slot: 1, "Panen", record)).success);

        // A second storage has nothing in memory, so its records must come from what the first one
        // stored.
        ISaveStorage storage = Open(isLocal);
        Assert.True((await storage.Load()).success);

        Assert.Equal(record with { playerName = GLOBAL.Player.Name }, storage.Records[1]);
        Assert.True(storage.Records[0].isEmpty);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Slot_of_a_deleted_save_is_empty(bool isLocal)
    {
        ISaveStorage storage = Open(isLocal);
        await storage.Save(slot: 1, "Panen", CreateRecord());
        // Records already shows the save here, without a call of Load.
        Assert.False(storage.Records[1].isEmpty);

        Assert.True((await storage.Delete(slot: 1)).success);
        // Loading again after the deletion shows that the save is gone from the store and not just
        // from Records.
        Assert.True((await storage.Load()).success);

        Assert.True(storage.Records[1].isEmpty);
    }

    /// <summary>Opens the storage on this computer, or the one of the data API.</summary>
    private static ISaveStorage Open(bool isLocal) => isLocal ? new LocalSaveStorage(count: 3) : new ServerCloudSaveStorage(count: 3);

    /// <summary>
    /// The id is a valid GUID, so Save keeps it and the loaded record can be compared as a whole.
    /// </summary>
    private static SaveFileRecord CreateRecord() => new()
    {
        global = new GlobalSerialize { lastScene = "Kafe", time = new(7, 30), date = new(12, Month.Mei, 2), playerPos = new(3.5f, -2) },
        name = "Panen",
        systemData = "[]",
        id = "0b7e5a4c-51f4-4c3b-8f0e-2f4d6a1f9c11",
    };

    /// <summary>
    /// The files are empty, as the tests that use them compare names alone.
    /// </summary>
    private void AddFiles(params string[] names)
    {
        foreach (string name in names) File.WriteAllText(Path.Combine(_testStage.Folder, name), "");
    }
}
