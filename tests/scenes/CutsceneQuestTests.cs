/*
 * Plays short scripts to their end and checks what they leave behind in the game: coins, a later
 * replay, quests and the ranking of bachelors. Each test writes its effects as script lines, runs
 * them with PlayToEnd, and then reads the systems of the game. The last test also reads them at
 * the moment of completion, to separate what is shown during a cutscene from what appears after
 * it.
 */
using actor;
using core;
using cutscene;
using economy;
using gameEvent;
using quest;
using relation;
using time;
using userInterface;

namespace scenes;

/// <summary>What a cutscene changes for the time after it: its own return, quests and relations.</summary>
public sealed class CutsceneQuestTests
{
    /// <summary>
    /// Each performance pays 10 coins. After 6 days there was one, which makes 10; after 7 days
    /// there were two, which makes 20.
    /// </summary>
    [Theory]
    [InlineData(6, 10)]
    [InlineData(7, 20)] // the cutscene has played twice
    public void Postponed_cutscene_returns_after_a_week(int days, int coins)
    {
        // The 500 coins follow the line that postpones the cutscene, so they appear in neither
        // expected total: a performance ends at that line.
        using var harness = new CutsceneHarness("> +10 coins\n> again in 7 days\n> +500 coins");
        GameDriver driver = harness.Driver.EnableRegisteredCutscenes();
        harness.PlayToEnd();

        SystemLocator.GameClock.Set(Time._10AM, Date.FromDayOfStory(Date.Now.GetDayOfStory() + days));
        // The cutscene can start again when the player enters its place, so she has to leave the
        // Warteg and come back.
        driver.FastTravelTo("Area 1").FastTravelTo("Warteg");
        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Cutscene_completes_one_quest_and_starts_the_next()
    {
        using var harness = new CutsceneHarness("> start quest Jadian\n> close quest Jadian\n> close quest Menikah");
        harness.PlayToEnd();

        ContentStore content = harness.Driver.Stage.Content;
        QuestSystem quests = SystemLocator.QuestSystem;
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Jadian")));
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Menikah"))); // completed without being started
        // Closing Jadian has started Tunangan, while closing Menikah has started nothing.
        Assert.Equal("Tunangan", Assert.Single(quests.ActiveQuests).Data.name);
    }

    [Fact]
    public void Changes_made_by_a_cutscene_are_shown_only_after_it()
    {
        using var harness = new CutsceneHarness("> start quest Jadian\n> close quest Jadian\n> reject Indra\n~ wait 1");
        SceneObject floatingText = GLOBAL.Player.SceneObject!.Children.Single(static child => child.Name == "Floating text");
        Label textOverHead = floatingText.Get<Canvas>()!.Children.OfType<Label>().Single();
        (int Notifications, string? FavoriteBachelor, string TextOverHead) changesAtEnd = default;
        // Registered before the cutscene starts, to record what is visible at the very moment it
        // completes.
        EVENT.Register<CutsceneCompleteEvent>(_ => changesAtEnd = GetShownChanges());
        GLOBAL.Player.ShowFloatingText("Komunikasi +6", sound: null); // as after a conversation
        GLOBAL.Player.ShowFloatingText("Indra +10", sound: null);

        harness.PlayToEnd();
        // The second floating text is still waiting behind the first, and Indra still leads
        // although the script has rejected him.
        Assert.Equal((0, "Indra", "Komunikasi +6"), changesAtEnd);

        harness.Driver.Wait(seconds: 1);
        Assert.Equal((1, "Angga", "Indra +10"), GetShownChanges());

        (int Notifications, string? FavoriteBachelor, string TextOverHead) GetShownChanges() =>
            (SystemLocator.UISystem.VisibleNotifications.Count, SystemLocator.RelationSystem.Ranking.At(0)?.Name, textOverHead.Text);
    }
}
