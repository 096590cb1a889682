/*
 * Checks which step of a romance, a cutscene or a quest, is open after certain progress, and how a
 * rival, a rejection or a departure changes that. CompleteSteps prepares the state: it marks the
 * first steps as done, adds points and raises the day start, on which the timeline opens a step.
 * NextSteps and OpenQuests then turn the state into short strings for the assertions, empty if
 * nothing is open. Since the points of other bachelors count as well, the order of the
 * CompleteSteps calls matters.
 */
using actor;
using core;
using cutscene;
using dialog;
using economy;
using localization;
using quest;
using rules;
using time;
using userInterface;

namespace relation.tests;

/// <summary>Steps of a romance that are delayed, cancelled or restored. Another test plays the usual course.</summary>
public sealed class RelationEventTimelineTests : IClassFixture<GameFixture>
{
    // Number of steps in a romance up to the proposal. The last try is the next one.
    private const int StepsBeforeLastTry = 9;

    private static readonly LocalizeString s_rivalHasMorePoints = new(3, "Relation", "RivalHasMorePoints");
    private static readonly LocalizeString s_playerHasPartner = new(6, "Relation", "PlayerHasPartner");

    private readonly GameFixture _game;

    public RelationEventTimelineTests(GameFixture game)
    {
        // xUnit creates a new instance for each test case but shares the fixture within the class,
        // so progress would carry over without this reset.
        _game = game;
        GameFixture.ResetSystems();
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;
    private static RelationSystem Relations => SystemLocator.RelationSystem;

    /// <summary>
    /// The third step needs 185 points: with two steps done, 184 opens nothing and 185 registers
    /// the scene. The first row also has 184 points but only one step done, so the cheaper second
    /// step opens.
    /// </summary>
    [Theory]
    [InlineData(184, 1, "quest Indra Hangout1")]
    [InlineData(184, 2, "")] // one point short of the next step
    [InlineData(185, 2, "scene Indra Crush")]
    [InlineData(9999, 2, "scene Indra Crush")] // only one step at a time
    public void Next_step_of_a_romance_begins_in_the_morning_if_points_suffice(int points, int completedSteps, string next)
    {
        BachelorRelation indra = CompleteSteps("Indra", completedSteps, points);
        Assert.Equal(next, NextSteps(indra));

        GameEvents.RaiseDayStarted(); // no second step while one is open
        Assert.Equal(next, NextSteps(indra));
    }

    /// <summary>
    /// Indra has 1200 points, so those of Reza decide. At 444 he is one short of a last try and the
    /// wedding quest opens; from 445 to 1200 his last try comes first; at 1300 he leads, and no
    /// quest opens.
    /// </summary>
    [Theory]
    [InlineData(444, "Indra Wedding", "only the wedding is left")]
    [InlineData(445, "Reza LasTry", "another man wants a last try")]
    [InlineData(1200, "Reza LasTry", "another man wants a last try")] // equal points, and Reza was first
    [InlineData(1300, "", "another man has more points")]
    public void Last_try_of_another_bachelor_precedes_the_wedding_if_points_suffice(int pointsOfReza, string quest, string status)
    {
        // Reza comes first, so that his points already count on the morning after Indra's steps.
        // In the other order the wedding quest would open at once.
        CompleteSteps("Reza", completedSteps: 0, pointsOfReza);
        BachelorRelation indra = CompleteSteps("Indra", StepsBeforeLastTry, points: 1200);

        Assert.Equal(quest, OpenQuests());
        // The string type converts the localized texts, so text is compared with text. A pending
        // last try takes its hint from Indra's timeline, though the quest is Reza's.
        string expectedText = status switch
        {
            "only the wedding is left" => indra.Timeline.weddingHint,
            "another man wants a last try" => indra.Timeline.entries[^1].hint,
            _ => s_rivalHasMorePoints,
        };
        Assert.Equal(expectedText, indra.Timeline.GetStatus(indra, out _));
    }

    [Fact]
    public void Wedding_quest_starts_if_the_bachelor_with_a_last_try_leaves_the_village()
    {
        CompleteSteps("Reza", completedSteps: 0, points: 500);
        CompleteSteps("Indra", StepsBeforeLastTry, points: 1200);
        SystemLocator.ActorSystem.Ban(Find("Reza").Actor);
        // Ban closes the open last try at once, but the wedding quest waits for the next morning.
        Assert.Equal("", OpenQuests());

        GameEvents.RaiseDayStarted();
        Assert.Equal("Indra Wedding", OpenQuests());
    }

    [Fact]
    public void Last_try_does_not_expire_at_New_Year_before_its_Sunday()
    {
        // Set before CompleteSteps, whose day start opens the last try on this date.
        SystemLocator.GameClock.Set(Time._6AM, new Date(29, Month.Des, 1)); // a Tuesday
        CompleteSteps("Reza", completedSteps: 0, points: 500);
        CompleteSteps("Indra", StepsBeforeLastTry, points: 1200);
        Assert.Equal("Reza LasTry", OpenQuests());

        SystemLocator.GameClock.Set(Time._6AM, new Date(1, Month.Jan, 2)); // two days later, but a Monday, as each year begins with one
        GameEvents.RaiseDayStarted();
        // No Sunday lies between the dates, although the weekday goes back from Tuesday to Monday.
        Assert.False(_game.Evaluate("kept Reza waiting"));
    }

    [Fact]
    public void No_last_try_begins_after_the_wedding_quest_is_completed()
    {
        // Reza has no points yet on this morning, so the wedding quest opens. His 500 points would
        // suffice for a last try, but come too late to displace it.
        CompleteSteps("Indra", StepsBeforeLastTry, points: 1200);
        CompleteSteps("Reza", completedSteps: 0, points: 500);
        Assert.Equal("Indra Wedding", OpenQuests());

        Quests.MarkCompleted(Find("Indra").Timeline.weddingQuest);
        GameEvents.RaiseDayStarted();
        Assert.False(Quests.IsActiveOrDone(Find("Reza").Timeline.lastTryQuest));
    }

    [Theory]
    [InlineData(1, 90, "quest Indra Hangout1")]
    [InlineData(2, 200, "scene Indra Crush")]
    [InlineData(StepsBeforeLastTry, 1200, "quest Indra Wedding")]
    public void Rejecting_a_bachelor_cancels_the_next_step_and_reviving_restores_it(
        int completedSteps, int points, string expected)
    {
        BachelorRelation indra = CompleteSteps("Indra", completedSteps, points);
        Assert.Equal(expected, NextSteps(indra));

        Relations.RejectBachelor(indra.Actor);
        GameEvents.RaiseDayStarted();
        Assert.Equal("", NextSteps(indra));
        Assert.Equal("", indra.Timeline.GetStatus(indra, out _));

        // Nothing is prepared again after the revival, so points and completed steps must have
        // outlasted the rejection.
        Relations.ReviveBachelor(indra.Actor);
        GameEvents.RaiseDayStarted();
        Assert.Equal(expected, NextSteps(indra));
    }

    [Fact]
    public void Wedding_is_cancelled_if_the_groom_leaves_the_village()
    {
        BachelorRelation indra = CompleteSteps("Indra", StepsBeforeLastTry, points: 1200);
        // Exactly the needed amount is enough. The scene must be set before the ban, or the null
        // afterwards would prove nothing.
        GLOBAL.Player.SetCurrency(Currency.Money, indra.Timeline.weddingQuest.moneyNeed);
        _game.Stage.Step(1); // the pop-up opens with a delay
        UISystem.GetPopUp<PopUpInfo>().Hide();
        Assert.Equal("Indra Wedding", GLOBAL.WeddingCutscene?.name);

        SystemLocator.ActorSystem.Ban(indra.Actor);
        Assert.Null(GLOBAL.WeddingCutscene);
    }

    [Fact]
    public void Registered_cutscene_is_withdrawn_if_the_bachelor_leaves_the_village()
    {
        BachelorRelation indra = CompleteSteps("Indra", completedSteps: 2, points: 200);
        Assert.Equal("scene Indra Crush", NextSteps(indra));

        SystemLocator.ActorSystem.Ban(indra.Actor);
        GameEvents.RaiseDayStarted();
        Assert.Equal("", NextSteps(indra));
    }

    [Fact]
    public void Status_of_a_waiting_confession_depends_on_having_a_partner()
    {
        // Partner holds the id of a bachelor, and 0 stands for no partner.
        StoryFacts.Partner.Encounter = Find("Indra").Data.id;
        const int stepsBeforeConfession = 4;
        BachelorRelation reza = CompleteSteps("Reza", stepsBeforeConfession, points: 500);
        Assert.Equal("scene Reza Jadian", NextSteps(reza));
        Assert.Equal(s_playerHasPartner, reza.Timeline.GetStatus(reza, out _));

        StoryFacts.Partner.Encounter = 0;
        // Four steps are done, so index 4 is the fifth entry, the one that is waiting.
        Assert.Equal(reza.Timeline.entries[stepsBeforeConfession].hint, reza.Timeline.GetStatus(reza, out _));
    }

    [Theory]
    [InlineData("Indra")]
    [InlineData("Angga")]
    [InlineData("Azril")]
    [InlineData("Reza")]
    public void Partner_looks_sad_in_dialogue_while_a_break_up_is_pending(string name)
    {
        BachelorRelation bachelor = CompleteSteps(name, completedSteps: 6, points: 600);
        StoryFacts.Partner.Encounter = bachelor.Data.id;
        StoryFacts.WantsToBreakUp.Encounter = 1;
        List<Expression> expressions = [];
        IDialogPresenter presenter = SystemLocator.DialogSystem.Presenter;
        presenter.SpeakerShown += AddExpression;

        bachelor.Data.dialogData!.Play(bachelor.Actor.GetSpeakerInfo(), onComplete: null);
        // Aborting right after Play leaves one speaker shown, hence exactly one expression. The
        // handler is removed before the assertion, so that a failure does not leave it on the
        // presenter.
        SystemLocator.DialogSystem.Abort();
        presenter.SpeakerShown -= AddExpression;
        Assert.Equal([Expression.Sedih], expressions); // sad

        void AddExpression(SpeakerInfo speaker) => expressions.Add(speaker.Expression);
    }

    [Fact]
    public void Invitation_of_another_bachelor_is_withdrawn_after_the_engagement()
    {
        BachelorRelation reza = CompleteSteps("Reza", completedSteps: 1, points: 90);
        Assert.Equal("quest Reza Hangout1", NextSteps(reza));

        StoryFacts.Partner.Encounter = Find("Indra").Data.id;
        CompleteSteps("Indra", StepsBeforeLastTry, points: 1200);
        GameEvents.RaiseDayStarted();
        Assert.Equal("", NextSteps(reza));
    }

    [Fact]
    public void First_meeting_with_a_rejected_bachelor_still_plays()
    {
        BachelorRelation reza = CompleteSteps("Reza", completedSteps: 0, points: 0);
        // No day start follows, so the scene registered in CompleteSteps has to outlast the
        // rejection itself.
        Relations.RejectBachelor(reza.Actor);
        Assert.Equal("scene Reza FirstMeet", NextSteps(reza));
    }

    /// <summary>Completes the first steps with a bachelor, adds relation points, and begins a new day.</summary>
    private static BachelorRelation CompleteSteps(string name, int completedSteps, int points)
    {
        BachelorRelation bachelor = Find(name);
        // Each kind of step records its completion elsewhere: in the cutscene system, in the quest
        // system, or, for a Feature, in a story fact. Other kinds are passed over.
        foreach (TimelineEvent step in bachelor.Timeline.entries.Take(completedSteps).Select(static entry => entry.data))
        {
            if (step is RegisterCutscene { cutscene: var cutscene }) SystemLocator.CutsceneSystem.SetComplete(cutscene, Date.DayOne);
            if (step is RegisterQuest { quest: var quest }) Quests.MarkCompleted(quest);
            if (step is Feature) StoryFacts.OwnsHouse.Encounter = 1;
        }
        // The points have to be there before the day start, which compares them with the next
        // step.
        bachelor.AddRelation(points);
        GameEvents.RaiseDayStarted();
        return bachelor;
    }

    private static BachelorRelation Find(string name) => Relations.Bachelors.Single(bachelor => bachelor.Actor.Name == name);

    /// <summary>Registered cutscenes and open quests of this bachelor.</summary>
    private string NextSteps(BachelorRelation bachelor)
    {
        // Cutscenes are matched by the start of their name, quests by their holder. IsActiveOrDone
        // includes finished quests, so these are excluded separately. Scenes precede quests in the
        // result.
        IEnumerable<string> scenes = _game.Content.All<CutsceneGraph>().Where(SystemLocator.CutsceneSystem.IsRegistered)
            .Where(cutscene => cutscene.name.StartsWith(bachelor.Actor.Name, StringComparison.Ordinal))
            .Select(static cutscene => $"scene {cutscene}");
        IEnumerable<string> quests = _game.Content.All<QuestData>()
            .Where(quest => quest.holderData == bachelor.Data && !Quests.IsCompleted(quest) && Quests.IsActiveOrDone(quest))
            .Select(static quest => $"quest {quest}");
        return string.Join(", ", scenes.Concat(quests));
    }

    /// <summary>
    /// Covers the quests of all holders, so an unexpected quest of another bachelor would show up,
    /// too.
    /// </summary>
    private string OpenQuests() => string.Join(", ", _game.Content.All<QuestData>()
        .Where(static quest => !Quests.IsCompleted(quest) && Quests.IsActiveOrDone(quest)).Select(static quest => quest.name));
}
