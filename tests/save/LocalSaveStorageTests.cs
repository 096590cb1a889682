/*
 * Exercises LocalSaveStorage with three slots against real .sd files in the folder of a
 * QuietStage. The constructor boots the program and steps until newGame is there, so the tests run
 * with GLOBAL.Player set up. Saved data is read back through a second storage, which proves that
 * it came from the files.
 */
using core;
using engine.tests;

namespace save.tests;

public sealed class LocalSaveStorageTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public LocalSaveStorageTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
    }

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData(2, "../../2", "0.sd 7.sd x1.sd ID")] // what a file says must not become a path
    [InlineData(3, "a", "0.sd 25x.sd 2abc.sd 7.sd x1.sd")] // there are three places: 0 to 2
    public async Task A_save_takes_the_file_of_its_place(int slot, string id, string expected)
    {
        // For slot 2 both 25x.sd and 2abc.sd must go, as their names begin with that digit, while
        // x1.sd and the other slots' files stay.
        foreach (string name in "0.sd 25x.sd 2abc.sd 7.sd x1.sd".Split(' ')) File.WriteAllText(Path.Combine(_quiet.Folder, name), "");

        var storage = new LocalSaveStorage(3);
        bool isSaved = (await storage.Save(slot, "Panen", new SaveFileRecord { id = id, systemData = "[]", isEmpty = true })).success;

        Assert.Equal(slot < 3, isSaved);
        string path = isSaved ? $"{slot}{storage.Records[slot].id}.sd" : "";
        // GetFiles promises no order, so both sides are sorted.
        Assert.Equal(expected.Replace("ID", path).Split(' ').Order(), Directory.GetFiles(_quiet.Folder, "*.sd").Select(Path.GetFileName).Order());
    }

    [Fact]
    public async Task A_save_comes_back_until_it_is_deleted()
    {
        var record = new SaveFileRecord { global = new GlobalSerialize { lastScene = "Kafe", playerPos = new(3.5f, -2) }, systemData = "[]" };
        await new LocalSaveStorage(3).Save(1, "Panen", record);

        var storage = new LocalSaveStorage(3);
        await storage.Load();
        SaveFileRecord loaded = storage.Records[1];
        // Save fills in the name and the player's name; the id is taken from the loaded record,
        // which leaves it out of the comparison.
        Assert.Equal(record with { name = "Panen", playerName = GLOBAL.Player.Name, id = loaded.id }, loaded);

        await storage.Delete(1);
        await storage.Load();
        Assert.True(storage.Records[1].isEmpty);
    }
}
