using actor;
using chat;
using core;
using cutscene;
using economy;
using engine.tests;
using flows;
using localization;
using quest;
using relation;

namespace journeys;

/// <summary>Demands of antagonists: deadline, reminder and punishment.</summary>
public sealed class AnswerRequirementTests : IDisposable
{
    private readonly Play _play = new Play(seed: 6).BeginGame().TellStory();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Unmet_demand_of_mother_is_charged_once_after_seven_days()
    {
        var ibu = (AntagonistRelation)SystemLocator.RelationSystem.Records[Play.Villager("Mama")];
        ibu.HasMet = true;
        GLOBAL.Player.SetCurrency(Currency.Money, 500);

        Sleep(until: () => ibu.CurrentQuest is not null, days: 6);
        _play.WaitUntil(() => ibu.RunningQuest is not null);
        AntagonistQuestInstance demand = ibu.RunningQuest!;
        Assert.Equal((AntagonistRelation.MaxPatience, 7), (ibu.Counter, demand.DaysLeft));
        Assert.True(HangsOnBoard(demand));
        Sleep(until: () => demand.DaysLeft == 6, days: 1);
        Assert.True(HangsOnBoard(demand));

        Sleep(until: () => demand.IsFail, days: 7);
        Assert.Equal(500, GLOBAL.Player.GetCurrency(Currency.Money)); // charged at the next meeting
        ChatLine reminder = SystemLocator.ChatSystem.Conversations[ibu.Actor].Lines[^1];
        Assert.Contains("hari ini", reminder.text, StringComparison.OrdinalIgnoreCase); // sent on the last day
        Assert.False(HangsOnBoard(demand));

        _play.Knock("Area 1").Hear();
        _play.See<Widget>("ok");
        Assert.Contains(demand.Target!.Name, ((Label)_play.Stage.Canvases.Find("words")!).Text);
        _play.Tap("ok").WaitUntil(() => !SystemLocator.CutsceneSystem.IsPlaying || Answer());
        Assert.Equal(500 - 2 * demand.Target.price.Money, GLOBAL.Player.GetCurrency(Currency.Money));
        Assert.Equal((null, 50), (ibu.CurrentQuest, ibu.Counter));

        int purse = GLOBAL.Player.GetCurrency(Currency.Money);
        _play.Arrive("Area 1").GoTo("Rumah Ibu").GoTo("Area 1");
        Assert.Equal(purse, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Second_failed_demand_is_punished_only_when_player_leaves_a_house_again()
    {
        AntagonistQuestInstance[] demands = StartExpired("Permintaan Tiara", "Permintaan Olivia");
        _play.Knock("Area 1").WaitUntil(() => (demands.Count(Quests.ActiveQuests.Contains) == 1 && IsFree()) || Answer());
        AntagonistQuestInstance late = demands.Single(Quests.ActiveQuests.Contains);

        _play.GoTo("Warteg");
        Assert.Contains(late, Quests.ActiveQuests);

        _play.Knock("Area 1").WaitUntil(() => (!Quests.ActiveQuests.Contains(late) && IsFree()) || Answer());
    }

    [Fact]
    public void Raising_relation_prolongs_failed_demand()
    {
        AntagonistQuestInstance[] demands = StartExpired("Permintaan Tiara", "Permintaan Olivia");
        _play.Knock("Area 1").WaitUntil(() => (demands.Count(Quests.ActiveQuests.Contains) == 1 && IsFree()) || Answer());
        AntagonistQuestInstance late = demands.Single(Quests.ActiveQuests.Contains);

        late.Holder!.AddRelation(5);
        _play.GoTo("Warteg").GoTo("Area 1");
        Assert.Equal((true, false), (Quests.ActiveQuests.Contains(late), late.IsFail));
    }

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    private static bool IsFree() => !SystemLocator.CutsceneSystem.IsPlaying && !GLOBAL.App.IsInFlow;

    /// <summary>Starts these demands, with their deadline already missed.</summary>
    private AntagonistQuestInstance[] StartExpired(params string[] demands)
    {
        Forgetting.Forget(demands.Select(_play.Stage.Content.Get<QuestData>));
        GameEvents.RaiseGameplayStarted();
        return [.. Quests.ActiveQuests.OfType<AntagonistQuestInstance>()];
    }

    private bool HangsOnBoard(AntagonistQuestInstance demand)
    {
        _play.Tap("phone").Tap("quest").Wait(seconds: 0.5f);
        string daysLeft = new LocalizeString(6, "Quest", "DaysLeft").GetText($"{demand.DaysLeft}");
        bool hangs = _play.Stage.Canvases.Find(demand.Data.name)?.Says(daysLeft) == true;
        while (!_play.Has("phone")) _play.Strike(Key.Escape).Wait(seconds: 0.3f);
        return hangs;
    }

    private void Sleep(Func<bool> until, int days)
    {
        for (int nights = 0; !until(); nights++)
        {
            Assert.True(nights < days, "The condition was not met in time.");
            PintuKebunIbu.Run("NEXTDAY");
            _play.Wait(seconds: 3).See<Widget>("phone");
        }
    }

    private bool Answer()
    {
        if (_play.Has("ok")) _play.Tap("ok");
        while (_play.Has("talk")) _play.Tap("talk");
        _play.Strike(Key.D1).Wait(seconds: 0.2f);
        return false;
    }
}
