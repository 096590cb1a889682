/*
 * Checks what changes the relation points of a villager and what follows from them: hearts,
 * ranking, shop goods, demands and saved records. Talks, gifts and new days are raised as events,
 * and the outcome is read from the records of RelationSystem, the bag or the shown dialogue. Pages
 * of dialogue collect in _shownPages from the constructor until Dispose; GiveFirstItem and
 * PossibleLines both read them through ReadLastLine, so that a reply can be compared with the
 * lines of a dialogue. Load feeds the system a save with a single record.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using item;
using localization;
using player;
using quest;
using userInterface;

namespace relation.tests;

/// <summary>Relation points, hearts, gifts, wishes and demands. Each test begins a new game.</summary>
public sealed class RelationSystemTests : IClassFixture<GameFixture>, IDisposable
{
    private const string WateringCan = "Gembor", BurntDish = "Masakan Gosong";
    /// <summary>
    /// 160 points bring the first of three hearts, 25 are added for a wanted gift of quality Biasa,
    /// and 10 is the patience that one day uses up.
    /// </summary>
    private const int PointsForFirstHeart = 160, PointsForGift = 25, PatiencePerDay = 10;
    private const int VillagerCount = 20;

    private readonly ContentStore _content;
    private readonly List<string> _shownPages = [];

    public RelationSystemTests(GameFixture game)
    {
        _content = game.Content;
        GameFixture.ResetSystems();
        // Subscribed after the reset, so that the handler is on the presenter that the test will
        // use.
        Presenter.PageShown += _shownPages.Add;
    }

    private static RelationSystem Relations => SystemLocator.RelationSystem;
    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;
    private static InventorySlot FirstSlot => SystemLocator.InventorySystem.BagSlots[0];

    /// <summary>
    /// An array in order of rank, so that assertions compare the order as well.
    /// </summary>
    private static string[] RankedBachelors => [.. Relations.Ranking.Select(static bachelor => bachelor.Name)];

    /// <summary>
    /// A delegate for the same method of the same list equals the one added in the constructor, so
    /// this removes it. A presenter that outlives the test would otherwise go on filling the list.
    /// </summary>
    public void Dispose() => Presenter.PageShown -= _shownPages.Add;

    /// <summary>
    /// A heart is reached exactly at its threshold: 159 points give none and 160 the first of
    /// three. Indra has thresholds of his own, 85 for the first and 1500 for the sixth. Negative
    /// points count as no heart.
    /// </summary>
    [Theory]
    [InlineData("Bu Nina", 159, "0 of 3")]
    [InlineData("Bu Nina", 160, "1 of 3")]
    [InlineData("Bu Nina", 784, "3 of 3")]
    [InlineData("Bu Nina", -5, "0 of 3")]
    [InlineData("Indra", 84, "0 of 6")]
    [InlineData("Indra", 85, "1 of 6")]
    [InlineData("Indra", 1499, "5 of 6")]
    [InlineData("Indra", 1500, "6 of 6")]
    [InlineData("Mama", 1500, "0 of 3")] // makes demands and has no hearts
    public void Relation_points_determine_hearts(string name, int points, string hearts)
    {
        Find(name).AddRelation(points);

        LevelProgress level = Find(name).GetLevel();
        Assert.Equal(hearts, $"{level.level} of {level.maxLevel}");
    }

    /// <summary>
    /// The training comes before the points: at 99 the talk adds 1, the total of 100 reaches the
    /// next level, and the same talk already brings 6 points instead of 5.
    /// </summary>
    [Theory]
    [InlineData(0, 5)]
    [InlineData(99, 6)] // the dialogue itself raises the level
    [InlineData(300, 7)]
    public void Talking_adds_points_by_communication_level(int communicationPoints, int expectedPoints)
    {
        SystemLocator.StatSystem.AddStat(StatType.Communication, communicationPoints);
        TalkTo("Bu Nina");
        Assert.Equal(expectedPoints, Points("Bu Nina"));
    }

    [Fact]
    public void Talking_adds_points_once_a_day_for_each_villager()
    {
        // The second talk with Bu Nina adds nothing, but Koh Afen still brings 5, so the limit
        // applies to each villager separately.
        foreach (string name in (string[])["Bu Nina", "Bu Nina", "Koh Afen"]) TalkTo(name);
        Assert.Equal((5, 5, 0), (Points("Bu Nina"), Points("Koh Afen"), Points("Dinda")));

        GameEvents.RaiseDayStarted();
        TalkTo("Bu Nina");
        Assert.Equal(10, Points("Bu Nina"));
    }

    /// <summary>
    /// Three talks with two villagers give a single gain. At 99 it is still 1, as it follows the
    /// level before the talk; at 300 it is 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(99, 1)]
    [InlineData(300, 3)]
    public void Only_the_first_dialogue_of_a_day_trains_communication(int communicationPoints, int expectedGain)
    {
        SystemLocator.StatSystem.AddStat(StatType.Communication, communicationPoints);
        foreach (string name in (string[])["Bu Nina", "Bu Nina", "Koh Afen"]) TalkTo(name);
        Assert.Equal(communicationPoints + expectedGain, GLOBAL.Player.GetStatLevel(StatType.Communication).totalExp);
    }

    [Fact]
    public void Player_has_met_only_villagers_after_talking_to_them()
    {
        TalkTo("Bu Nina");
        Assert.True(Find("Bu Nina").HasMet());
        Assert.False(Find("Dinda").HasMet());
    }

    [Theory]
    [InlineData(ItemQuality.Biasa, 25)]
    [InlineData(ItemQuality.Bagus, 33)]
    [InlineData(ItemQuality.Superior, 45)]
    [InlineData(ItemQuality.Premium, 50)]
    public void Wanted_gift_is_accepted_and_adds_points_by_quality(ItemQuality quality, int points)
    {
        IActor nina = Find("Bu Nina");
        // The item comes from the wish at index 1, so a gift need not match the first wish.
        AddWantedItems(nina, quality, count: 1);
        string reply = GiveFirstItem(nina);
        // The dialogue may have several fitting lines, so the reply is looked up in a set of them.
        Assert.Contains(reply, PossibleLines(nina, DialogMark.NEED_ITEM));
        Assert.Equal((0, points), (FirstSlot.Count, Points("Bu Nina")));
    }

    [Fact]
    public void Second_gift_on_the_same_day_stays_in_the_bag()
    {
        IActor nina = Find("Bu Nina");
        AddWantedItems(nina, ItemQuality.Biasa, count: 2);
        GiveFirstItem(nina);
        string refusal = new LocalizeString(1, "Relation", "AlreadyGiftedToday").GetText("Bu Nina");
        Assert.Equal(refusal, GiveFirstItem(nina));
        Assert.Equal((1, PointsForGift), (FirstSlot.Count, Points("Bu Nina")));
    }

    [Fact]
    public void Each_wish_is_fulfilled_only_once()
    {
        IActor nina = Find("Bu Nina");
        AddWantedItems(nina, ItemQuality.Biasa, count: 2);
        GiveFirstItem(nina);
        // The new day lifts the daily limit, so the refusal below comes from the wish, which stays
        // fulfilled overnight.
        GameEvents.RaiseDayStarted();
        string reply = GiveFirstItem(nina);
        Assert.Contains(reply, PossibleLines(nina, DialogMark.NO_NEED_ITEM));
        Assert.Equal((1, PointsForGift), (FirstSlot.Count, Points("Bu Nina")));
    }

    [Fact]
    public void Unwanted_gift_stays_in_the_bag()
    {
        IActor nina = Find("Bu Nina");
        SystemLocator.InventorySystem.AddItem(_content.Get<ItemData>(WateringCan), ItemQuality.Biasa);
        string reply = GiveFirstItem(nina);
        Assert.Contains(reply, PossibleLines(nina, DialogMark.NO_NEED_ITEM));
        Assert.Equal((1, 0), (FirstSlot.Count, Points("Bu Nina")));
    }

    [Fact]
    public void Unwanted_gift_can_be_followed_by_a_wanted_one_on_the_same_day()
    {
        IActor nina = Find("Bu Nina");
        SystemLocator.InventorySystem.AddItem(_content.Get<ItemData>(WateringCan), ItemQuality.Biasa);
        GiveFirstItem(nina);
        // GiveFirstItem takes whatever lies in the first slot, so the refused watering can has to
        // go first. The points afterwards show that a refusal does not use up the gift of the day.
        FirstSlot.Clear();
        AddWantedItems(nina, ItemQuality.Biasa, count: 1);
        GiveFirstItem(nina);
        Assert.Equal((0, PointsForGift), (FirstSlot.Count, Points("Bu Nina")));
    }

    [Fact]
    public void Burnt_dish_as_gift_gets_its_own_reply()
    {
        SystemLocator.InventorySystem.AddItem(_content.Get<ItemData>(BurntDish), ItemQuality.Biasa);
        Assert.StartsWith("Ini bukan gosong", GiveFirstItem(Find("Mama"))); // "This isn't burnt"
    }

    [Fact]
    public void New_wishes_never_repeat_the_last_ones_or_a_fulfilled_one()
    {
        ItemNeedList wishes = Relations.Records[Find("Sekar")].ItemNeeds;
        ItemData receivedItem = FulfillFirstWish(wishes);
        HashSet<ItemData?> wishedItems = [];
        // The draws are random, so the rules are checked in many rounds, which also give each item
        // a chance to appear.
        for (int i = 0; i < 200; i++)
        {
            ItemData?[] lastItems = [wishes.At(1).itemData, wishes.At(2).itemData];
            wishes.Reroll(all: false);
            ItemData?[] newItems = [wishes.At(1).itemData, wishes.At(2).itemData];

            Assert.Empty(newItems.Intersect(lastItems));
            // Reroll with all set to false leaves the fulfilled wish at index 0 and replaces the
            // other two.
            Assert.Equal(new ItemNeedInfo(receivedItem, isReceive: true), wishes.At(0));
            Assert.Equal(3, newItems.Append(receivedItem).Distinct().Count());
            wishedItems.Add(newItems[0]);
        }
        // Eleven items are in use, and the received one cannot return, which leaves ten.
        Assert.Equal(10, wishedItems.Count); // all items in use at the beginning, but the one received
    }

    [Fact]
    public void All_wishes_are_new_each_Monday()
    {
        ItemNeedList wishes = Relations.Records[Find("Sekar")].ItemNeeds;
        FulfillFirstWish(wishes);
        // Unlike the partial reroll, the start of a week also replaces the fulfilled wish.
        GameEvents.RaiseWeekStarted();
        Assert.All(Enumerable.Range(0, wishes.Count), index => Assert.False(wishes.At(index).isReceive));
    }

    /// <summary>
    /// Each scene adds three collections: 2, 5, 8, 11. The last two rows share their hardest group,
    /// so what Jadian adds is not part of it.
    /// </summary>
    [Theory]
    [InlineData("", 2, "Makanan Awal, Barang Awal")]
    [InlineData("Crush", 5, "Hasil Kebun, Ikan Gampang, Makanan Gampang")]
    [InlineData("Crush, Dating", 8, "Ikan Susah, Makanan Susah, Barang Sedang")]
    [InlineData("Crush, Jadian, Dating", 11, "Ikan Susah, Makanan Susah, Barang Sedang")]
    public void Progress_in_romance_adds_harder_items_to_requests(string steps, int expectedCount, string hardest)
    {
        // The points and the new morning put Azril at the head of the ranking; the scenes
        // completed below are his.
        Find("Azril").AddRelation(20);
        GameEvents.RaiseDayStarted();
        foreach (string step in steps.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>($"Azril {step}"), default);
        }

        Assert.Equal(expectedCount, Draw(GLOBAL.PickRequestCollection).Count);
        Assert.Equal(hardest.Split(", ").Select(_content.Get<ItemDataCollection>).ToHashSet(), Draw(GLOBAL.PickTopRequestCollection));

        // The picks are random, so 300 of them go into a set, which drops repeats and ignores
        // order.
        static HashSet<ItemDataCollection> Draw(Func<ItemDataCollection> pick) => [.. Enumerable.Range(0, 300).Select(_ => pick())];
    }

    [Fact]
    public void Relation_changes_during_a_cutscene_are_applied_at_its_end()
    {
        Find("Bu Nina").AddRelation(10);
        Relations.HoldRelationChange();
        Find("Bu Nina").AddRelation(200);
        Find("Bu Nina").AddRelation(-40);
        Assert.Equal(10, Points("Bu Nina"));

        // The held changes are applied together: 10 + 200 - 40 = 170.
        Relations.ReleaseRelationChange();
        Assert.Equal(170, Points("Bu Nina"));

        Relations.ReleaseRelationChange(); // a second release changes nothing
        Find("Bu Nina").AddRelation(1);
        Assert.Equal(171, Points("Bu Nina"));
    }

    [Fact]
    public void Cutscene_ends_with_the_ranking_it_began_with()
    {
        Relations.HoldRelationChange();
        Find("Reza").AddRelation(30);
        // 30 points suffice for the first place, but they are still held. The release applies them
        // and renews the ranking at once, without a new morning.
        Assert.Equal("Indra", RankedBachelors[0]);

        Relations.ReleaseRelationChange();
        Assert.Equal("Reza", RankedBachelors[0]);
    }

    [Fact]
    public void Ranking_of_bachelors_is_updated_each_morning()
    {
        Find("Azril").AddRelation(1800);
        Find("Angga").AddRelation(1500); // both have six hearts; more points don't count
        Assert.Equal(["Indra", "Angga", "Azril", "Reza"], RankedBachelors);

        // From here on Angga and Azril tie, as 1800 counts no more than 1500, and the initial
        // order puts Angga first. Indra and Reza, both without points, keep their order in the
        // same way.
        GameEvents.RaiseDayStarted();
        Assert.Equal(["Angga", "Azril", "Indra", "Reza"], RankedBachelors);
    }

    [Fact]
    public void Ranking_of_bachelors_is_updated_after_loading()
    {
        Find("Reza").AddRelation(90);
        // AddRelation alone leaves the ranking as it was; the start of play sorts it again.
        GameplayStartedEvent.Raise();
        Assert.Equal(["Reza", "Indra", "Angga", "Azril"], RankedBachelors);
    }

    [Fact]
    public void Ranking_omits_bachelors_who_have_left()
    {
        SystemLocator.ActorSystem.Ban(Find("Azril"));
        GameEvents.RaiseDayStarted();
        Assert.Equal(["Indra", "Angga", "Reza"], RankedBachelors);
        // Past the end of the ranking, At returns null instead of throwing.
        Assert.Null(Relations.Ranking.At(3));
    }

    [Fact]
    public void Rejected_bachelor_gains_points_only_up_to_a_limit_until_revived()
    {
        Find("Reza").AddRelation(300);
        Relations.RejectBachelor(Find("Reza"));
        Find("Reza").AddRelation(90);
        // 300 + 90 would be 390, but the limit cuts it to 350. The 40 lost points do not come back
        // with the revival: 350 + 90 = 440.
        Assert.Equal(350, Points("Reza"));

        Relations.ReviveBachelor(Find("Reza"));
        Find("Reza").AddRelation(90);
        Assert.Equal(440, Points("Reza"));
    }

    [Fact]
    public void Rejected_bachelor_above_the_limit_keeps_his_points()
    {
        Find("Reza").AddRelation(360);
        Relations.RejectBachelor(Find("Reza"));
        // Above the limit of 350 neither change counts: the gain adds nothing, the loss takes
        // nothing, and the points are not lowered to the limit.
        foreach (int change in (int[])[90, -50]) Find("Reza").AddRelation(change);
        Assert.Equal(360, Points("Reza"));
    }

    [Fact]
    public void Shop_offers_more_as_soon_as_its_keeper_has_a_heart()
    {
        const string dishForFriends = "Tempe Orek";
        Shop shop = _content.Get<Shop>("Warteg");
        Find("Bu Nina").AddRelation(PointsForFirstHeart - 1);
        Assert.DoesNotContain(dishForFriends, Goods());

        // This point completes the 160 for the first heart. Goods asks for the offer anew on each
        // call, so the next check shows that no new morning is needed.
        Find("Bu Nina").AddRelation(1);
        Assert.Contains(dishForFriends, Goods());

        GameEvents.RaiseDayStarted();
        Assert.Contains(dishForFriends, Goods());

        IEnumerable<string> Goods() => SystemLocator.EconomySystem.GetOffer(shop).Items.Select(item => item.name);
    }

    [Fact]
    public void Antagonist_makes_no_demand_before_the_first_talk()
    {
        var mother = (AntagonistRelation)Relations.Records[Find("Mama")];
        for (int days = 0; days < 9; days++) GameEvents.RaiseDayStarted();
        // Patience is 0 all along, so an empty patience alone does not lead to a demand before the
        // first talk.
        Assert.Equal(0, mother.Patience);
        Assert.Null(mother.CurrentQuest);
    }

    [Fact]
    public void Antagonist_makes_a_demand_when_the_patience_has_run_out()
    {
        var mother = (AntagonistRelation)Relations.Records[Find("Mama")];
        TalkTo("Mama");
        while (mother.Patience > PatiencePerDay) GameEvents.RaiseDayStarted();
        // The loop ends with at most one day's patience left, and no demand may exist yet. The
        // next day start uses up the rest and brings the quest.
        Assert.Null(mother.CurrentQuest);

        GameEvents.RaiseDayStarted();
        Assert.Equal("Permintaan Mama", mother.CurrentQuest?.name);
    }

    [Fact]
    public void Relation_points_add_patience_even_during_a_cutscene()
    {
        var mother = (AntagonistRelation)Relations.Records[Find("Mama")];
        int patience = mother.Patience;
        Relations.HoldRelationChange();
        mother.AddRelation(6);
        // Holding does not delay patience: the 6 points count at once, and the release must not
        // count them again.
        Assert.Equal(patience + 6, mother.Patience);

        Relations.ReleaseRelationChange();
        Assert.Equal(patience + 6, mother.Patience);
    }

    [Fact]
    public void Relation_points_give_one_more_day_for_an_expired_demand_instead_of_patience()
    {
        // Loads a demand with one day left; its data is JSON inside a string. The day start below
        // takes that day, and the demand expires.
        SystemLocator.QuestSystem.Load("""{ "progress": [{ "id": 1061, "data": "{\"dayLeft\":1}" }] }""");
        var mother = (AntagonistRelation)Relations.Records[Find("Mama")];
        GameEvents.RaiseGameplayStarted();
        GameEvents.RaiseDayStarted();
        Assert.True(mother.RunningQuest!.IsExpired);
        int patience = mother.Patience;

        // All 45 points go into one extra day, so patience stays as it was.
        mother.AddRelation(45);
        Assert.False(mother.RunningQuest.IsExpired);
        Assert.Equal(1, mother.RunningQuest.DaysLeft);
        Assert.Equal(patience, mother.Patience);
    }

    [Fact]
    public void Save_has_a_record_for_each_villager()
    {
        TalkTo("Bu Nina");
        JsonNode saved = JsonSerializer.SerializeToNode(Relations.Save())!;
        // The names and the order of the members belong to the save format.
        Assert.Equal(["version", "modelsIndexActor", "models", "hasTalkToNPCToDay"], saved.AsObject().Select(member => member.Key));
        Assert.Equal(5, (int)saved["version"]!);
        Assert.True((bool)saved["hasTalkToNPCToDay"]!);
        Assert.Equal(VillagerCount, saved["models"]!.AsArray().Count);
        // Ids and models are matched by position, so the ids have to follow the order of the
        // records.
        Assert.Equal(Relations.Records.Keys.Select(static villager => villager.Data.id),
            saved["modelsIndexActor"]!.AsArray().Select(static id => (int)id!));
    }

    // The wishes are an apple (55), soap (30) and a packed lunch (71).
    [Theory]
    [InlineData("Bu Nina", 9, "")]
    [InlineData("Indra", 1,
        ""","isRejected":true,"hasLastTryInvoke":true,"hasDoLastTry":true,"currentLastTryActorID":3,"lastTrySundays":0""")]
    [InlineData("Mama", 6, ""","counter":70,"currentQuest":1061,"demanded":[93,84]""")]
    public void Relation_is_saved_in_the_format_of_older_versions(string name, int id, string ownFields)
    {
        // The wishes are saved as JSON text within a string, so they are serialized once more
        // below, which adds the quotes and escapes.
        string needs = """{"entry":[{"id":55,"isReceive":true},{"id":30,"isReceive":false},{"id":71,"isReceive":false}]}""";
        string commonFields =
            $$"""{"version":10,"actorID":{{id}},"relation":230,"hasMeet":true,"hasTalkToDay":true"""
            + $$""","hasGiftToDay":true,"weeklyItemNeed":{{JsonSerializer.Serialize(needs)}}}""";
        // ownFields brings its own leading comma, so the JSON stays valid when it is empty.
        string model = $$"""{"relationSerializeData":{{commonFields}}{{ownFields}}}""";

        _content.Get<QuestData>("Permintaan Mama").Start(); // a real save holds this quest, too
        Load(id, model);

        // This compares text, so the order of the fields, the spacing and the escapes all have to
        // survive loading and saving.
        Assert.Equal(model, Relations.Records[Find(name)].Serialize());
        Assert.Equal(230, Points(name));
    }

    [Fact]
    public void Relation_in_an_older_save_format_is_read()
    {
        // Here the common fields stand at the top level, without relationSerializeData, and the
        // wishes are a plain array under itemNeed. A missing hasReceive is read as false.
        Load(1, """
            {
              "version": 3, "relation": 90, "hasMeet": true, "hasTalkToDay": false, "hasGiftToDay": true, "hasDoLastTry": true,
              "itemNeed": [{ "itemId": 55, "hasReceive": true }, { "itemId": 30 }, { "itemId": 71 }, { "itemId": 72 }]
            }
            """);

        ActorRelation indra = Relations.Records[Find("Indra")];
        Assert.Equal(90, indra.Relation);
        Assert.True(indra.HasMet);
        Assert.False(indra.HasTalkedToday);
        Assert.True(indra.HasGiftedToday);
        Assert.Equal(["Apel True", "Sabun Colek False", "Nasi Bungkus False"],
            Enumerable.Range(0, 3).Select(i => $"{indra.ItemNeeds.At(i).itemData} {indra.ItemNeeds.At(i).isReceive}"));
        Assert.Contains("\"hasDoLastTry\":true", indra.Serialize());
    }

    [Fact]
    public void Points_with_a_villager_whom_the_player_has_not_met_are_restored_without_a_warning()
    {
        List<string> log = [];
        // Subscribed before Load, because faults are logged while it reads.
        Stage.Current.Log.Written += line => log.Add(line.Text);

        Load(9, """{"relationSerializeData":{ "relation": 230, "hasMeet": false }}""");

        Assert.Equal(230, Points("Bu Nina"));
        Assert.False(Find("Bu Nina").HasMet());
        Assert.Empty(log);
    }

    /// <summary>
    /// One bad value does not discard the rest: with -7 the points become 0 but hasMeet is still
    /// read, and with unreadable wishes the 40 points stay.
    /// </summary>
    [Theory]
    [InlineData("""{ "relation": -7, "hasMeet": true }""", 0, true, "relation cannot be -7")]
    [InlineData("""{ "relation": 40, "weeklyItemNeed": "{\"entry\":[{\"id\":55},{\"id\":9999},{\"id\":71}]}" }""", 40, false,
        "there is no item 9999")]
    [InlineData("""{ "relation": 40, "weeklyItemNeed": "{" }""", 40, false, "weeklyItemNeed cannot be read")]
    public void Invalid_relation_data_in_a_save_is_skipped_and_logged(string commonFields, int points, bool hasMet, string fault)
    {
        List<string> log = [];
        Stage.Current.Log.Written += line => log.Add(line.Text);

        Load(9, $$"""{"relationSerializeData":{{commonFields}}}""");

        Assert.Equal(points, Points("Bu Nina"));
        Assert.Equal(hasMet, Find("Bu Nina").HasMet());
        // Even after a fault in the wishes, each of the three must have an item. The fault has to
        // appear in exactly one log entry.
        Assert.All(Enumerable.Range(0, 3), i => Assert.NotNull(Relations.Records[Find("Bu Nina")].ItemNeeds.At(i).itemData));
        Assert.Contains(fault, Assert.Single(log));
    }

    [Theory]
    [InlineData("Indra", "2 of 6")]
    [InlineData("Bu Nina", "0 of 3")]
    [InlineData("Mama", "hidden")] // makes demands, and has no hearts
    [InlineData("Player", "hidden")]
    public void Heart_view_shows_reached_and_reachable_hearts(string name, string expected)
    {
        Find("Indra").AddRelation(185);
        var view = new HeartView(new UITheme(Stage.Current));
        view.Set(Find(name));
        // Count is the number of reached hearts; the visible images stand for the reachable ones,
        // so hidden images are left out.
        Assert.Equal(expected, view.IsVisible ? $"{view.Count} of {HeartsIn(view).Count(static heart => heart.IsVisible)}" : "hidden");
    }

    [Fact]
    public void Heart_view_shows_other_hearts_for_a_rejected_bachelor()
    {
        var theme = new UITheme(Stage.Current);
        var view = new HeartView(theme);
        Find("Indra").AddRelation(185);
        Relations.RejectBachelor(Find("Indra"));
        // Set comes after the rejection, so that the view is filled from the new state. The number
        // of hearts stays at 2, and the icon differs.
        view.Set(Find("Indra"));
        Assert.Equal(2, view.Count);
        Assert.Equal(theme.Icon("heart-rejected"), HeartsIn(view).First().Source);
    }

    /// <summary>
    /// Depends on the layout of the view: its first child holds the hearts, and Cast throws if
    /// another kind of element is among them.
    /// </summary>
    private static IEnumerable<Image> HeartsIn(HeartView view) => view.Children[0].Children.Cast<Image>();

    /// <summary>
    /// Raises just the event that ends a talk, without playing a dialogue.
    /// </summary>
    private static void TalkTo(string name) => SystemLocator.ActorSystem.RaiseTalkFinished(Find(name));

    /// <summary>Fulfills the first wish, and returns its item.</summary>
    private static ItemData FulfillFirstWish(ItemNeedList wishes)
    {
        // The assertion below makes an item that does not match the wish fail here, not later in
        // the calling test.
        ItemData item = wishes.At(0).itemData!;
        Assert.True(wishes.MarkReceived(ItemDatabase.CreateItem(item, ItemQuality.Biasa)!));
        return item;
    }

    /// <summary>Adds items to the bag that this villager wishes for.</summary>
    private static void AddWantedItems(IActor villager, ItemQuality quality, int count) =>
        SystemLocator.InventorySystem.AddItem(Relations.Records[villager].ItemNeeds.At(1).itemData!, quality, count);

    /// <summary>
    /// Builds a save with one record: id and model share index 0 of their arrays, and the model is
    /// itself JSON text.
    /// </summary>
    private static void Load(int id, string model) => Relations.Load(new JsonObject
    {
        ["version"] = 5,
        ["modelsIndexActor"] = new JsonArray(id),
        ["models"] = new JsonArray(model),
        ["hasTalkToNPCToDay"] = true,
    });

    private static int Points(string name) => Relations.Records[Find(name)].Relation;
    private static IActor Find(string name) => SystemLocator.ActorSystem.FindActor(Stage.Current.Content.Get<ActorData>(name))!;

    /// <summary>Gives the villager the first item of the bag, and returns the reply.</summary>
    private string GiveFirstItem(IActor villager)
    {
        // The first slot must hold an item. The reply is read right after the event, so it has to
        // be shown while the event is raised.
        GameEvents.RaiseItemGiven(villager, FirstSlot.Items[0]);
        return ReadLastLine();
    }

    private HashSet<string> PossibleLines(IActor villager, DialogMark mark)
    {
        HashSet<string> lines = [];
        // The line can differ from one play to the next, so the set is a sample; the number of
        // rounds has to stay well above the number of lines.
        for (int i = 0; i < 20; i++)
        {
            villager.Data.dialogData!.Play(villager, mark, onComplete: null);
            lines.Add(ReadLastLine());
        }
        return lines;
    }

    private string ReadLastLine()
    {
        // Ending the dialogue first lets the next one start afresh. At least one page must have
        // been shown in this test, or the index below throws.
        SystemLocator.DialogSystem.Abort();
        Presenter.Hide();
        return _shownPages[^1];
    }
}
