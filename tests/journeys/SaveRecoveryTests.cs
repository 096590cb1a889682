using actor;
using core;
using environment;
using player;
using time;

namespace journeys;

/// <summary>Saved games of older versions, and damaged ones.</summary>
public sealed class SaveRecoveryTests : IDisposable
{
    private readonly GameDriver _driver = new();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public async Task Save_of_older_version_loads_and_original_is_kept()
    {
        _driver.WaitFor<Widget>("newGame");
        await OlderSave.Insert(GLOBAL.UserId, "0", OlderSave.Envelope("Panen", new Date(12, Month.Mei, 2)));

        _driver.Restart().Tap("loadGame").Tap("Net_0").Tap("ok").WaitForVillage();

        Assert.Equal("Ayu, 12/Mei/2 07:30", $"{GLOBAL.Player.Name}, {Date.Now} {Time.Now}");
        Assert.Equal("so_Scene - Cafe", GLOBAL.CurrentScene.name);
        Assert.True(GLOBAL.HaveHouse);
        Assert.Equal(new DateTime(2024, 4, 12, 19, 30, 0), GLOBAL.LastSaveTime);
        _driver.WaitUntil(HasOriginal); // kept, since its husband is unknown and was left out
    }

    [Fact]
    public async Task Damaged_save_can_be_played_after_warning()
    {
        _driver.WaitFor<Widget>("newGame");
        await SaveStoreFixture.InsertDocument("Data",
            $$"""{"userId":"{{GLOBAL.UserId}}","files":[{"fileType":"Local_0","playerName":"Ayu","systemData":"?"}]}""");

        _driver.Restart().Tap("loadGame").Tap("Local_0").WaitFor<Widget>("ok");
        Assert.Contains("tidak ikut pulang", _driver.PopUpText);
        _driver.Tap("ok").WaitForVillage();

        Assert.Equal("Ayu", GLOBAL.Player.Name);
        _driver.WaitUntil(HasOriginal);
    }

    [Fact]
    public async Task Damaged_save_database_is_restored_from_last_copy_with_message()
    {
        _driver.WaitFor<Widget>("newGame");
        await OlderSave.Insert(GLOBAL.UserId, "0", OlderSave.Envelope("Panen", new Date(12, Month.Mei, 2)));
        File.WriteAllText(Path.Combine(_driver.Stage.Platform.DataFolder, "saves.db"), "Selamat pagi!");

        _driver.Restart().WaitFor<Widget>("ok");
        Assert.Contains("salinan terakhirnya masih utuh", _driver.PopUpText);

        _driver.Tap("ok").Tap("loadGame").Tap("Net_0").WaitFor<Widget>("ok"); // message about the unknown husband
        Assert.Equal("Ayu", GLOBAL.Player.Name);
    }

    private bool HasOriginal()
    {
        var folder = new DirectoryInfo(Path.Combine(_driver.Stage.Platform.DataFolder, "originals"));
        return folder.Exists && folder.GetFiles("*.json").Length == 1;
    }
}
