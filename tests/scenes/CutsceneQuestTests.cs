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
public sealed class StepOfRomanceTests : IDisposable
{
    private const string Steps = "> start quest Jadian\n> close quest Jadian\n> close quest Menikah";

    private const string Hesitation = "> +10 coins\n> again in 7 days\n> +500 coins";

    private const string Parting = "> start quest Jadian\n> close quest Jadian\n> reject Indra\n~ wait 1";

    private readonly Rehearsal _stage = new([Steps, Hesitation, Parting]);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(6, 10)]
    [InlineData(7, 20)]
    public void Postponed_cutscene_returns_after_a_week(int days, int coins)
    {
        Play play = _stage.Play.TellStory();
        _stage.Perform(Hesitation);

        SystemLocator.GameClock.Set(Time._10AM, Date.FromDayOfStory(Date.Now.GetDayOfStory() + days));
        play.RideTo("Area 1").RideTo("Warteg");
        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Cutscene_completes_one_quest_and_starts_the_next()
    {
        _stage.Perform(Steps);

        ContentStore content = _stage.Play.Stage.Content;
        QuestSystem quests = SystemLocator.QuestSystem;
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Jadian")));
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Menikah"))); // completed without being started
        Assert.Equal("Tunangan", Assert.Single(quests.ActiveQuests).Data.name);
    }

    [Fact]
    public void Changes_made_by_a_cutscene_are_shown_only_after_it()
    {
        var overHead = (Label)GLOBAL.Player.SceneObject!.Children.Single(static part => part.Name == "News").Get<Canvas>()!.Children[0];
        (int, string?, string) atEnd = default;
        EVENT.Register<CutsceneCompleteEvent>(_ => atEnd = Shown());
        GLOBAL.Player.ShowFloatingText("Komunikasi +6", sound: null); // as after a conversation
        GLOBAL.Player.ShowFloatingText("Indra +10", sound: null);
        _stage.Perform(Parting);
        Assert.Equal((0, "Indra", "Komunikasi +6"), atEnd);

        _stage.Play.Wait(seconds: 1);
        Assert.Equal((1, "Angga", "Indra +10"), Shown());

        (int News, string? Fondest, string OverHead) Shown() =>
            (SystemLocator.UISystem.News.Count, SystemLocator.RelationSystem.Ranking.At(0)?.Name, overHead.Text);
    }
}
