/*
 * Follows demands from the day they are made to their punishment, by sleeping through nights and
 * walking through doors. Tests get a demand either by letting the mother run out of patience or by
 * starting quests that have already expired. Expiry alone costs nothing: the punishment comes when
 * the player leaves a house, one demand at a time. Because cutscenes are enabled, waits after a
 * door also have to click through whatever is playing, which ContinueCutscene does.
 */
using actor;
using chat;
using core;
using cutscene;
using economy;
using flows;
using localization;
using quest;
using relation;

namespace journeys;

/// <summary>Demands of antagonists: deadline, reminder and punishment.</summary>
public sealed class DemandTests : IDisposable
{
    private const int InitialCoins = 500;

    private readonly GameDriver _driver = new GameDriver().BeginGame().EnableRegisteredCutscenes();

    /// <summary>
    /// Looked up anew at each access, so it reads the current record. The cast throws if her record
    /// is not an AntagonistRelation.
    /// </summary>
    private static AntagonistRelation Mother => (AntagonistRelation)SystemLocator.RelationSystem.Records[GameDriver.Villager("Mama")];
    private static int Coins => GLOBAL.Player.GetCurrency(Currency.Money);

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Demand_of_mother_is_on_notice_board_until_its_seven_days_are_over()
    {
        AntagonistQuestInstance demand = WaitForDemandOfMother();
        for (int daysLeft = 7; daysLeft > 0; daysLeft--)
        {
            Assert.Equal(daysLeft, demand.DaysLeft);
            Assert.True(IsOnNoticeBoard(demand));
            // One night has to lower the count: the first pass sees 7 and sleeps until it is below
            // 7, the last sees 1 and leaves the demand expired.
            SleepUntil(() => demand.DaysLeft < daysLeft, maxNights: 1);
        }

        Assert.True(demand.IsExpired);
        Assert.False(IsOnNoticeBoard(demand));
    }

    [Fact]
    public void Mother_sends_reminder_on_last_day_of_demand()
    {
        AntagonistQuestInstance demand = WaitForDemandOfMother();
        SleepUntil(() => demand.IsExpired, maxNights: 7);

        ChatLine reminder = SystemLocator.ChatSystem.Conversations[Mother.Actor].Lines[^1];
        Assert.Contains("hari ini", reminder.text, StringComparison.OrdinalIgnoreCase); // "today"
    }

    [Fact]
    public void Missed_demand_of_mother_is_charged_once_when_player_leaves_the_house()
    {
        GLOBAL.Player.SetCurrency(Currency.Money, InitialCoins);
        AntagonistQuestInstance demand = WaitForDemandOfMother();
        SleepUntil(() => demand.IsExpired, maxNights: 7);
        // Missing the deadline takes no money yet; the charge has to come from going out of the
        // door below.
        Assert.Equal(InitialCoins, Coins);

        // The dialog and the pop-up come before the arrival, so the door is only tapped here and
        // the arrival is awaited after both are answered.
        _driver.TapDoor("Area 1").ReadDialog();
        _driver.WaitFor<Widget>("ok");
        Assert.Contains(demand.Target!.Name, _driver.PopUpText);
        _driver.Tap("ok").WaitUntil(() => !SystemLocator.CutsceneSystem.IsPlaying || ContinueCutscene());
        _driver.WaitForArrival("Area 1").GoTo("Rumah Ibu").GoTo("Area 1"); // leaves the house a second time

        // With an item priced 40, 500 - 2 * 40 = 420 coins have to remain. A second charge on the
        // second way out would make this fail.
        Assert.Equal(InitialCoins - 2 * demand.Target.price.Money, Coins); // twice the price of the demanded item
        Assert.Null(Mother.CurrentQuest);
        Assert.Equal(AntagonistRelation.MaxPatience / 2, Mother.Patience);
    }

    [Fact]
    public void Second_failed_demand_is_punished_only_when_player_leaves_a_house_again()
    {
        AntagonistQuestInstance[] demands = StartExpired("Permintaan Tiara", "Permintaan Olivia");
        // Waits until one of the two demands is gone and the player can act again. Until then the
        // right side of the || plays the cutscene on.
        _driver.TapDoor("Area 1").WaitUntil(() => (demands.Count(Quests.ActiveQuests.Contains) == 1 && CanAct()) || ContinueCutscene());
        AntagonistQuestInstance remainingDemand = demands.Single(Quests.ActiveQuests.Contains);

        _driver.GoTo("Warteg");
        // Entering a house must not punish; only the next way out, below, removes the second
        // demand.
        Assert.Contains(remainingDemand, Quests.ActiveQuests);

        _driver.TapDoor("Area 1").WaitUntil(() => (!Quests.ActiveQuests.Contains(remainingDemand) && CanAct()) || ContinueCutscene());
    }

    [Fact]
    public void Raising_relation_prolongs_failed_demand()
    {
        AntagonistQuestInstance[] demands = StartExpired("Permintaan Tiara", "Permintaan Olivia");
        _driver.TapDoor("Area 1").WaitUntil(() => (demands.Count(Quests.ActiveQuests.Contains) == 1 && CanAct()) || ContinueCutscene());
        AntagonistQuestInstance remainingDemand = demands.Single(Quests.ActiveQuests.Contains);

        // The better relation has to be in place before the player leaves the Warteg, as that is
        // when the second demand would otherwise be punished.
        remainingDemand.Holder!.AddRelation(5);
        _driver.GoTo("Warteg").GoTo("Area 1");
        Assert.Contains(remainingDemand, Quests.ActiveQuests);
        Assert.False(remainingDemand.IsExpired);
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    private static bool CanAct() => !SystemLocator.CutsceneSystem.IsPlaying && !GLOBAL.App.IsInFlow;

    /// <summary>Lets the mother lose her patience, and returns the demand that she then makes.</summary>
    private AntagonistQuestInstance WaitForDemandOfMother()
    {
        Mother.HasMet = true;
        SleepUntil(static () => Mother.CurrentQuest is not null, maxNights: 6);
        // CurrentQuest can be set before RunningQuest is, so the second is awaited separately
        // before it is returned.
        _driver.WaitUntil(static () => Mother.RunningQuest is not null);
        Assert.Equal(AntagonistRelation.MaxPatience, Mother.Patience);
        return Mother.RunningQuest!;
    }

    /// <summary>Starts these demands, with their deadline already missed.</summary>
    private AntagonistQuestInstance[] StartExpired(params string[] demands)
    {
        DemandExpiry.Expire(demands.Select(_driver.Stage.Content.Get<QuestData>));
        // Raised after the quests have been expired; the active demands are collected only after
        // that.
        GameEvents.RaiseGameplayStarted();
        return [.. Quests.ActiveQuests.OfType<AntagonistQuestInstance>()];
    }

    private bool IsOnNoticeBoard(AntagonistQuestInstance demand)
    {
        _driver.OpenNoticeBoard();
        // Built from the game's own localized text, so the check does not depend on the wording.
        // If the demand has no canvas on the board, the result is false.
        string daysLeft = new LocalizeString(6, "Quest", "DaysLeft").GetText($"{demand.DaysLeft}");
        bool isShown = _driver.Stage.Canvases.Find(demand.Data.name)?.ShowsText(daysLeft) == true;
        _driver.ClosePanels();
        return isShown;
    }

    private void SleepUntil(Func<bool> condition, int maxNights)
    {
        // The condition is tested before each night, so none is slept if it already holds. With
        // maxNights 7 it is tested a last time after the seventh night, and then the assertion
        // fails.
        for (int nights = 0; !condition(); nights++)
        {
            Assert.True(nights < maxNights, "The condition was not met in time.");
            PintuKebunIbu.Run("NEXTDAY");
            _driver.Wait(seconds: 3).WaitForVillage();
        }
    }

    /// <summary>
    /// Returns false in every case, so that it can stand on the right of || in a wait: it performs
    /// a step whenever the wanted state is not reached, and never ends the wait itself.
    /// </summary>
    private bool ContinueCutscene()
    {
        if (_driver.CanUse("ok")) _driver.Tap("ok");
        while (_driver.CanUse("talk")) _driver.Tap("talk");
        _driver.PressKeys(Key.D1).Wait(seconds: 0.2f);
        return false;
    }
}
