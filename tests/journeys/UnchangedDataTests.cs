/*
 * Checks that names, debts, energy and scene facts keep their values where a display, a saved game
 * or a rule could alter them. Each test starts its own driver, brings in an unusual value, lets
 * the game process it and reads it back.
 */
using actor;
using core;
using dialog;
using economy;
using gameEvent;
using item;
using player;
using rules;
using userInterface;

namespace journeys;

/// <summary>Data that must not change by itself: the player's name, debts, energy, and the facts of a scene.</summary>
public sealed class UnchangedDataTests
{
    [Fact]
    public void Player_name_with_markup_characters_is_shown_as_typed()
    {
        using GameDriver driver = new GameDriver().BeginGame("A#yu# <b>");
        SystemLocator.DialogSystem.Presenter.ShowText("[player]! Kamu, [player]?", SpeakerInfo.Empty);
        // Without this tap, the page might hold only the beginning of the line.
        driver.Tap("talk"); // shows the whole line at once

        string line = ((SpeechBox)driver.Stage.Canvases.Find("speech")!).Page;
        // Zero-width spaces are invisible to the player, so they are left out of the comparison.
        Assert.Equal("A#yu# <b>! Kamu, A#yu# <b>?", line.Replace("\u200B", ""));
    }

    [Fact]
    public void Question_before_overwriting_shows_player_name_with_markup_as_typed()
    {
        using GameDriver driver = new GameDriver().BeginGame("{1}<b>Sari");
        // Puts the oddly named game into the slot, then starts another one, whose saving must ask
        // before it overwrites.
        driver.Save("Local_0").ReturnToMainMenu().BeginGame();
        string question = "";
        EVENT.Register<AskQuestionRequest>(request => question = request.question);

        driver.SetTime("21:00").TapBed().Tap("Simpan & Tidur").Tap("Local_0").WaitFor<Widget>("yes");

        // "{1}" must not be taken for a placeholder. The zero-width space after "<" keeps "<b>"
        // from being read as a tag.
        Assert.StartsWith("Di sini tersimpan permainan lain: {1}<\u200Bb>Sari, hari ke-2.", question); // "Another game is saved here"
    }

    [Fact]
    public void Negative_coins_survive_save_and_load()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        GLOBAL.Player.SetCurrency(Currency.Money, -40);
        driver.Save("Local_0").Restart().Load("Local_0");

        Assert.Equal(-40, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Eating_with_energy_above_maximum_does_not_lower_it()
    {
        using GameDriver driver = new GameDriver().BeginGame();
        var apple = (BasicItem)ItemDatabase.CreateItem(driver.Stage.Content.Get<ItemData>(ItemNames.Apple), ItemQuality.Biasa)!;
        // Loading is used to get an energy of 150, above the maximum.
        SystemLocator.StatSystem.Load("""{ "version": 1, "stamina": 150 }""");
        apple.Consume();

        Assert.Equal(150, GLOBAL.Player.Energy);
    }

    [Fact]
    public void Scene_facts_are_reset_only_after_scene_change_event()
    {
        using var content = new ContentCopy();
        // Adds a fact to a copy of the content, which must happen before the driver loads that
        // folder.
        content.ReplaceText("facts/Scene.json", "\"facts\": []", "\"facts\": [{ \"id\": 1, \"name\": \"Saw Eni\" }]");
        using var driver = new GameDriver(contentFolder: content.Folder);
        driver.BeginGame();
        Fact fact = GLOBAL.SceneBlackboard["Saw Eni"]!;
        fact.Encounter = 3;
        int valueAtEvent = 0;
        // Records the fact at the moment of the event, when listeners must still see the old
        // value.
        GameEvents.SceneChanged += () => valueAtEvent = fact.Encounter;

        driver.GoTo("Area 1");
        // 3 during the event and 0 after it: the reset has happened, but not too early.
        Assert.Equal((3, 0), (valueAtEvent, fact.Encounter));
    }
}
