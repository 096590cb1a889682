/*
 * Drives a demand through its life by raising day starts directly instead of letting game time
 * pass. A test starts a demand with the inherited Start, moves the calendar with RaiseDayStarted,
 * and then checks the days left, the recorded events, the shop offer or the queued chat. Several
 * tests save and load between days, so the counters and flags they check have to survive in the
 * save. Tests that reload quests read the demand through ActiveDemand afterwards, and do not keep
 * the instance that Start returned.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using chat;
using core;
using cutscene;
using dialog;
using economy;
using item;
using localization;
using phone;
using relation;

namespace quest.tests;

/// <summary>Demands of the antagonists Olivia and Tiara: how long they last, and what they ask for.</summary>
public sealed class AntagonistQuestTests(GameFixture game) : QuestTest(game)
{
    private const string DemandOfOlivia = "Permintaan Olivia", DemandOfTiara = "Permintaan Tiara";
    /// <summary>
    /// Must be the id of the quest that DemandOfOlivia names, because the loading test builds its
    /// saved quest from this number alone.
    /// </summary>
    private const int DemandOfOliviaId = 1081;

    // More than a demand lasts.
    private const int ManyDays = 9;

    /// <summary>
    /// Looked up on each access, so it also finds the demand after a reload. Single throws unless
    /// exactly one quest is active, so tests that use it must not start a second one.
    /// </summary>
    private static AntagonistQuestInstance ActiveDemand => (AntagonistQuestInstance)Quests.ActiveQuests.Single();

    [Fact]
    public void Expired_demand_stays_active_but_accepts_no_items()
    {
        AntagonistQuestInstance demand = StartExpiredDemand();
        Assert.True(demand.IsExpired);
        // The list holds the start only, so running out of days must not raise an event of its
        // own.
        Assert.Equal([$"{DemandOfOlivia} started"], Events);
        Assert.False(Game.GiveItem("Olivia", demand.Target!.name));
    }

    [Fact]
    public void Expired_demand_is_no_longer_announced_on_the_phone()
    {
        IQuestInstance demand = Start(DemandOfOlivia);
        Assert.True(SystemLocator.NotificationState.Quests.Contains(demand));
        SkipManyDays();
        Assert.False(SystemLocator.NotificationState.Quests.Contains(demand));
    }

    [Fact]
    public void Cutscene_of_an_expired_demand_names_the_item()
    {
        AntagonistQuestInstance demand = StartExpiredDemand();
        CutsceneSystem cutscenes = SystemLocator.CutsceneSystem;
        CutsceneGraph cutscene = Content.Get<CutsceneGraph>("Permintaan Olivia Gagal");
        var playback = new CutscenePlayback(cutscene, cutscenes.PawnRegistry, cutscenes.ScreenImage);

        var line = new BilingualText("#Mama kaget#[itemquest], [player]!", "");
        // The part between the # signs is dropped and both placeholders are filled, so only the
        // item name, the comma and the player's name remain.
        Assert.Equal($"{demand.Target!.Name}, Ayu!", playback.FillIn(line).Indonesia);
    }

    [Fact]
    public void Expired_demand_can_be_met_after_a_day_was_added()
    {
        AntagonistQuestInstance demand = StartExpiredDemand();
        Assert.True(demand.AddDay());
        Assert.True(Game.GiveItem("Olivia", demand.Target!.name));
        Assert.Equal([$"{DemandOfOlivia} started", $"{DemandOfOlivia} done"], Events);
    }

    /// <summary>One dialogue each day, with a save and a load every evening.</summary>
    [Fact]
    public void Dialogues_delay_a_demand_by_two_days_at_most()
    {
        Start(DemandOfTiara);
        List<int> daysLeftEachMorning = [];
        while (!ActiveDemand.IsExpired)
        {
            daysLeftEachMorning.Add(ActiveDemand.DaysLeft);
            TalkTo("Tiara");
            ReloadQuests();
            GameEvents.RaiseDayStarted();
        }
        // The count begins at 7. On each of the first two days the dialogue adds a day and the
        // next day start takes it away (7 + 1 - 1), so 7 appears three times. From the third
        // dialogue on nothing is added, and the demand expires after nine mornings instead of
        // seven.
        Assert.Equal([7, 7, 7, 6, 5, 4, 3, 2, 1], daysLeftEachMorning);
    }

    [Fact]
    public void Antagonist_says_once_that_dialogues_no_longer_delay_the_demand()
    {
        Start(DemandOfTiara);
        List<int> daysWithRemark = [];
        for (int day = 1; !ActiveDemand.IsExpired; day++)
        {
            if (TalkTo("Tiara")) daysWithRemark.Add(day);
            ReloadQuests();
            GameEvents.RaiseDayStarted();
        }
        // The remark belongs to the dialogue that grants the second and last extra day, not to the
        // first one that grants none on day 3.
        Assert.Equal([2], daysWithRemark);
    }

    [Fact]
    public void Reminder_is_sent_on_the_last_day()
    {
        Start(DemandOfOlivia);
        while (ActiveDemand.DaysLeft > 1) GameEvents.RaiseDayStarted();
        Assert.True(SystemLocator.ChatSystem.IsQueuedOrRunning(FindReminder()));
    }

    [Fact]
    public void Reminder_is_sent_only_once_although_a_day_was_added()
    {
        Start(DemandOfOlivia);
        while (ActiveDemand.DaysLeft > 1) GameEvents.RaiseDayStarted();
        // Raises the count to 2, so that the day start below brings it back to 1, the value that
        // triggers the reminder.
        ActiveDemand.DaysLeft++;
        // Without this, the reminder queued by the first last day would still be found at the end,
        // and the test could not tell it from a second one.
        SystemLocator.ChatSystem.Cancel(FindReminder());
        ReloadQuests();

        GameEvents.RaiseDayStarted(); // the last day once more
        Assert.False(SystemLocator.ChatSystem.IsQueuedOrRunning(FindReminder()));
    }

    [Theory]
    [InlineData(-2, 0, true)]
    [InlineData(2, 2, false)]
    public void Loaded_demand_has_its_remaining_days_but_not_less_than_zero(int savedDays, int expectedDays, bool isExpired)
    {
        var data = new JsonObject { ["dayLeft"] = savedDays };
        // The quest's own data is stored as a string of JSON inside the JSON, hence the separate
        // serialization.
        var quest = new JsonObject { ["id"] = DemandOfOliviaId, ["data"] = data.ToJsonString() };
        LoadQuests(new JsonObject { ["progress"] = new JsonArray(quest) });
        Assert.Equal(expectedDays, ActiveDemand.DaysLeft);
        Assert.Equal(isExpired, ActiveDemand.IsExpired);
    }

    [Theory]
    [InlineData("", "Ikan Gampang")]
    [InlineData("Crush", "Ikan Gampang")]
    [InlineData("Crush, Jadian", "Ikan Sedang")]
    [InlineData("Crush, Jadian, Dating", "Ikan Susah")]
    public void Demanded_items_get_harder_as_the_romance_progresses(string completedSteps, string expectedCollection)
    {
        // The steps are completed for the bachelor who ranks first, before the demand starts,
        // because the item is already chosen when Start returns.
        foreach (string step in completedSteps.Split(", ", StringSplitOptions.RemoveEmptyEntries)) SetComplete($"{BachelorAt(0)} {step}");
        var demand = (AntagonistQuestInstance)Start(DemandOfOlivia);
        Assert.Contains(demand.Target!, Content.Get<ItemDataCollection>(expectedCollection));
    }

    [Fact]
    public void Demanded_item_repeats_only_after_all_others_also_after_loading()
    {
        List<ItemData> demandedItems = [];
        int itemCount = Content.Get<ItemDataCollection>("Ikan Gampang").Count;
        for (int i = 0; i < 3 * itemCount; i++)
        {
            var demand = (AntagonistQuestInstance)Start(DemandOfOlivia);
            demandedItems.Add(demand.Target!);
            // Ends the demand, so that the next pass can start the same quest anew.
            Quests.Fail(demand);
            ReloadRelations();
        }
        // Each run of itemCount demands must contain every item once. With 4 items, the 12 demands
        // form three rounds of 4 different items. An item may still end one round and begin the
        // next.
        Assert.All(demandedItems.Chunk(itemCount), round => Assert.Equal(itemCount, round.Distinct().Count()));
    }

    /// <summary>
    /// Shops offer some items only on random days. Twenty days give chance enough occasions to leave the item out.
    /// </summary>
    [Fact]
    public void Demanded_item_is_for_sale_before_the_demand_expires()
    {
        SetComplete($"{BachelorAt(0)} Dating");
        var demand = (AntagonistQuestInstance)Start(DemandOfOlivia);
        for (int day = 0; day < 20; day++)
        {
            // Set back to 2 each time, so that the day start leaves 1 and the demand never expires
            // during the twenty days.
            demand.DaysLeft = 2;
            GameEvents.RaiseDayStarted();
            Assert.Contains(demand.Target!, GoodsInStore());
        }
    }

    [Fact]
    public void Demanded_item_is_still_for_sale_when_another_bachelor_ranks_first()
    {
        SetComplete($"{BachelorAt(0)} Dating");
        var demand = (AntagonistQuestInstance)Start(DemandOfOlivia);
        // The name is kept because the ranking changes below, after which BachelorAt(1) may return
        // someone else.
        string other = BachelorAt(1);
        Find(other).AddRelation(2000);
        demand.DaysLeft = 2;
        GameEvents.RaiseDayStarted();

        // Confirms that the added relation was enough to change the leader; otherwise the check of
        // the shop would prove nothing.
        Assert.Equal(other, BachelorAt(0));
        Assert.Contains(demand.Target!, GoodsInStore());
    }

    private static string BachelorAt(int rank) => SystemLocator.RelationSystem.Ranking.At(rank)!.Data.name;

    private static void ReloadRelations()
    {
        RelationSystem relations = SystemLocator.RelationSystem;
        // Serialized before NewGame resets the system, so that whatever is present after Load has
        // come through the JSON.
        JsonNode saved = JsonSerializer.SerializeToNode(relations.Save())!;
        relations.NewGame();
        relations.Load(saved);
    }

    private IReadOnlyList<ItemData> GoodsInStore() => SystemLocator.EconomySystem.GetOffer(Content.Get<Shop>("Toserba")).Items;

    private ChatGraph FindReminder() => SystemLocator.ChatSystem.Find(Content.Get<QuestData>(DemandOfOlivia), ChatReason.LastDay)!;

    private AntagonistQuestInstance StartExpiredDemand()
    {
        var demand = (AntagonistQuestInstance)Start(DemandOfOlivia);
        SkipManyDays();
        return demand;
    }

    private static void SkipManyDays()
    {
        for (int days = 0; days < ManyDays; days++) GameEvents.RaiseDayStarted();
    }

    /// <summary>Ends a dialogue with this villager. Returns whether the villager has something to add.</summary>
    private bool TalkTo(string name)
    {
        SystemLocator.ActorSystem.RaiseTalkFinished(Find(name));
        // Has to be read before Abort ends the dialogue.
        bool isSpeaking = SystemLocator.DialogSystem.Presenter.IsSpeaking;
        SystemLocator.DialogSystem.Abort();
        GLOBAL.App.Resume();
        return isSpeaking;
    }
}
