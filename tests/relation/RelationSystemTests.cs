using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using item;
using player;
using quest;
using rules.tests;
using userInterface;

namespace relation.tests;

/// <summary>Relation points, hearts, gifts, wishes and demands. Each test begins a new game.</summary>
public sealed class RelationSystemTests : IClassFixture<GameFixture>, IDisposable
{
    private readonly ContentStore _content;
    private readonly List<string> _shownPages = [];

    public RelationSystemTests(GameFixture game)
    {
        _content = game.Content;
        GameFixture.ResetSystems();
        Presenter.PageShown += _shownPages.Add;
    }

    private static RelationSystem Relations => SystemLocator.RelationSystem;
    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;
    private static InventorySlot FirstSlot => SystemLocator.InventorySystem.BagSlots[0];

    public void Dispose() => Presenter.PageShown -= _shownPages.Add;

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

    [Theory]
    [InlineData(0, 5, 5)]
    [InlineData(99, 6, 6)] // the dialogue itself raises the level
    [InlineData(300, 7, 7)]
    public void Talking_adds_points_once_a_day_per_villager_and_communication_once_a_day(int communicationPoints, int first, int second)
    {
        SystemLocator.StatSystem.AddStat(StatType.Communication, communicationPoints);
        var communicationLevel = GLOBAL.Player.GetStatLevel(StatType.Communication);
        int before = communicationLevel.totalExp, expectedGain = communicationLevel.level + 1;

        foreach (string name in (string[])["Bu Nina", "Bu Nina", "Koh Afen"]) SystemLocator.ActorSystem.RaiseTalkFinished(Find(name));
        Assert.Equal((first, second, 0), (Points("Bu Nina"), Points("Koh Afen"), Points("Dinda")));
        Assert.Equal(before + expectedGain, GLOBAL.Player.GetStatLevel(StatType.Communication).totalExp);
        Assert.Equal((true, false), (Find("Bu Nina").HasMet(), Find("Dinda").HasMet()));

        GameEvents.RaiseDayStarted();
        SystemLocator.ActorSystem.RaiseTalkFinished(Find("Bu Nina"));
        Assert.Equal(first + second, Points("Bu Nina"));
    }

    [Theory]
    [InlineData(ItemQuality.Biasa, 25)]
    [InlineData(ItemQuality.Bagus, 33)]
    [InlineData(ItemQuality.Superior, 45)]
    [InlineData(ItemQuality.Premium, 50)]
    public void Only_one_wanted_gift_a_day_is_accepted_and_adds_points_by_quality(ItemQuality quality, int points)
    {
        IActor nina = Find("Bu Nina");
        ItemNeedList needs = Relations.Records[nina].ItemNeeds;
        SystemLocator.InventorySystem.AddItem(needs.At(1).itemData!, quality, 3);

        Assert.Contains(GiveFirstItem(nina), PossibleLines(nina, DialogMark.NEED_ITEM));
        Assert.Equal((2, points), (FirstSlot.Count, Points("Bu Nina")));

        Assert.Equal("Kamu sudah memberi Bu Nina hadiah hari ini.", GiveFirstItem(nina));
        Assert.Equal((2, points), (FirstSlot.Count, Points("Bu Nina")));

        GameEvents.RaiseDayStarted(); // this wish was fulfilled already
        Assert.Contains(GiveFirstItem(nina), PossibleLines(nina, DialogMark.NO_NEED_ITEM));
        Assert.Equal((2, points), (FirstSlot.Count, Points("Bu Nina")));
    }

    [Fact]
    public void Unwanted_gift_stays_in_the_bag_and_another_can_follow_on_the_same_day()
    {
        IActor nina = Find("Bu Nina");
        SystemLocator.InventorySystem.AddItem(_content.Get<ItemData>("Gembor"), ItemQuality.Biasa);
        Assert.Contains(GiveFirstItem(nina), PossibleLines(nina, DialogMark.NO_NEED_ITEM));
        Assert.Equal((1, 0), (FirstSlot.Count, Points("Bu Nina")));

        FirstSlot.Clear();
        SystemLocator.InventorySystem.AddItem(Relations.Records[nina].ItemNeeds.At(2).itemData!, ItemQuality.Biasa);
        GiveFirstItem(nina);
        Assert.Equal((0, 25), (FirstSlot.Count, Points("Bu Nina")));
    }

    [Fact]
    public void Burnt_dish_as_gift_gets_its_own_reply()
    {
        SystemLocator.InventorySystem.AddItem(_content.Get<ItemData>("Masakan Gosong"), ItemQuality.Biasa);
        Assert.StartsWith("Ini bukan gosong", GiveFirstItem(Find("Mama")));
    }

    [Fact]
    public void Weekly_wishes_are_drawn_without_repeats_and_reset_each_Monday()
    {
        ItemNeedList needs = Relations.Records[Find("Sekar")].ItemNeeds;
        ItemData receivedItem = needs.At(0).itemData!;
        HashSet<ItemData?> wishedItems = [];
        Assert.True(needs.MarkReceived(ItemDatabase.CreateItem(receivedItem, ItemQuality.Biasa)!));
        for (int i = 0; i < 200; i++)
        {
            ItemData?[] before = [needs.At(1).itemData, needs.At(2).itemData];
            needs.Reroll(all: false);
            Assert.DoesNotContain(needs.At(1).itemData, before);
            Assert.DoesNotContain(needs.At(2).itemData, before);
            Assert.Equal(new ItemNeedInfo(receivedItem, true), needs.At(0));
            Assert.Equal(3, new HashSet<ItemData?> { receivedItem, needs.At(1).itemData, needs.At(2).itemData }.Count);
            wishedItems.Add(needs.At(1).itemData);
        }
        Assert.Equal(10, wishedItems.Count); // all easy items but the one received

        GameEvents.RaiseWeekStarted();
        Assert.All(Enumerable.Range(0, 3), i => Assert.False(needs.At(i).isReceive));
    }

    [Theory]
    [InlineData("", 2, "Makanan Awal, Barang Awal")]
    [InlineData("Crush", 5, "Hasil Kebun, Ikan Gampang, Makanan Gampang")]
    [InlineData("Crush, Dating", 8, "Ikan Susah, Makanan Susah, Barang Sedang")]
    [InlineData("Crush, Jadian, Dating", 11, "Ikan Susah, Makanan Susah, Barang Sedang")]
    public void Progress_in_romance_adds_harder_items_to_requests(string steps, int expectedCount, string hardest)
    {
        Find("Azril").AddRelation(20);
        GameEvents.RaiseDayStarted();
        foreach (string step in steps.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            SystemLocator.CutsceneSystem.SetComplete(_content.Get<CutsceneGraph>($"Azril {step}"), default);
        }

        Assert.Equal(expectedCount, Draw(GLOBAL.PickRequestCollection).Count);
        Assert.Equal(hardest.Split(", ").Select(_content.Get<ItemDataCollection>).ToHashSet(), Draw(GLOBAL.PickTopRequestCollection));

        static HashSet<ItemDataCollection> Draw(Func<ItemDataCollection> pick) => [.. Enumerable.Range(0, 300).Select(_ => pick())];
    }

    [Fact]
    public void Relation_changes_during_a_cutscene_are_applied_at_its_end()
    {
        Find("Bu Nina").AddRelation(10);
        Relations.HoldRelationChange();
        Find("Bu Nina").AddRelation(200);
        Find("Bu Nina").AddRelation(-40);
        Find("Reza").AddRelation(30);
        Assert.Equal((10, 0, "Indra"), (Points("Bu Nina"), Points("Reza"), Relations.Ranking.At(0)!.Name));

        Relations.ReleaseRelationChange();
        Relations.ReleaseRelationChange(); // a second release changes nothing
        Assert.Equal((170, 30, "Reza"), (Points("Bu Nina"), Points("Reza"), Relations.Ranking.At(0)!.Name));

        Find("Bu Nina").AddRelation(1);
        Assert.Equal(171, Points("Bu Nina"));
    }

    [Fact]
    public void Ranking_of_bachelors_is_updated_each_morning_and_omits_banned_ones()
    {
        Find("Azril").AddRelation(1800);
        Find("Angga").AddRelation(1500); // points are capped at six hearts
        Assert.Equal("Indra, Angga, Azril, Reza", Ranking());

        GameEvents.RaiseDayStarted();
        Assert.Equal("Angga, Azril, Indra, Reza", Ranking());

        SystemLocator.ActorSystem.Ban(Find("Azril"));
        GameEvents.RaiseDayStarted();
        Assert.Equal("Angga, Indra, Reza", Ranking());
        Assert.Null(Relations.Ranking.At(3));

        Find("Reza").AddRelation(90);
        GameplayStartedEvent.Raise(); // as after loading a game
        Assert.Equal("Angga, Reza, Indra", Ranking());

        static string Ranking() =>
            string.Join(", ", Enumerable.Range(0, Relations.Ranking.Count).Select(rank => Relations.Ranking.At(rank)!.Name));
    }

    [Fact]
    public void Rejected_bachelor_gains_points_only_up_to_a_limit_until_revived()
    {
        Find("Reza").AddRelation(300);
        Relations.RejectBachelor(Find("Reza"));
        Find("Reza").AddRelation(90);
        Assert.Equal((350, true), (Points("Reza"), Find("Reza").IsRejected()));

        Relations.ReviveBachelor(Find("Reza"));
        Find("Reza").AddRelation(90);
        Assert.Equal((440, false), (Points("Reza"), Find("Reza").IsRejected()));
    }

    [Fact]
    public void Shop_offers_more_as_soon_as_its_keeper_has_a_heart()
    {
        Shop shop = _content.Get<Shop>("Warteg");
        Find("Bu Nina").AddRelation(159);
        Assert.DoesNotContain("Tempe Orek", Goods());

        Find("Bu Nina").AddRelation(1);
        Assert.Contains("Tempe Orek", Goods());

        GameEvents.RaiseDayStarted();
        Assert.Contains("Tempe Orek", Goods());

        IEnumerable<string> Goods() => SystemLocator.EconomySystem.GetOffer(shop).Items.Select(item => item.name);
    }

    [Fact]
    public void Demands_begin_after_the_first_talk_and_are_delayed_by_relation_points()
    {
        var mother = (AntagonistRelation)Relations.Records[Find("Mama")];
        for (int days = 0; days < 9; days++) GameEvents.RaiseDayStarted();
        Assert.Equal((0, null), (mother.Patience, mother.CurrentQuest));

        SystemLocator.ActorSystem.RaiseTalkFinished(mother.Actor);
        Relations.HoldRelationChange(); // doesn't hold back the demand counter
        mother.AddRelation(6);
        Relations.ReleaseRelationChange();
        Assert.Equal(11, mother.Patience);

        GameEvents.RaiseDayStarted();
        Assert.Null(mother.CurrentQuest);
        GameEvents.RaiseDayStarted();
        Assert.Equal("Permintaan Mama", mother.CurrentQuest?.name);
    }

    [Fact]
    public void Relation_points_give_one_more_day_for_a_failed_demand()
    {
        SystemLocator.QuestSystem.Load("""{ "progress": [{ "id": 1061, "data": "{\"dayLeft\":1}" }] }""");
        var mother = (AntagonistRelation)Relations.Records[Find("Mama")];
        GameEvents.RaiseGameplayStarted();
        GameEvents.RaiseDayStarted();
        Assert.True(mother.RunningQuest!.IsExpired);

        mother.AddRelation(45);
        Assert.Equal((false, 1, 50), (mother.RunningQuest.IsExpired, mother.RunningQuest.DaysLeft, mother.Patience));
    }

    [Theory]
    [InlineData("Bu Nina", 9, "")]
    [InlineData("Indra", 1, ""","isRejected":true,"hasLastTryInvoke":true,"hasDoLastTry":true,"currentLastTryActorID":3,"lastTrySundays":0""")]
    [InlineData("Mama", 6, ""","counter":70,"currentQuest":1061,"demanded":[93,84]""")]
    public void Relation_is_saved_in_the_format_of_older_versions(string name, int id, string ownFields)
    {
        string needs = """{"entry":[{"id":55,"isReceive":true},{"id":30,"isReceive":false},{"id":71,"isReceive":false}]}""";
        string commonFields =
            $$"""{"version":10,"actorID":{{id}},"relation":230,"hasMeet":true,"hasTalkToDay":true,"hasGiftToDay":true,"weeklyItemNeed":{{JsonSerializer.Serialize(needs)}}}""";
        string model = $$"""{"relationSerializeData":{{commonFields}}{{ownFields}}}""";

        _content.Get<QuestData>("Permintaan Mama").Start(); // a real save holds this quest, too
        Load(id, model);

        JsonNode saved = JsonSerializer.SerializeToNode(Relations.Save())!;
        Assert.Equal(["version", "modelsIndexActor", "models", "hasTalkToNPCToDay"], saved.AsObject().Select(member => member.Key));
        Assert.Equal((5, true), ((int)saved["version"]!, (bool)saved["hasTalkToNPCToDay"]!));
        Assert.Equal(20, saved["models"]!.AsArray().Count);
        int index = saved["modelsIndexActor"]!.AsArray().Select(person => (int)person!).ToList().IndexOf(id);
        Assert.Equal(model, (string?)saved["models"]![index]);
        Assert.Equal(230, Points(name));
    }

    [Fact]
    public void Relation_in_an_older_save_format_is_read()
    {
        Load(1, """
            {
              "version": 3, "relation": 90, "hasMeet": true, "hasTalkToDay": false, "hasGiftToDay": true, "hasDoLastTry": true,
              "itemNeed": [{ "itemId": 55, "hasReceive": true }, { "itemId": 30 }, { "itemId": 71 }, { "itemId": 72 }]
            }
            """);

        ActorRelation indra = Relations.Records[Find("Indra")];
        Assert.Equal((90, true, false, true), (indra.Relation, indra.HasMet, indra.HasTalkedToday, indra.HasGiftedToday));
        Assert.Equal(["Apel True", "Sabun Colek False", "Nasi Bungkus False"],
            Enumerable.Range(0, 3).Select(i => $"{indra.ItemNeeds.At(i).itemData} {indra.ItemNeeds.At(i).isReceive}"));
        Assert.Contains("\"hasDoLastTry\":true", indra.Serialize());
    }

    [Theory]
    [InlineData("""{ "relation": 230, "hasMeet": false }""", 230, false)]
    [InlineData("""{ "relation": -7, "hasMeet": true }""", 0, true, "relation cannot be -7")]
    [InlineData("""{ "relation": 40, "weeklyItemNeed": "{\"entry\":[{\"id\":55},{\"id\":9999},{\"id\":71}]}" }""", 40, false, "there is no item 9999")]
    [InlineData("""{ "relation": 40, "weeklyItemNeed": "{" }""", 40, false, "weeklyItemNeed cannot be read")]
    public void Invalid_relation_data_in_a_save_is_skipped_and_logged(string commonFields, int points, bool hasMet, string? fault = null)
    {
        List<string> log = [];
        Stage.Current.Log.Written += line => log.Add(line.Text);

        Load(9, $$"""{"relationSerializeData":{{commonFields}}}""");

        Assert.Equal((points, hasMet), (Points("Bu Nina"), Find("Bu Nina").HasMet()));
        Assert.All(Enumerable.Range(0, 3), i => Assert.NotNull(Relations.Records[Find("Bu Nina")].ItemNeeds.At(i).itemData));
        if (fault is null) Assert.Empty(log);
        else Assert.Contains(fault, Assert.Single(log));
    }

    [Fact]
    public void Heart_view_shows_reached_and_reachable_hearts()
    {
        var theme = new UITheme(Stage.Current);
        var view = new HeartView(theme);
        Find("Indra").AddRelation(185);
        Assert.Equal("2 of 6", Describe("Indra"));
        Assert.Equal("0 of 3", Describe("Bu Nina"));
        Assert.Equal("hidden", Describe("Mama"));
        Assert.Equal("hidden", Describe("Player"));

        Relations.RejectBachelor(Find("Indra"));
        Assert.Equal("2 of 6", Describe("Indra"));
        Assert.Equal(theme.Icon("heart-rejected"), ((Image)view.Children[0].Children[0]).Source);

        string Describe(string name)
        {
            view.Set(Find(name));
            return view.IsVisible ? $"{view.Count} of {view.Children[0].Children.Count(heart => heart.IsVisible)}" : "hidden";
        }
    }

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
        GameEvents.RaiseItemGiven(villager, FirstSlot.Items[0]);
        return ReadLastLine();
    }

    private HashSet<string> PossibleLines(IActor villager, DialogMark mark)
    {
        HashSet<string> lines = [];
        for (int i = 0; i < 20; i++)
        {
            villager.Data.dialogData!.Play(villager, mark, onComplete: null);
            lines.Add(ReadLastLine());
        }
        return lines;
    }

    private string ReadLastLine()
    {
        SystemLocator.DialogSystem.Abort();
        Presenter.Hide();
        return _shownPages[^1];
    }
}
