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
public sealed class TalkTests(Listener listener) : IClassFixture<Listener>
{
    [Theory]
    [InlineData("Answers")]
    [InlineData("Everyday")]
    [InlineData("Reasons")]
    public void Talk_file_plays_as_expected(string talk)
    {
        string[] expected = File.ReadAllLines(Path.Combine(ContentCopy.Talks, talk + ".heard"));

        Assert.Equal(expected, listener.Hear(talk, expected));
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(9, 9)]    // picked without enough coins
    public void Paid_answer_takes_its_price_or_nothing_if_the_coins_do_not_suffice(int coins, int left)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);

        listener.Hear("Answers", "== talk", "> Kutraktir es teh!");

        Assert.Equal(left, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Two_dialogues_for_the_same_time_alternate()
    {
        string[] heard = [.. Enumerable.Range(0, 10).Select(_ => listener.Hear("Reasons", "== talk")[1])];

        Assert.Equal(["Bu Nina: Kanan.", "Bu Nina: Kiri."], heard.Distinct().Order());
        Assert.All(heard.Zip(heard.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Commands_in_a_talk_file_give_items_clothes_and_quests_and_open_panels()
    {
        IReadOnlyList<string> heard = listener.Hear("Steps", "== talk", "> ok", "> ok");

        Assert.Equal(["== talk", "Bu Nina: Ini, buat di jalan.", "> ok", "> ok", "Bu Nina: Cocok!", "Bu Nina: Bagus."], heard);
        Assert.Equal(2,
            SystemLocator.InventorySystem.BagSlots.Sum(static slot => slot.Items.Count(static item => item.Data.name == "Apel")));
        Assert.Contains(SystemLocator.CostumeSystem.OwnedCostumes, static costume => costume.name == "Celemek Dapur");
        Assert.Equal((typeof(SettingsMenu), false), (UISystem.Panels.TopType, SystemLocator.GameClock.IsRunning));
        Assert.True(listener.Play.Stage.Content.Get<DialogGraph>("Steps").muteOnTalk);
        Assert.True(SystemLocator.QuestSystem.IsActiveOrDone(listener.Play.Stage.Content.Get<QuestData>("Telur Pertama")));

        foreach (Type next in (Type[])[typeof(SkillActivity), typeof(WorkShopPanel)]) // opened one after the other
        {
            UISystem.Panels.Pop();
            Assert.Equal(next, UISystem.Panels.TopType);
        }
        SystemLocator.UISystem.ReturnToHud();
    }
}
