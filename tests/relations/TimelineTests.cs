using actor;
using core;
using cutscene;
using dialog;
using economy;
using quest;
using rules;
using rules.tests;
using time;
using userInterface;

namespace relation.tests;

/// <summary>What can come between her and a man. That all goes well is for a journey to show.</summary>
public sealed class TimelineTests : IClassFixture<Village>
{
    private readonly Village _village;

    public TimelineTests(Village village)
    {
        _village = village;
        Village.Begin();
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;
    private static RelationSystem Relations => SystemLocator.RelationSystem;

    [Theory]
    [InlineData(184, 1, "quest Indra Hangout1")]
    [InlineData(184, 2, "")] // the next one takes a point more
    [InlineData(185, 2, "scene Indra Crush")]
    [InlineData(9999, 2, "scene Indra Crush")] // one after the other, however fond he is
    public void Each_morning_he_takes_the_step_that_he_is_fond_enough_for(int points, int done, string next)
    {
        BachelorRelation indra = Live("Indra", done, points);
        Assert.Equal(next, Plans(indra));

        GameEvents.RaiseDayStarted(); // as long as it is under way, nothing else is
        Assert.Equal(next, Plans(indra));
    }

    [Theory]
    [InlineData("Reza", 444, "Indra Wedding", "padang rumput")]
    [InlineData("Reza", 445, "Reza LasTry", "Masih ada yang mau bicara")]
    [InlineData("Reza", 1200, "Reza LasTry", "Masih ada yang mau bicara")] // they are equally fond, and Reza was first
    [InlineData("Reza", 1300, "", "jarang dijenguk")] // first she has to see more of him
    public void Before_the_wedding_whoever_else_is_fond_of_her_asks_to_see_her_once_more(
        string other, int points, string quest, string hint)
    {
        Live(other, done: 0, points);
        BachelorRelation indra = Live("Indra", done: 9, points: 1200);

        Assert.Equal(quest, Asked());
        Assert.Contains(hint, indra.Timeline.GetStatus(indra, out _));
    }

    [Fact]
    public void If_the_other_man_leaves_meanwhile_nobody_waits_for_him()
    {
        Live("Reza", done: 0, points: 500);
        Live("Indra", done: 9, points: 1200);
        SystemLocator.ActorSystem.Ban(Find("Reza").Actor);
        Assert.Equal("", Asked());

        GameEvents.RaiseDayStarted();
        Assert.Equal("Indra Wedding", Asked());
    }

    [Fact]
    public void At_New_Year_nobody_has_waited_on_a_Sunday_that_never_came()
    {
        SystemLocator.GameClock.Set(Time._6AM, new Date(29, Month.Des, 1)); // a Tuesday
        Live("Reza", done: 0, points: 500);
        Live("Indra", done: 9, points: 1200);
        Assert.Equal("Reza LasTry", Asked());

        SystemLocator.GameClock.Set(Time._6AM, new Date(1, Month.Jan, 2)); // a Monday, two days later
        GameEvents.RaiseDayStarted();
        Assert.False(_village.Holds("kept Reza waiting"));
    }

    [Fact]
    public void Once_she_saves_up_for_her_wedding_it_is_too_late_for_others()
    {
        Live("Indra", done: 9, points: 1200);
        Live("Reza", done: 0, points: 500);
        Assert.Equal("Indra Wedding", Asked());

        Quests.SetComplete(Find("Indra").Timeline.weddingQuest);
        GameEvents.RaiseDayStarted();
        Assert.False(Quests.IsActiveOrDone(Find("Reza").Timeline.lastTryQuest));
    }

    [Theory]
    [InlineData(1, 90, "quest Indra Hangout1")]
    [InlineData(2, 200, "scene Indra Crush")]
    [InlineData(9, 1200, "quest Indra Wedding")]
    public void What_they_had_planned_comes_to_nothing_when_she_parts_from_him_and_begins_anew_when_she_is_sorry(
        int done, int points, string plan)
    {
        BachelorRelation indra = Live("Indra", done, points);
        Assert.Equal(plan, Plans(indra));

        Relations.RejectBachelor(indra.Actor);
        GameEvents.RaiseDayStarted();
        Assert.Equal("", Plans(indra));
        Assert.Equal("", indra.Timeline.GetStatus(indra, out _));

        Relations.ReviveBachelor(indra.Actor);
        GameEvents.RaiseDayStarted();
        Assert.Equal(plan, Plans(indra));
    }

    [Fact]
    public void She_does_not_marry_a_man_who_has_left()
    {
        BachelorRelation indra = Live("Indra", done: 9, points: 1200);
        GLOBAL.Player.SetCurrency(Currency.Money, 9000);
        _village.Stage.Step(1); // she takes a breath before she hears news
        UISystem.GetPopUp<PopUpInfo>().Hide();
        Assert.Equal("Indra Wedding", GLOBAL.WeddingCutscene?.name);

        SystemLocator.ActorSystem.Ban(indra.Actor);
        Assert.Null(GLOBAL.WeddingCutscene);
    }

    [Fact]
    public void No_scene_waits_for_a_man_who_has_left()
    {
        BachelorRelation indra = Live("Indra", done: 2, points: 200);
        Assert.Equal("scene Indra Crush", Plans(indra));

        SystemLocator.ActorSystem.Ban(indra.Actor);
        GameEvents.RaiseDayStarted();
        Assert.Equal("", Plans(indra));
    }

    [Fact]
    public void Who_waits_until_she_is_alone_does_not_send_for_her()
    {
        GLOBAL.AppBlackboard["Pacar"]!.Encounter = 1;
        BachelorRelation reza = Live("Reza", done: 4, points: 500);
        Assert.Equal("scene Reza Jadian", Plans(reza));
        Assert.Contains("udah punya pacar", reza.Timeline.GetStatus(reza, out _));

        GLOBAL.AppBlackboard["Pacar"]!.Encounter = 0;
        Assert.Contains("pinjam dua puluh kursi", reza.Timeline.GetStatus(reza, out _));
    }

    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void To_whom_she_has_said_that_she_wants_to_part_tells_her_no_secret(string name)
    {
        BachelorRelation man = Live(name, done: 6, points: 600);
        (GLOBAL.AppBlackboard["Pacar"]!.Encounter, GLOBAL.AppBlackboard["Minta Putus"]!.Encounter) = (man.Data.id, 1);
        List<Expression> faces = [];
        SystemLocator.DialogSystem.Presenter.SpeakerShown += speaker => faces.Add(speaker.Expression);

        man.Data.dialogData!.Play(man.Actor.GetSpeakerInfo(), onComplete: null);
        Assert.Equal([Expression.Sedih], faces);
        SystemLocator.DialogSystem.BreakOff();
    }

    [Fact]
    public void When_she_has_said_yes_to_one_the_others_ask_her_out_no_more()
    {
        BachelorRelation reza = Live("Reza", done: 1, points: 90);
        Assert.Equal("quest Reza Hangout1", Plans(reza));

        GLOBAL.AppBlackboard["Pacar"]!.Encounter = 1;
        Live("Indra", done: 9, points: 1200);
        GameEvents.RaiseDayStarted();
        Assert.Equal("", Plans(reza));
    }

    [Fact]
    public void Whom_she_has_turned_down_she_still_gets_to_know()
    {
        BachelorRelation reza = Live("Reza", done: 0, points: 0);
        Relations.RejectBachelor(reza.Actor);
        Assert.Equal("scene Reza FirstMeet", Plans(reza));
    }

    /// <summary>So many steps lie behind them, and it is morning.</summary>
    private static BachelorRelation Live(string name, int done, int points)
    {
        BachelorRelation man = Find(name);
        foreach (TimelineEvent step in man.Timeline.entries.Take(done).Select(static entry => entry.data))
        {
            if (step is RegisterCutscene { cutscene: var scene }) SystemLocator.CutsceneSystem.SetComplete(scene, Date.DayOne);
            if (step is RegisterQuest { quest: var quest }) Quests.SetComplete(quest);
            if (step is Feature) GLOBAL.AppBlackboard["Rumah"]!.Encounter = 1;
        }
        man.AddRelation(points);
        GameEvents.RaiseDayStarted();
        return man;
    }

    private static BachelorRelation Find(string name) => Relations.Bachelors.Single(man => man.Actor.Name == name);

    /// <summary>The scene that waits, or the quest.</summary>
    private string Plans(BachelorRelation man)
    {
        IEnumerable<string> scenes = _village.Content.All<CutsceneGraph>().Where(SystemLocator.CutsceneSystem.IsRegistered)
            .Where(scene => scene.name.StartsWith(man.Actor.Name, StringComparison.Ordinal)).Select(static scene => $"scene {scene}");
        IEnumerable<string> quests = _village.Content.All<QuestData>()
            .Where(quest => quest.holderData == man.Data && !Quests.IsCompleted(quest) && Quests.IsActiveOrDone(quest))
            .Select(static quest => $"quest {quest}");
        return string.Join(", ", scenes.Concat(quests));
    }

    private string Asked() => string.Join(", ", _village.Content.All<QuestData>()
        .Where(static quest => !Quests.IsCompleted(quest) && Quests.IsActiveOrDone(quest)).Select(static quest => quest.name));
}
