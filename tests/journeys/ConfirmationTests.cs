/*
 * Drives a running game and checks that leaving it, closing its window, and discarding or eating
 * certain items stops at a yes/no question. xUnit creates an instance per test, so each test works
 * on its own freshly begun game and disposes it afterwards. The tests answer through the "yes" and
 * "no" widgets, then compare platform or bag state: "no" has to leave things as they were, "yes"
 * has to let the action through.
 */
using System.Numerics;
using actor;
using core;
using quest;
using userInterface;
using static shared.ItemNames;

namespace journeys;

/// <summary>Questions that protect the player from losing the game's progress or an item by mistake.</summary>
public sealed class ConfirmationTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    private Platform Platform => _driver.Stage.Platform;

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Leaving_running_game_asks_first_but_quitting_in_main_menu_does_not()
    {
        // After "no" the settings are still open, so the next step can tap "toMainMenu" without
        // pressing Escape again.
        _driver.PressKeys(Key.Escape).Tap("settings").Tap("toMainMenu").Tap("no");
        Assert.False(GLOBAL.InMainMenu);

        _driver.Tap("toMainMenu").Tap("yes").WaitFor<Widget>("newGame");
        _driver.Tap("settings").Tap("quit");
        Assert.True(Platform.IsQuitting); // nothing to lose
    }

    [Fact]
    public void Game_goes_on_if_player_does_not_want_to_close_window()
    {
        Platform.RequestQuit();
        _driver.Tap("no").Tap("phone");
        Assert.False(Platform.IsQuitting);
    }

    [Fact]
    public void Second_attempt_to_close_window_quits_without_answer()
    {
        Platform.RequestQuit();
        Assert.False(Platform.IsQuitting);

        Platform.RequestQuit();
        Assert.True(Platform.IsQuitting);
    }

    [Fact]
    public void Quit_question_tells_time_of_last_save()
    {
        Assert.Contains("Yang belum kamu simpan akan hilang", Question(), StringComparison.Ordinal); // "not saved will be lost"

        // The clock moves on after saving, so a question that showed the current time, 22:30,
        // would fail the check for 21:00.
        _driver.SetTime("21:00").Save("Local_0").SetTime("22:30");
        Assert.Contains("Sel, 2 Jan, 21:00", Question(), StringComparison.Ordinal); // "Tue"

        string Question()
        {
            Platform.RequestQuit();
            _driver.WaitFor<Widget>("no");
            string text = _driver.PopUpText;
            // The question has to be closed before the next call, because a second quit request
            // while it is open quits at once.
            _driver.Tap("no").Wait(seconds: 0.5f);
            return text;
        }
    }

    [Fact]
    public void Leaving_game_answers_open_questions_with_no()
    {
        List<string> answers = [];
        _driver.PressKeys(Key.Escape).Tap("settings").Tap("toMainMenu");
        // Both questions are raised while the one about the main menu is still unanswered. The tap
        // on "yes" answers only that one; leaving then calls both callbacks with false.
        for (int questions = 0; questions < 2; questions++) AskQuestionRequest.Raise("Yakin?", isSure => answers.Add($"{isSure}"));

        _driver.Tap("yes").WaitFor<Widget>("newGame");
        Assert.Equal(["False", "False"], answers);
    }

    [Fact]
    public void Discarding_tool_needs_confirmation()
    {
        _driver.AddToBag(WateringCan).AddToBag(Apple, 2);
        string wateringCan = _driver.BarSlotOf(WateringCan);

        // The apples go without a question, so the single "no" belongs to the watering can: one
        // can and no apples remain.
        _driver.Drag(_driver.BarSlotOf(Apple), "throwAway").Drag(wateringCan, "throwAway").Tap("no");
        Assert.Equal((1, 0), (_driver.CountInBag(WateringCan), _driver.CountInBag(Apple)));

        _driver.Drag(wateringCan, "throwAway").Tap("yes");
        Assert.Equal(0, _driver.CountInBag(WateringCan));
    }

    [Fact]
    public void Discarding_item_wanted_by_villager_needs_confirmation()
    {
        _driver.StartQuest("Belanjaan Ibu");
        _driver.AddToBag(Tempeh, 2).Drag(_driver.BarSlotOf(Tempeh), "throwAway").Tap("no");
        Assert.Equal(2, _driver.CountInBag(Tempeh));
    }

    [Fact]
    public void Eating_item_wanted_by_villager_needs_confirmation()
    {
        QuestData quest = _driver.Stage.Content.Get<QuestData>("Hidangan Sedekah");
        SystemLocator.QuestSystem.Load($$"""{ "progress": [{ "id": {{quest.id}} }] }""");
        GameEvents.RaiseGameplayStarted();
        _driver.AddToBag(Fritter, 2);
        GLOBAL.Player.Energy = 40;
        Vector2 playerBody = GLOBAL.Player.Position + new Vector2(0, 2);

        // Eating is tried in two ways, by tapping the slot and then the body, and below by
        // dragging. "No" keeps 2 fritters and energy 40; "yes" uses up one fritter and raises the
        // energy.
        _driver.Tap(_driver.BarSlotOf(Fritter)).TapWorld(playerBody).Tap("no");
        Assert.Equal((2, 40), (_driver.CountInBag(Fritter), GLOBAL.Player.Energy));

        _driver.Drag(_driver.BarSlotOf(Fritter), playerBody).Tap("yes").Wait(seconds: 0.2f);
        Assert.Equal(1, _driver.CountInBag(Fritter));
        Assert.True(GLOBAL.Player.Energy > 40);
    }
}
