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
        var savedDay = new Date(12, Month.Mei, 2);
        _driver.WaitFor<Widget>("newGame");
        await OlderSave.Insert(GLOBAL.UserId, "0", OlderSave.Envelope("Panen", savedDay));

        _driver.Restart().Tap("loadGame").Tap("Net_0");
        _driver.Tap("ok").WaitForVillage(); // the message that the husband was left out

        Assert.Equal(OlderSave.PlayerName, GLOBAL.Player.Name);
        Assert.Equal((savedDay, OlderSave.Time), (Date.Now, Time.Now));
        Assert.Equal(OlderSave.Place, GLOBAL.CurrentScene.name);
        Assert.True(GLOBAL.HaveHouse);
        Assert.Equal(OlderSave.SavedAt, GLOBAL.LastSaveTime);
        _driver.WaitUntil(HasOriginal); // kept for the same reason
    }

    [Fact]
    public async Task Damaged_save_can_be_played_after_warning()
    {
        _driver.WaitFor<Widget>("newGame");
        await SaveStoreFixture.InsertDocument("Data",
            $$"""{"userId":"{{GLOBAL.UserId}}","files":[{"fileType":"Local_0","playerName":"Ayu","systemData":"?"}]}""");

        _driver.Restart().Tap("loadGame").Tap("Local_0").WaitFor<Widget>("ok");
        Assert.Contains("tidak ikut pulang", _driver.PopUpText); // "did not find its way home"
        _driver.Tap("ok").WaitForVillage();

        Assert.Equal("Ayu", GLOBAL.Player.Name);
        _driver.WaitUntil(HasOriginal);
    }

    [Fact]
    public async Task Damaged_save_database_is_restored_from_last_copy_with_message()
    {
        _driver.WaitFor<Widget>("newGame");
        await OlderSave.Insert(GLOBAL.UserId, "0", OlderSave.Envelope("Panen"));
        File.WriteAllText(Path.Combine(_driver.Stage.Platform.DataFolder, "saves.db"), "Selamat pagi!");

        _driver.Restart().WaitFor<Widget>("ok");
        Assert.Contains("salinan terakhirnya masih utuh", _driver.PopUpText); // "their last copy is fine"

        _driver.Tap("ok").Tap("loadGame").Tap("Net_0").WaitFor<Widget>("ok"); // the message that the husband was left out
        Assert.Equal(OlderSave.PlayerName, GLOBAL.Player.Name);
    }

    /// <summary>Whether the game has kept a copy of the save as it was before loading.</summary>
    private bool HasOriginal()
    {
        var folder = new DirectoryInfo(Path.Combine(_driver.Stage.Platform.DataFolder, "originals"));
        return folder.Exists && folder.GetFiles("*.json").Length == 1;
    }
}
