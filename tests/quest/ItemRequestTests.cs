/*
 * Plays requests through from the start of a quest to its end: items are handed over with GiveItem
 * or taken from the bag, and the outcome is read from the recorded events, the relation, the
 * money, the bag or the list of active quests. Several tests reload the quests midway to show that
 * progress, time limit and random reward survive. The tests on random items to buy don't use the
 * authored errand itself, but a variant of it from CreateErrandWithRandomItem, whose instances
 * each draw an item when they are created.
 */
using System.Text.Json.Nodes;
using actor;
using chat;
using core;
using dialog;
using economy;
using item;
using player;
using relation;

namespace quest.tests;

/// <summary>Quests for which the player hands items to a villager, in his own time or within some days.</summary>
public sealed class ItemRequestTests(GameFixture game) : QuestTest(game)
{
    // Koh Afen asks for three fish.
    private const string FishForAfen = "Wader untuk Koh Afen", Fish = "Wader", Afen = "Koh Afen";
    private const string EggsForReza = "Telur untuk Reza", ChairQuest = "Kursi Pulang", MothersShopping = "Belanjaan Ibu";
    private const string UmbrellaForPepeng = "Payung Lipat untuk Mang Pepeng";
    /// <summary>
    /// Compared exactly, so it has to change along with the points that the content grants for this
    /// request.
    /// </summary>
    private const int PointsForRequest = 25;

    [Fact]
    public void Requested_items_can_be_given_one_by_one_in_any_quality()
    {
        Start(FishForAfen);
        foreach (ItemQuality quality in (ItemQuality[])[ItemQuality.Biasa, ItemQuality.Bagus, ItemQuality.Superior])
        {
            Assert.True(Game.GiveItem(Afen, Fish, quality));
        }
        // Three gifts leave only two events: a partial delivery isn't recorded, and the third fish
        // ends the request.
        Assert.Equal([$"{FishForAfen} started", $"{FishForAfen} done"], Events);
    }

    [Fact]
    public void Only_the_requested_number_of_the_requested_item_is_accepted()
    {
        Start(FishForAfen);
        // The refused item must not count either, or the third fish below would no longer be
        // accepted.
        Assert.False(Game.GiveItem(Afen, "Gembor"));

        for (int given = 0; given < 3; given++) Assert.True(Game.GiveItem(Afen, Fish));
        Assert.False(Game.GiveItem(Afen, Fish));
    }

    [Fact]
    public void Fulfilled_request_improves_the_relation()
    {
        Start(FishForAfen);
        // Read after the start and before the first gift, so that the difference covers the gifts
        // and the fulfilment only.
        int before = SystemLocator.RelationSystem.Records[Find(Afen)].Relation;
        for (int given = 0; given < 3; given++) Game.GiveItem(Afen, Fish);
        Assert.Equal(before + PointsForRequest, SystemLocator.RelationSystem.Records[Find(Afen)].Relation);
    }

    [Fact]
    public void Claimed_reward_of_a_fulfilled_request_is_paid()
    {
        IQuestInstance request = Start(FishForAfen);
        for (int given = 0; given < 3; given++) Game.GiveItem(Afen, Fish);
        Quests.ClaimReward(request);
        // The whole purse is compared with the reward, so this relies on a player who owns no
        // money before the claim. The request must have exactly one currency reward.
        Assert.Equal(request.Data.reward.OfType<CurrencyModifier>().Single().coin, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void TakeFromBag_takes_only_the_requested_number_of_items()
    {
        var request = (ItemQuestInstance)Start(FishForAfen);
        // For three fish this puts five into the bag, of which two must be left. The count at the
        // end is exact, so the bag must hold no such fish beforehand.
        SystemLocator.InventorySystem.AddItem(request.Target!, ItemQuality.Biasa, request.Count + 2);
        request.TakeFromBag();
        SystemLocator.DialogSystem.Abort();
        Assert.Equal(2, request.CountInBag);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)] // a partly fulfilled request stays
    public void Request_of_a_rejected_bachelor_ends_unless_partly_fulfilled(int givenCount, int expectedActive)
    {
        Start(EggsForReza);
        for (int given = 0; given < givenCount; given++) Assert.True(Game.GiveItem("Reza", "Telur"));
        SystemLocator.RelationSystem.RejectBachelor(Find("Reza"));
        // Counts the active quests of any kind, so nothing else may be running. The row with one
        // egg also needs a request for more than one, since a fulfilled request would have left
        // the list.
        Assert.Equal(expectedActive, Quests.ActiveQuests.Count);
    }

    /// <summary>
    /// The days are the number of mornings that pass after the start: the fish request is still
    /// open after the sixth and fails on the seventh.
    /// </summary>
    [Theory]
    [InlineData(FishForAfen, 0, 6, false)]
    [InlineData(FishForAfen, 0, 7, true)]
    [InlineData(FishForAfen, 1, 60, false)] // a partly fulfilled request stays
    [InlineData(ChairQuest, 0, 60, false)] // no time limit
    public void Request_expires_after_some_days_unless_partly_fulfilled(string name, int givenCount, int days, bool isOver)
    {
        var request = (ItemQuestInstance)Start(name);
        for (int given = 0; given < givenCount; given++)
        {
            // Holder and item are taken from the instance, so that the rows can name requests of
            // different villagers.
            Assert.True(Game.GiveItem(request.Holder!.Data.name, request.Target!.name));
        }
        for (int day = 0; day < days; day++)
        {
            // Three mornings have passed by then. If loading restarted the limit of seven days,
            // the request would fail on the tenth morning instead of the seventh, and the second
            // row would notice.
            if (day == 3) ReloadQuests(); // doesn't extend the time
            GameEvents.RaiseDayStarted();
        }

        // The list also shows that the reload doesn't report the start a second time.
        Assert.Equal(isOver ? [$"{name} started", $"{name} failed"] : [$"{name} started"], Events);
        Assert.Equal(isOver, !Quests.IsActiveOrDone(Content.Get<QuestData>(name)));
    }

    [Fact]
    public void Item_that_a_quest_asks_to_buy_may_come_from_the_bag()
    {
        Assert.False(Game.GiveItem("Mama", "Tempe")); // not requested yet
        Start(MothersShopping);
        Assert.True(Game.GiveItem("Mama", "Tempe"));
        Assert.Equal([$"{MothersShopping} started", $"{MothersShopping} done"], Events);
    }

    [Fact]
    public void Item_to_buy_can_be_any_of_a_collection()
    {
        ScriptedQuest errand = CreateErrandWithRandomItem();
        // The draws together must hit each item of the collection at least once, so a much larger
        // collection would need more than fifty of them.
        IEnumerable<ItemData?> requestedItems = Enumerable.Range(0, 50).Select(_ => ((IItemReceiver)errand.CreateInstance()).RequestedItem);
        Assert.Equal(GLOBAL.EasyGoods.Count, requestedItems.Distinct().Count());
    }

    [Fact]
    public void Random_item_to_buy_is_restored_from_a_save()
    {
        ScriptedQuest errand = CreateErrandWithRandomItem();
        IQuestInstance original = errand.CreateInstance();
        // Wraps the serialized quest directly, so that only Serialize and Restore of the instance
        // are tested and no complete save is needed.
        var saved = new SavedPart(JsonNode.Parse(original.Serialize())!, Quests.SavedPartName, new SkippedSaveData());
        // One round could pass by luck, when the new instance happens to draw the saved item. Over
        // fifty rounds, a Restore that kept the drawn item would show up.
        for (int i = 0; i < 50; i++)
        {
            IQuestInstance restored = errand.CreateInstance(); // draws another item at first
            restored.Restore(saved, QuestState.Progress);
            Assert.Equal(NameInTexts(original), NameInTexts(restored));
        }

        static string? NameInTexts(IQuestInstance quest) => ((ISubstitutionTextProcessor)quest).ReplaceTag("[itemquest]");
    }

    [Fact]
    public void Random_reward_of_a_request_is_named_in_its_texts()
    {
        var request = (RequestItemQuestInstance)Start(UmbrellaForPepeng);
        Assert.Equal(request.Reward!.Name, request.ReplaceTag("[QuestReward]"));
        // Looks through the lines of all conversations, so the name must already stand in the
        // stored text instead of the tag.
        Assert.Contains(SystemLocator.ChatSystem.Conversations.Values.SelectMany(static chat => chat.Lines),
            line => line.text.Contains(request.Reward.Name, StringComparison.Ordinal));
    }

    [Fact]
    public void Random_reward_of_a_request_is_saved_and_given()
    {
        ItemData reward = ((RequestItemQuestInstance)Start(UmbrellaForPepeng)).Reward!;
        ReloadQuests();
        // Reads the reward from the active quest, because the instance returned by Start dates
        // from before the reload.
        Assert.Equal(reward, ((RequestItemQuestInstance)Quests.ActiveQuests.Single()).Reward);

        Assert.True(Game.GiveItem("Mang Pepeng", "Payung Lipat"));
        Assert.True(SystemLocator.InventorySystem.HasInBag(reward));
    }

    /// <summary>The quest in which the mother asks for an item from the shop, but with a random one.</summary>
    private ScriptedQuest CreateErrandWithRandomItem()
    {
        var original = (ScriptedQuest)Content.Get<QuestData>(MothersShopping);
        // Builds a separate quest instead of changing the one from the content. Only the fields
        // set here differ from their defaults, so whatever else an errand comes to need must be
        // copied too.
        return new ScriptedQuest
        {
            name = original.name,
            id = original.id,
            questName = original.questName,
            questDescription = original.questDescription,
            type = original.type,
            targetScene = original.targetScene,
            itemCollection = GLOBAL.EasyGoods,
        };
    }
}
