/*
 * Plays scripted dialogues in a running game through one DialogRecorder, which the class fixture
 * shares between these tests. PlayScript returns the script's lines with what was shown after
 * each, and the tests compare that transcript or look at the game afterwards: coins, bag,
 * costumes, quests and open panels. Because the game lives on from test to test, starting state is
 * set or measured where it matters, and PlaySteps returns to the HUD before it plays.
 */
using actor;
using core;
using economy;
using item;
using minigame;
using outfit;
using quest;
using screens;
using time;
using userInterface;

namespace dialog.tests;

/// <summary>Plays the <c>.talk</c> files of <c>talks/</c>. The <c>.heard</c> file beside each holds the expected dialogue.</summary>
public sealed class TalkFileTests(DialogRecorder recorder) : IClassFixture<DialogRecorder>
{
    private const string StepsDialog = "Steps";

    [Theory]
    [InlineData("Answers")]
    [InlineData("Everyday")]
    [InlineData("Reasons")]
    public void Talk_file_plays_as_expected(string dialogName)
    {
        string[] expected = File.ReadAllLines(Path.Combine(ContentCopy.TestDialogFolder, dialogName + ".heard"));

        // The expected lines serve as the script as well: PlayScript acts on those starting with =
        // or > and skips the rest, so the shown lines are compared and not fed in.
        Assert.Equal(expected, recorder.PlayScript(dialogName, expected));
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(9, 9)]    // picked without enough coins
    public void Paid_answer_takes_its_price_or_nothing_if_the_coins_do_not_suffice(int coins, int expectedCoins)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);

        recorder.PlayScript("Answers", "== talk", "> Kutraktir es teh!");

        Assert.Equal(expectedCoins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Two_dialogues_for_the_same_time_alternate()
    {
        // Index 0 is the heading itself, so index 1 is the first line shown.
        string[] lines = [.. Enumerable.Range(0, 10).Select(_ => recorder.PlayScript("Reasons", "== talk")[1])];

        // Sorted, because either line may come first.
        Assert.Equal(["Bu Nina: Kanan.", "Bu Nina: Kiri."], lines.Distinct().Order());
        Assert.All(lines.Zip(lines.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Steps_of_a_dialogue_run_between_its_lines()
    {
        IReadOnlyList<string> lines = PlaySteps();

        // Nothing is shown after the first ok, since each of the two taps closes one pop-up and
        // the talk goes on after the second.
        Assert.Equal(["== talk", "Bu Nina: Ini, buat di jalan.", "> ok", "> ok", "Bu Nina: Cocok!", "Bu Nina: Bagus."], lines);
        Assert.True(recorder.Driver.Stage.Content.Get<DialogGraph>(StepsDialog).muteOnTalk); // the step "quietly"
    }

    [Fact]
    public void Steps_of_a_dialogue_give_items_and_clothes_and_start_a_quest()
    {
        ItemData apple = recorder.Driver.Stage.Content.Get<ItemData>("Apel");
        int applesBefore = SystemLocator.InventorySystem.CountInBag(apple);

        PlaySteps();

        Assert.Equal(applesBefore + 2, SystemLocator.InventorySystem.CountInBag(apple));
        Assert.Contains(SystemLocator.CostumeSystem.OwnedCostumes, static costume => costume.name == "Celemek Dapur");
        Assert.True(SystemLocator.QuestSystem.IsActiveOrDone(recorder.Driver.Stage.Content.Get<QuestData>("Telur Pertama")));
    }

    [Fact]
    public void Panels_opened_by_a_dialogue_pause_the_game_and_lie_one_above_the_other()
    {
        PlaySteps();
        Assert.False(SystemLocator.GameClock.IsRunning);

        foreach (Type expectedPanel in (Type[])[typeof(SettingsMenu), typeof(SkillActivity), typeof(WorkShopPanel)])
        {
            // Pop takes the topmost panel, so the list runs from top to bottom.
            Assert.Equal(expectedPanel, UISystem.Panels.TopType);
            UISystem.Panels.Pop();
        }
        SystemLocator.UISystem.ReturnToHud();
    }

    /// <summary>Plays the dialogue with all steps, and closes the pop-ups of the received items and clothes.</summary>
    private IReadOnlyList<string> PlaySteps()
    {
        SystemLocator.UISystem.ReturnToHud();
        return recorder.PlayScript(StepsDialog, "== talk", "> ok", "> ok");
    }
}
