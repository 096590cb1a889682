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
    private readonly GameDriver _driver = new GameDriver(seed: 6).BeginGame().EnableRegisteredCutscenes();

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void Unmet_demand_of_mother_is_charged_once_after_seven_days()
    {
        const int InitialCoins = 500;
        var mother = (AntagonistRelation)SystemLocator.RelationSystem.Records[GameDriver.Villager("Mama")];
        mother.HasMet = true;
        GLOBAL.Player.SetCurrency(Currency.Money, InitialCoins);

        SleepUntil(condition: () => mother.CurrentQuest is not null, maxNights: 6);
        _driver.WaitUntil(() => mother.RunningQuest is not null);
        AntagonistQuestInstance demand = mother.RunningQuest!;
        Assert.Equal((AntagonistRelation.MaxPatience, 7), (mother.Patience, demand.DaysLeft));
        Assert.True(IsOnNoticeBoard(demand));
        SleepUntil(condition: () => demand.DaysLeft == 6, maxNights: 1);
        Assert.True(IsOnNoticeBoard(demand));

        SleepUntil(condition: () => demand.IsExpired, maxNights: 7);
        Assert.Equal(InitialCoins, GLOBAL.Player.GetCurrency(Currency.Money)); // charged at the next meeting
        ChatLine reminder = SystemLocator.ChatSystem.Conversations[mother.Actor].Lines[^1];
        Assert.Contains("hari ini", reminder.text, StringComparison.OrdinalIgnoreCase); // sent on the last day
        Assert.False(IsOnNoticeBoard(demand));

        _driver.TapDoor("Area 1").ReadDialog();
        _driver.WaitFor<Widget>("ok");
        Assert.Contains(demand.Target!.Name, _driver.PopUpText);
        _driver.Tap("ok").WaitUntil(() => !SystemLocator.CutsceneSystem.IsPlaying || ContinueCutscene());
        Assert.Equal(InitialCoins - 2 * demand.Target.price.Money, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.Equal((null, 50), (mother.CurrentQuest, mother.Patience));

        int coins = GLOBAL.Player.GetCurrency(Currency.Money);
        _driver.WaitForArrival("Area 1").GoTo("Rumah Ibu").GoTo("Area 1");
        Assert.Equal(coins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Second_failed_demand_is_punished_only_when_player_leaves_a_house_again()
    {
        AntagonistQuestInstance[] demands = StartExpired("Permintaan Tiara", "Permintaan Olivia");
        _driver.TapDoor("Area 1").WaitUntil(() => (demands.Count(Quests.ActiveQuests.Contains) == 1 && CanAct()) || ContinueCutscene());
        AntagonistQuestInstance remainingDemand = demands.Single(Quests.ActiveQuests.Contains);

        _driver.GoTo("Warteg");
        Assert.Contains(remainingDemand, Quests.ActiveQuests);

        _driver.TapDoor("Area 1").WaitUntil(() => (!Quests.ActiveQuests.Contains(remainingDemand) && CanAct()) || ContinueCutscene());
    }

    [Fact]
    public void Raising_relation_prolongs_failed_demand()
    {
        AntagonistQuestInstance[] demands = StartExpired("Permintaan Tiara", "Permintaan Olivia");
        _driver.TapDoor("Area 1").WaitUntil(() => (demands.Count(Quests.ActiveQuests.Contains) == 1 && CanAct()) || ContinueCutscene());
        AntagonistQuestInstance remainingDemand = demands.Single(Quests.ActiveQuests.Contains);

        remainingDemand.Holder!.AddRelation(5);
        _driver.GoTo("Warteg").GoTo("Area 1");
        Assert.Contains(remainingDemand, Quests.ActiveQuests);
        Assert.False(remainingDemand.IsExpired);
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    private static bool CanAct() => !SystemLocator.CutsceneSystem.IsPlaying && !GLOBAL.App.IsInFlow;

    /// <summary>Starts these demands, with their deadline already missed.</summary>
    private AntagonistQuestInstance[] StartExpired(params string[] demands)
    {
        DemandExpiry.Expire(demands.Select(_driver.Stage.Content.Get<QuestData>));
        GameEvents.RaiseGameplayStarted();
        return [.. Quests.ActiveQuests.OfType<AntagonistQuestInstance>()];
    }

    private bool IsOnNoticeBoard(AntagonistQuestInstance demand)
    {
        _driver.OpenNoticeBoard();
        string daysLeft = new LocalizeString(6, "Quest", "DaysLeft").GetText($"{demand.DaysLeft}");
        bool isShown = _driver.Stage.Canvases.Find(demand.Data.name)?.ShowsText(daysLeft) == true;
        _driver.ClosePanels();
        return isShown;
    }

    private void SleepUntil(Func<bool> condition, int maxNights)
    {
        for (int nights = 0; !condition(); nights++)
        {
            Assert.True(nights < maxNights, "The condition was not met in time.");
            PintuKebunIbu.Run("NEXTDAY");
            _driver.Wait(seconds: 3).WaitForVillage();
        }
    }

    private bool ContinueCutscene()
    {
        if (_driver.CanUse("ok")) _driver.Tap("ok");
        while (_driver.CanUse("talk")) _driver.Tap("talk");
        _driver.PressKeys(Key.D1).Wait(seconds: 0.2f);
        return false;
    }
}
