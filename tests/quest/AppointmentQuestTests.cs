using actor;
using chat;
using core;
using dialog;
using relation;
using rules;
using time;

namespace quest.tests;

/// <summary>Dates on Sundays: what happens when the player character doesn't come.</summary>
public sealed class AppointmentQuestTests(GameFixture game) : QuestTest(game)
{
    private const string FirstDate = "Reza Hangout1", SecondDate = "Reza Hangout2"; // the second one is in the cafe

    // Days of the story. The first year has 360, and each year begins on a Monday.
    private const int LastDayOfYear = 360, FirstDayOfNextYear = 361, FirstSundayOfNextYear = 367;

    [Fact]
    public void Date_proposed_after_a_load_shows_no_guide_before_the_answer()
    {
        SetComplete("Reza FirstMeet");
        Find("Reza").AddRelation(90);
        Game.SaveAndReload();
        Assert.True(Quests.IsActiveOrDone(Content.Get<QuestData>(FirstDate)));

        WakeUp(FirstSunday); // Reza would wait on this day
        Assert.DoesNotContain(Game.Stage.Persistent.Roots,
            static sceneObject => sceneObject is { Name: "Direction guide", IsActive: true });
    }

    [Fact]
    public void Excused_date_shows_no_guide_on_that_Sunday()
    {
        AppointmentQuestInstance date = AcceptDate(FirstDate);
        WakeUp(FirstSunday);
        AssertState(date, isAgreed: true, isGuideShown: true);

        Excuse(date);
        SetTime("06:30");
        AssertState(date, isAgreed: false, isGuideShown: false);
    }

    [Fact]
    public void Excused_date_is_agreed_for_the_next_Sunday()
    {
        AppointmentQuestInstance date = AcceptDate(FirstDate);
        WakeUp(FirstSunday);
        Excuse(date);

        WakeUp(FirstSunday + 1);
        AssertState(date, isAgreed: true, isGuideShown: false);

        WakeUp(SecondSunday);
        AssertState(date, isAgreed: true, isGuideShown: true);
    }

    [Fact]
    public void Excuse_at_the_end_of_a_year_holds_for_the_first_Sunday_of_the_next()
    {
        AppointmentQuestInstance date = AcceptDate(FirstDate);
        WakeUp(LastDayOfYear);
        Excuse(date);
        foreach (int day in (int[])[FirstDayOfNextYear, FirstSundayOfNextYear])
        {
            WakeUp(day);
            AssertState(date, isAgreed: false, isGuideShown: false);
        }
    }

    [Fact]
    public void Reza_writes_on_the_Sunday_of_a_missed_date_and_mentions_it_on_the_next_day()
    {
        AppointmentQuestInstance date = AcceptDate(FirstDate);
        AssertReactions(date.Data, expectedSunday: FirstSunday);
    }

    [Fact]
    public void Reactions_to_a_missed_date_follow_a_week_later_after_an_excuse()
    {
        AppointmentQuestInstance date = AcceptDate(FirstDate);
        Excuse(date);
        AssertReactions(date.Data, expectedSunday: SecondSunday);
    }

    [Fact]
    public void Reza_does_not_complain_about_a_missed_date_while_the_player_has_another_partner()
    {
        AppointmentQuestInstance date = AcceptDate(FirstDate);
        StoryFacts.Partner.Encounter = Find("Indra").Data.id;
        AssertReactions(date.Data, expectedSunday: null);
    }

    [Fact]
    public void Message_about_a_date_is_withdrawn_when_the_date_takes_place()
    {
        AppointmentQuestInstance date = AcceptDate(SecondDate);
        WakeUp(FirstSunday);
        Assert.True(IsReminderSent(date.Data));

        Quests.CompleteAll(date.Data);
        Assert.False(IsReminderSent(date.Data));
    }

    [Theory]
    [InlineData("12:00", true)]
    [InlineData("22:30", false)] // the cafe has closed: the next Sunday is meant
    public void Date_agreed_on_its_own_Sunday_can_be_missed_only_if_the_place_was_open(string hour, bool isMentioned)
    {
        SetTime(hour, FirstSunday);
        AcceptDate(SecondDate);
        SetTime(hour); // a minute in which Reza waits
        WakeUp(FirstSunday + 1);

        SystemLocator.ActorSystem.RaiseTalkFinished(Find("Reza"));
        Assert.Equal(isMentioned, SystemLocator.DialogSystem.Presenter.IsSpeaking);
    }

    private static void WakeUp(int dayOfStory)
    {
        SystemLocator.GameClock.Set(Time._6AM, Date.FromDayOfStory(dayOfStory));
        GameEvents.RaiseDayStarted();
    }

    private static void AssertState(AppointmentQuestInstance date, bool isAgreed, bool isGuideShown)
    {
        Assert.Equal(isAgreed, date.IsAgreed);
        Assert.Equal(isGuideShown, date.GuideShown);
    }

    /// <summary>Tells the bachelor that the player character won't come this Sunday.</summary>
    private static void Excuse(AppointmentQuestInstance date) => ((AppointmentQuest)date.Data).Excuse();

    /// <summary>Whether Reza has written, or is about to write, that he waits.</summary>
    private static bool IsReminderSent(QuestData date)
    {
        ChatSystem chats = SystemLocator.ChatSystem;
        return chats.IsQueuedOrRunning(chats.Find(date, ChatReason.LastDay)!);
    }

    private AppointmentQuestInstance AcceptDate(string name)
    {
        var date = (AppointmentQuestInstance)Start(name);
        SystemLocator.ChatSystem.Cancel(date.Data, ChatReason.Start); // the player has answered
        return date;
    }

    /// <summary>
    /// Lives through three weeks with a save and a load each morning. Checks that Reza writes only on this Sunday, and mentions the
    /// missed date only on the day after it.
    /// </summary>
    private void AssertReactions(QuestData date, int? expectedSunday)
    {
        List<int> daysWithMessage = [], daysWithMention = [];
        foreach (int day in (int[])[6, FirstSunday, 8, 9, SecondSunday, 15, 21, 22])
        {
            WakeUp(day);
            Game.SaveAndReload();
            if (IsReminderSent(date)) daysWithMessage.Add(day);
            SystemLocator.ActorSystem.RaiseTalkFinished(Find("Reza"));
            if (SystemLocator.DialogSystem.Presenter.IsSpeaking) daysWithMention.Add(day);
            SystemLocator.DialogSystem.Abort();
            GLOBAL.App.Resume();
        }
        int[] expectedDays = expectedSunday is { } sunday ? [sunday] : [];
        Assert.Equal(expectedDays, daysWithMessage);
        Assert.Equal(expectedDays.Select(static day => day + 1), daysWithMention);
    }
}
