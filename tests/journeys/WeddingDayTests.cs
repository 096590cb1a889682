/*
 * Plays the quest "Reza Wedding" through the running game: a message offers the wedding day once
 * the player has the coins, and tapping "ok" completes the quest and sets GLOBAL.WeddingCutscene.
 * OfferWeddingDay and AcceptWeddingDay are the two halves of that step. SetUpEngagedPlayer
 * prepares the story for the cutscene on the eve, and may run before or after the day is accepted.
 * Where the wording depends on the day, the clock must be set before the offer.
 */
using actor;
using core;
using cutscene;
using economy;
using environment;
using quest;
using rules;
using time;
using static journeys.QuestSteps;

namespace journeys;

/// <summary>Setting the day of the wedding, which is always a Sunday, and the cutscene on its eve.</summary>
public sealed class WeddingDayTests : IDisposable
{
    /// <summary>
    /// Must not be below moneyNeed of the quest. With one coin less than that no message comes, and
    /// AcceptWeddingDay would have no "ok" to tap.
    /// </summary>
    private const int EnoughCoins = 9000;

    // Quest of an engaged player, until the wedding day is set.
    private const string EngagementQuest = "Menikah";

    private readonly GameDriver _driver = new GameDriver().BeginGame().UnlockAllVillagers();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Wedding_is_offered_once_player_can_pay_for_it()
    {
        // The cast gives access to moneyNeed, so both amounts follow the quest's own price. One
        // coin short comes first, then the exact price, which must already be enough.
        var wedding = (ScriptedQuest)_driver.StartQuest("Reza Wedding");
        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed - 1);
        Assert.False(IsWeddingDayOffered());

        GLOBAL.Player.SetCurrency(Currency.Money, wedding.moneyNeed);
        Assert.True(IsWeddingDayOffered());
    }

    [Fact]
    public void Accepted_wedding_day_completes_quest_and_sets_cutscene()
    {
        QuestData wedding = OfferWeddingDay();
        Assert.True(IsWeddingDayOffered());
        Assert.Null(GLOBAL.WeddingCutscene);

        AcceptWeddingDay();
        Assert.Equal(wedding.name, GLOBAL.WeddingCutscene?.name);
        Assert.True(SystemLocator.QuestSystem.IsCompleted(wedding));
    }

    [Fact]
    public void Wedding_is_offered_only_after_player_has_decided_not_to_break_up()
    {
        _driver.StartQuest("Reza Wedding");
        SetWishToBreakUp(true);
        GLOBAL.Player.SetCurrency(Currency.Money, EnoughCoins);
        Assert.False(IsWeddingDayOffered());

        SetWishToBreakUp(false);
        _driver.Sleep();
        Assert.True(IsWeddingDayOffered());
    }

    /// <summary>
    /// The expected texts must tell the two Sundays apart: "hari Minggu." with its full stop is not
    /// contained in "hari Minggu depan.", so a message for the wrong week cannot match.
    /// </summary>
    [Theory]
    [InlineData(Weekday.Sat, "21:00", "hari Minggu.", "Hari Minggu kamu menikah!")]
    [InlineData(Weekday.Sun, "00:30", "hari Minggu.", "Hari Minggu kamu menikah!")] // after midnight, but before sleeping
    [InlineData(Weekday.Sun, "21:00", "hari Minggu depan.", "Hari Minggu depan kamu menikah!")] // too late for this Sunday
    public void Message_and_notice_board_name_the_right_Sunday(Weekday day, string hour, string message, string note)
    {
        SetTime(day, hour);
        OfferWeddingDay();
        Assert.True(_driver.WaitFor<Widget>("ok").Canvas!.Root.ShowsText(message));

        AcceptWeddingDay();
        Assert.True(IsOnNoticeBoard(note));
    }

    [Fact]
    public void Wedding_day_replaces_engagement_quest_on_notice_board()
    {
        SetTime(Weekday.Sat, "21:00");
        _driver.StartQuest(EngagementQuest);
        _driver.OpenNoticeBoard();
        // Shows that the quest is on the board at first, without which the null check at the end
        // would prove nothing.
        Assert.NotNull(_driver.Stage.Canvases.Find(EngagementQuest));
        _driver.ClosePanels();

        OfferWeddingDay();
        AcceptWeddingDay();
        Assert.True(IsOnNoticeBoard("Hari Minggu kamu menikah!")); // "You marry on Sunday!"
        // Relies on IsOnNoticeBoard having left the board open. A closed board could not show the
        // quest, replaced or not.
        Assert.Null(_driver.Stage.Canvases.Find(EngagementQuest));
    }

    [Fact]
    public void Wedding_day_is_not_on_notice_board_while_player_wants_to_break_up()
    {
        SetTime(Weekday.Sat, "21:00");
        _driver.StartQuest(EngagementQuest);
        OfferWeddingDay();
        AcceptWeddingDay();

        SetWishToBreakUp(true);
        Assert.False(IsOnNoticeBoard("Hari Minggu kamu menikah!"));
        Assert.Null(_driver.Stage.Canvases.Find(EngagementQuest));
    }

    [Fact]
    public void Wedding_message_waits_until_cutscene_is_over()
    {
        SystemLocator.CutsceneSystem.DirectPlay(_driver.Stage.Content.Get<CutsceneGraph>("Cermin"));
        // The coins and the quest must come while the cutscene is already running, or the message
        // would have nothing to wait for.
        _driver.WaitUntil(static () => SystemLocator.CutsceneSystem.IsPlaying);
        QuestData wedding = OfferWeddingDay();

        _driver.PlayCutscene();
        Assert.False(SystemLocator.QuestSystem.IsCompleted(wedding));
        AcceptWeddingDay();
        Assert.True(SystemLocator.QuestSystem.IsCompleted(wedding));
    }

    [Fact]
    public void Eve_cutscene_plays_even_if_wedding_is_paid_at_home_on_the_eve()
    {
        CutsceneGraph eve = SetUpEngagedPlayer(Weekday.Sat, "21:00");
        OfferWeddingDay();
        AcceptWeddingDay();

        // Nobody goes to bed here: accepting the day on Saturday evening has to be enough to start
        // the cutscene.
        _driver.PlayCutscene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(eve));
    }

    [Theory]
    [InlineData(Weekday.Sat, "07:00")] // already in the morning
    [InlineData(Weekday.Sat, "21:00")] // after a day at home
    [InlineData(Weekday.Sun, "01:00")] // after midnight
    public void Going_to_bed_before_wedding_plays_eve_cutscene_first(Weekday day, string hour)
    {
        // The day is accepted first and the eve set up afterwards, the reverse of the test above,
        // so the wedding is already settled when bedtime comes.
        OfferWeddingDay();
        AcceptWeddingDay();
        CutsceneGraph eve = SetUpEngagedPlayer(day, hour);
        GLOBAL.App.ToNextDay();

        _driver.PlayCutscene();
        Assert.True(SystemLocator.CutsceneSystem.IsComplete(eve));
    }

    private static void SetTime(Weekday day, string hour) => SystemLocator.GameClock.Set(Time.Parse(hour), DayOf(day, week: 8));

    private static void SetWishToBreakUp(bool wantsToBreakUp) => StoryFacts.WantsToBreakUp.Encounter = wantsToBreakUp ? 1 : 0;

    /// <summary>Gives an engaged player enough coins for the wedding. A message then says on which day it will be.</summary>
    private QuestData OfferWeddingDay()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, EnoughCoins);
        return _driver.StartQuest("Reza Wedding");
    }

    /// <summary>Waits until the message would have appeared.</summary>
    private bool IsWeddingDayOffered() => _driver.Wait(seconds: 1).CanUse("ok");

    private void AcceptWeddingDay() => _driver.Tap("ok");

    private bool IsOnNoticeBoard(string note)
    {
        // The board stays open afterwards, and callers rely on that to search its canvases.
        _driver.OpenNoticeBoard();
        return _driver.WaitFor<Widget>("close").Canvas!.Root.ShowsText(note);
    }

    /// <summary>
    /// Sets up an engaged player character at home. All automatic cutscenes are complete, except for those of the last days
    /// before the wedding. Returns the one that plays on the eve.
    /// </summary>
    private CutsceneGraph SetUpEngagedPlayer(Weekday day, string hour)
    {
        CutsceneGraph eve = _driver.Stage.Content.Get<CutsceneGraph>("Latihan Pulang");
        foreach (CutsceneGraph cutscene in _driver.Stage.Content.All<CutsceneGraph>())
        {
            // A cutscene without a script does not match the pattern and is left as it is, unless
            // it is "Reza Proposal", which is named for itself.
            bool isAutomatic = cutscene.name == "Reza Proposal" || cutscene.Script is { NeedsRegistration: false };
            bool isBeforeWedding = cutscene == eve || cutscene.name == "Gladi Resik";
            // Any other automatic cutscene still incomplete could play in place of the one on the
            // eve.
            if (isAutomatic && !isBeforeWedding) SystemLocator.CutsceneSystem.SetComplete(cutscene, new Date(1, Month.Feb, 1));
        }
        StoryFacts.Partner.Encounter = _driver.Stage.Content.Get<BachelorData>("Reza").id;
        OwnHouse.MoveIn();
        _driver.FastTravelTo(GLOBAL.HomeScene);
        SetTime(day, hour);
        // Comes last: the story must not go on before the cutscenes are marked, the partner is
        // set, and place and time are right.
        SystemLocator.CutsceneSystem.IsStoryEnabled = true;
        return eve;
    }
}
