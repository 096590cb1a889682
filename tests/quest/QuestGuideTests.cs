/*
 * Checks which active quest shows its direction guide as the hour, the day, the place and the
 * saved state change. A test starts quests by name, moves the clock with SetTime or raises a new
 * morning, and then looks at GuidedQuest, or at DirectionGuidePool for the place the guide leads
 * to. GuidedQuest also guards the rule that two guides are not visible at once, because
 * SingleOrDefault throws on a second match. The order in which quests start or are chosen matters,
 * since a hidden guide can wait behind the visible one.
 */
using actor;
using core;
using dialog;
using economy;
using environment;
using rules;
using time;
using tutorial;

namespace quest.tests;

/// <summary>When a direction guide leads to a quest, and to which of several.</summary>
public sealed class QuestGuideTests(GameFixture game) : QuestTest(game)
{
    // Shows its guide as soon as it starts.
    private const string SellCatch = "Jual Tangkapan";

    // Invitations whose cutscenes play during the day, the first one until eight in the evening.
    private const string PoliceInvitation = "Polisi di Alun-Alun", ClinicInvitation = "Klinik Penuh";
    private const string PayDebt = "Lunasi Utang Ibu", ExpertWitness = "Saksi Ahli", DateWithAngga = "Angga Hangout1";

    /// <summary>The quest whose guide is visible, or null.</summary>
    private static IQuestInstance? GuidedQuest =>
        Quests.ActiveQuests.SingleOrDefault(static quest => quest is QuestInstance { GuideShown: true });

    /// <summary>
    /// Throws unless exactly one quest is active, so it suits tests that start a single quest. It
    /// looks the quest up anew on each use and therefore also works after a reload.
    /// </summary>
    private static QuestInstance OnlyQuest => (QuestInstance)Quests.ActiveQuests.Single();

    [Theory]
    [InlineData("Bangku di Tepi Kali", "16:59", "17:00")]
    [InlineData("Perlu Saksi", "06:59", "07:00")]    // from when the station opens
    [InlineData("Indra Hangout1", "01:30", "06:00")] // on Sundays
    public void Guide_appears_whenever_the_hour_of_a_quest_comes(string name, string before, string hour)
    {
        Start(name);
        foreach (int sunday in (int[])[FirstSunday, SecondSunday])
        {
            // Hides the guide first, as it may be visible since the start of the quest or, in the
            // second round, since the previous Sunday. Without this the check at the earlier hour
            // would fail for the wrong reason.
            OnlyQuest.ShowGuide(false);
            SetTime(before, sunday);
            Assert.False(OnlyQuest.GuideShown);

            // Both Sundays, the 7th and the 14th, go through the same step from before the hour to
            // the hour, so a guide that came back just once would fail in the second round.
            SetTime(hour, sunday);
            Assert.True(OnlyQuest.GuideShown);
        }
    }

    [Theory]
    [InlineData("Bangku di Tepi Kali", "17:00")]
    [InlineData("Perlu Saksi", "07:00")]
    [InlineData("Indra Hangout1", "06:00")]
    public void Visible_guide_is_visible_again_after_loading(string name, string hour)
    {
        Start(name);
        OnlyQuest.ShowGuide(false);
        SetTime(hour, FirstSunday);
        // The clock isn't moved after loading, so the guide must come back from the load itself.
        Game.SaveAndReload();
        Assert.True(OnlyQuest.GuideShown);
    }

    [Theory]
    [InlineData("Bangku di Tepi Kali", "16:59", "17:00")]
    [InlineData("Perlu Saksi", "06:59", "07:00")]
    [InlineData("Indra Hangout1", "01:30", "06:00")]
    public void Dismissed_guide_returns_only_on_the_next_day_of_its_quest_also_after_loading(string name, string before, string hour)
    {
        Start(name);
        SetTime(hour, FirstSunday);
        OnlyQuest.ShowGuide(false);
        Game.SaveAndReload();
        // Sets the hour of the quest once more and then a later one: a guide dismissed at 17:00
        // must stay away at 17:00 and at 19:00 of the same Sunday, although its hour is set again
        // after the load.
        foreach (string laterHour in (string[])[hour, "19:00"])
        {
            SetTime(laterHour, FirstSunday);
            Assert.False(OnlyQuest.GuideShown);
        }

        // Passes the hour on the 14th in the same way as in the first test, which ends the
        // dismissal of the 7th.
        SetTime(before, SecondSunday);
        SetTime(hour, SecondSunday);
        Assert.True(OnlyQuest.GuideShown);
    }

    [Fact]
    public void Dismissed_guide_stays_hidden_after_loading()
    {
        ((QuestInstance)Start(SellCatch)).ShowGuide(false);
        Game.SaveAndReload();
        Assert.Null(GuidedQuest);
    }

    [Fact]
    public void Dismissed_guide_stays_hidden_although_the_player_had_chosen_it()
    {
        SetTime("12:00", SecondMonday);
        Start(SellCatch);
        var invitation = (QuestInstance)Start(PoliceInvitation);
        invitation.ShowGuide(true);
        // Dismisses the guide through the pool, without telling the quest by ShowGuide(false). Two
        // quests could take the guide at 12:31, the chosen invitation and the sale, and neither
        // may.
        DirectionGuidePool.ReleaseAll();
        SetTime("12:31");
        Assert.Null(GuidedQuest);
    }

    [Fact]
    public void Dismissed_guide_is_not_replaced_by_another_on_the_same_day()
    {
        SetTime("12:00", SecondMonday);
        Start(SellCatch);
        var invitation = (QuestInstance)Start(PoliceInvitation);
        DirectionGuidePool.ReleaseAll();
        SetTime("12:31");
        Assert.Null(GuidedQuest);

        // The new morning ends the dismissal. The invitation gets the guide, not the sale that was
        // started before it.
        GameEvents.RaiseDayStarted();
        Assert.True(invitation.GuideShown);
    }

    [Theory]
    [InlineData("Belanjaan Ibu", "22:00")] // the shop has closed
    [InlineData("Resep Uda Yusman", "12:00")] // on some days there is none
    public void Guide_returns_to_a_quest_without_a_target_after_another_one_has_ended(string name, string hour)
    {
        // SleepUntil captures and advances this day, so the second search goes on from where the
        // first one stopped instead of setting the clock back.
        int day = SecondMonday;
        var errand = (QuestInstance)Start(name);
        errand.ShowGuide(true);
        // Lets days pass until the errand has nowhere to lead. Its guide then gives way to that of
        // the new invitation.
        SleepUntil(static () => DirectionGuidePool.Goal is null, hour);
        IQuestInstance invitation = Start("Kabar soal Kamu");
        Assert.Equal(invitation, GuidedQuest);

        Game.SaveAndReload(); // keeps the order of the guides
        // Compares the data of the quests, since the instance after a load need not be the one
        // from before.
        Assert.Equal(invitation.Data, GuidedQuest?.Data);

        Quests.Fail(GuidedQuest!);
        SleepUntil(static () => DirectionGuidePool.Goal is not null, hour: "12:00");
        Assert.Equal(errand.Data, GuidedQuest?.Data);

        // Lets at least one day pass before it checks the condition, and ends on the first day
        // that meets it.
        void SleepUntil(Func<bool> condition, string hour)
        {
            do
            {
                SetTime(hour, day++);
                GameEvents.RaiseDayStarted();
                // Keeps the hour and the date but sets the minutes to 1, so the clock changes once
                // more after the morning event and before the condition is read.
                SystemLocator.GameClock.Set(Time.Now with { minutes = 1 }, Date.Now);
            }
            while (!condition());
        }
    }

    [Fact]
    public void Guide_to_a_date_is_not_replaced_by_that_of_a_new_invitation()
    {
        QuestInstance date = BeginSundayWithDate();
        Assert.True(date.GuideShown);

        Start(PoliceInvitation);
        // Area 1 is where Angga waits. Arriving there doesn't end the guide yet; that takes
        // MeetAngga, which also moves the player to the target.
        Game.GoTo("Area 1");
        Assert.Equal(date, GuidedQuest);
    }

    [Fact]
    public void No_guide_leads_away_from_a_date_also_after_loading()
    {
        BeginSundayWithDate();
        Start(PoliceInvitation);
        MeetAngga();
        // One invitation came before the meeting and this one comes during it, so neither order
        // may bring up a guide that leads away.
        Start(ClinicInvitation);
        SetTime("18:30");
        Assert.Null(GuidedQuest);

        Game.SaveAndReload();
        Assert.Null(GuidedQuest);
    }

    [Fact]
    public void Next_guide_appears_when_the_player_leaves_the_place_of_a_date()
    {
        BeginSundayWithDate();
        IQuestInstance invitation = Start(PoliceInvitation);
        MeetAngga();
        Game.SaveAndReload(); // keeps the order of the guides
        Game.GoTo("Area 3");
        // By 18:31 the police invitation is still open, as it lasts until eight, so its guide can
        // take over once the player is elsewhere.
        SetTime("18:31");
        Assert.Equal(invitation.Data, GuidedQuest?.Data);
    }

    [Fact]
    public void Guide_returns_to_the_interrupted_quest_also_after_a_change_of_place()
    {
        SetTime("12:00", SecondMonday);
        IQuestInstance errand = Start(SellCatch);
        Start(PoliceInvitation);
        var chosen = (QuestInstance)Start(ClinicInvitation);
        // Interrupts the guide of the sale. The police invitation waits as well, so the last check
        // also shows that the interrupted quest goes before one whose guide hasn't been shown.
        chosen.ShowGuide(true);
        Game.GoTo("Area 3");
        Quests.Fail(chosen);
        SetTime("12:31");
        Assert.Equal(errand, GuidedQuest);
    }

    [Fact]
    public void Choosing_a_quest_at_the_current_place_keeps_the_present_guide()
    {
        IQuestInstance errand = Start(SellCatch);
        var debt = (QuestInstance)Start(PayDebt);
        Game.GoTo("Bank");
        // The player is already at the bank, so a guide to it would lead nowhere and must not
        // displace that of the errand.
        debt.ShowGuide(true);
        Assert.Equal(errand, GuidedQuest);
    }

    [Fact]
    public void Guide_moves_to_another_quest_when_the_first_is_over_for_today()
    {
        SetTime("17:00", SecondMonday);
        IQuestInstance errand = Start(SellCatch);
        var untilEight = (QuestInstance)Start(PoliceInvitation);
        untilEight.ShowGuide(true);
        // The last minute still counts: the guide stays at 20:00 and passes to the errand at
        // 20:01.
        SetTime("20:00");
        Assert.Equal(untilEight, GuidedQuest);

        SetTime("20:01");
        Assert.Equal(errand, GuidedQuest);
    }

    [Fact]
    public void Guide_of_an_all_day_quest_reappears_each_morning()
    {
        SetTime("06:00", SecondMonday);
        var invitation = (QuestInstance)Start(PoliceInvitation);
        invitation.ShowGuide(false);
        GameEvents.RaiseDayStarted();
        Assert.True(invitation.GuideShown);
    }

    /// <summary>
    /// The limit is 2400 coins: with one coin less the guide is gone in the morning, with exactly
    /// 2400 it is still there.
    /// </summary>
    [Theory]
    [InlineData(2399, false)]
    [InlineData(2400, true)]
    public void Guide_to_a_payment_stays_overnight_only_with_enough_coins(int coins, bool isGuideShown)
    {
        var debt = (QuestInstance)Start(PayDebt);
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        debt.ShowGuide(true);
        GameEvents.RaiseDayStarted();
        Assert.Equal(isGuideShown, debt.GuideShown);
    }

    [Fact]
    public void Guide_of_a_quest_received_during_another_one_appears_afterwards()
    {
        SetTime("12:00", SecondMonday);
        IQuestInstance errand = Start(SellCatch);
        IQuestInstance invitation = Start(PoliceInvitation);
        // Half an hour passes to show that time alone doesn't hand the guide to the waiting
        // invitation. The errand has to end first.
        SetTime("12:30");
        Assert.Equal(errand, GuidedQuest);

        Quests.Complete(errand);
        SetTime("12:31");
        Assert.Equal(invitation, GuidedQuest);
    }

    [Fact]
    public void Enqueueing_a_visible_guide_has_no_effect()
    {
        SetTime("12:00", SecondMonday);
        var invitation = (QuestInstance)Start(PoliceInvitation);
        Assert.True(invitation.GuideShown);

        // If this put the visible guide in the queue, the next minute would bring it back right
        // after it was hidden.
        invitation.EnqueueGuide();
        invitation.ShowGuide(false);
        SetTime("12:01");
        Assert.False(invitation.GuideShown);
    }

    [Fact]
    public void Guide_to_a_closed_shop_returns_in_the_morning()
    {
        SetTime("16:00", day: 10);
        ((QuestInstance)Start("Telur untuk Reza")).ShowGuide(true);
        // Remembers the goal while the shop is open, because the pool has none at 23:00. ShowGuide
        // isn't called again, so the guide must return by itself.
        SceneData shop = DirectionGuidePool.Goal!;

        SetTime("23:00", day: 10);
        Assert.Null(DirectionGuidePool.Goal);

        SetTime("06:00", day: 11);
        Assert.Equal(shop, DirectionGuidePool.Goal);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the father is at home by then
    public void Guide_to_the_expert_witness_leads_to_Uda_Yusman(bool isMarried)
    {
        QuestInstance quest = StartExpertWitness(isMarried);
        quest.ShowGuide(true);
        Assert.Equal(Find("Uda Yusman").Scene, DirectionGuidePool.Goal);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Quest_for_the_expert_witness_ends_in_a_dialogue_with_Uda_Yusman(bool isMarried)
    {
        QuestInstance quest = StartExpertWitness(isMarried);
        IActor tailor = Find("Uda Yusman");
        tailor.Data.dialogData!.Play(tailor.GetSpeakerInfo(), onComplete: null);
        Assert.True(Quests.IsCompleted(quest.Data));
    }

    [Theory]
    [InlineData("07:00")]
    [InlineData("08:45")] // in his shop, which is still closed
    [InlineData("12:00")]
    [InlineData("17:30")]
    public void First_steps_name_the_current_place_of_the_expert_witness(string hour)
    {
        SetTime("06:00", day: 6);
        SetComplete("Sandal Sebelah");
        Start(ExpertWitness);
        Game.GoTo("Area 3");
        SetTime(hour);
        // Takes the first step in content order whose conditions all hold. A step placed earlier
        // whose conditions hold too would hide the expected one.
        FirstStep? next = Content.All<FirstStep>().FirstOrDefault(static step => step.when.AllHold());
        Assert.Equal(Find("Uda Yusman").Scene, next?.place);
    }

    private QuestInstance StartExpertWitness(bool isMarried)
    {
        // Marks the wedding before the quest starts, so that the quest runs under the changed
        // circumstances from its beginning.
        if (isMarried) Quests.MarkCompleted(Content.Get<QuestData>("Menikah"));
        var quest = (QuestInstance)Start(ExpertWitness);
        Game.GoTo("Area 3");
        SetTime("12:00", SecondMonday);
        return quest;
    }

    /// <summary>Begins a Sunday evening on which Angga waits in Area 1 for a date.</summary>
    private QuestInstance BeginSundayWithDate()
    {
        Game.GoTo("Area 3");
        // The quest starts on Saturday, the 6th, in Area 3, so that the date's hour arrives with
        // the change to Sunday and the player isn't yet at the meeting place.
        SetTime("18:00", FirstSunday - 1);
        var date = (QuestInstance)Start(DateWithAngga);
        SetTime("18:00", FirstSunday);
        return date;
    }

    private void MeetAngga()
    {
        // Needs the visible guide of the date: the target position is read after the arrival in
        // Area 1, and Value throws if there is none.
        Game.GoTo("Area 1");
        GLOBAL.Player.Position = DirectionGuidePool.TargetPosition!.Value;
        Game.Play(seconds: 0.1f); // ends the guide
    }
}
