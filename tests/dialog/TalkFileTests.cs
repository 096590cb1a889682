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
    [Theory]
    [InlineData("Answers")]
    [InlineData("Everyday")]
    [InlineData("Reasons")]
    public void Talk_file_plays_as_expected(string dialogName)
    {
        string[] expected = File.ReadAllLines(Path.Combine(ContentCopy.TestDialogFolder, dialogName + ".heard"));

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
        string[] lines = [.. Enumerable.Range(0, 10).Select(_ => recorder.PlayScript("Reasons", "== talk")[1])];

        Assert.Equal(["Bu Nina: Kanan.", "Bu Nina: Kiri."], lines.Distinct().Order());
        Assert.All(lines.Zip(lines.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Commands_in_a_talk_file_give_items_clothes_and_quests_and_open_panels()
    {
        IReadOnlyList<string> lines = recorder.PlayScript("Steps", "== talk", "> ok", "> ok");

        Assert.Equal(["== talk", "Bu Nina: Ini, buat di jalan.", "> ok", "> ok", "Bu Nina: Cocok!", "Bu Nina: Bagus."], lines);
        Assert.Equal(2,
            SystemLocator.InventorySystem.BagSlots.Sum(static slot => slot.Items.Count(static item => item.Data.name == "Apel")));
        Assert.Contains(SystemLocator.CostumeSystem.OwnedCostumes, static costume => costume.name == "Celemek Dapur");
        Assert.Equal((typeof(SettingsMenu), false), (UISystem.Panels.TopType, SystemLocator.GameClock.IsRunning));
        Assert.True(recorder.Driver.Stage.Content.Get<DialogGraph>("Steps").muteOnTalk);
        Assert.True(SystemLocator.QuestSystem.IsActiveOrDone(recorder.Driver.Stage.Content.Get<QuestData>("Telur Pertama")));

        foreach (Type next in (Type[])[typeof(SkillActivity), typeof(WorkShopPanel)]) // opened one after the other
        {
            UISystem.Panels.Pop();
            Assert.Equal(next, UISystem.Panels.TopType);
        }
        SystemLocator.UISystem.ReturnToHud();
    }
}
