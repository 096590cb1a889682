using actor;
using core;
using cutscene;
using economy;
using gameEvent;
using journeys;
using quest;
using relation;
using time;
using userInterface;

namespace scenes;

/// <summary>Effects of cutscenes on the quests of a romance.</summary>
public sealed class CutsceneQuestTests : IDisposable
{
    private const string QuestSteps = "> start quest Jadian\n> close quest Jadian\n> close quest Menikah";

    private const string PostponedCutscene = "> +10 coins\n> again in 7 days\n> +500 coins";

    private const string Rejection = "> start quest Jadian\n> close quest Jadian\n> reject Indra\n~ wait 1";

    private readonly CutsceneHarness _harness = new([QuestSteps, PostponedCutscene, Rejection]);

    public void Dispose() => _harness.Dispose();

    [Theory]
    [InlineData(6, 10)]
    [InlineData(7, 20)]
    public void Postponed_cutscene_returns_after_a_week(int days, int coins)
    {
        GameDriver driver = _harness.Driver.EnableRegisteredCutscenes();
        _harness.PlayToEnd(PostponedCutscene);

        SystemLocator.GameClock.Set(Time._10AM, Date.FromDayOfStory(Date.Now.GetDayOfStory() + days));
        driver.FastTravelTo("Area 1").FastTravelTo("Warteg");
        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Cutscene_completes_one_quest_and_starts_the_next()
    {
        _harness.PlayToEnd(QuestSteps);

        ContentStore content = _harness.Driver.Stage.Content;
        QuestSystem quests = SystemLocator.QuestSystem;
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Jadian")));
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Menikah"))); // completed without being started
        Assert.Equal("Tunangan", Assert.Single(quests.ActiveQuests).Data.name);
    }

    [Fact]
    public void Changes_made_by_a_cutscene_are_shown_only_after_it()
    {
        var floatingText =
            (Label)GLOBAL.Player.SceneObject!.Children.Single(static child => child.Name == "Floating text").Get<Canvas>()!.Children[0];
        (int, string?, string) atEnd = default;
        EVENT.Register<CutsceneCompleteEvent>(_ => atEnd = ShownChanges());
        GLOBAL.Player.ShowFloatingText("Komunikasi +6", sound: null); // as after a conversation
        GLOBAL.Player.ShowFloatingText("Indra +10", sound: null);
        _harness.PlayToEnd(Rejection);
        Assert.Equal((0, "Indra", "Komunikasi +6"), atEnd);

        _harness.Driver.Wait(seconds: 1);
        Assert.Equal((1, "Angga", "Indra +10"), ShownChanges());

        (int Notifications, string? Fondest, string OverHead) ShownChanges() =>
            (SystemLocator.UISystem.VisibleNotifications.Count, SystemLocator.RelationSystem.Ranking.At(0)?.Name, floatingText.Text);
    }
}
