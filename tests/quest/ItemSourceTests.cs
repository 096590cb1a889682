/*
 * Checks demand against supply in two ways. FindObtainableItems computes from shops, waters, seeds
 * and recipes what can be had at the moment, while AssertHaveSource asks ItemSource.Find for each
 * item over many mornings and evenings and uses ItemsAt to verify that the place really offers it.
 * Both depend on the current state of the game, so relations, streets and completed quests must be
 * set up before they are called. AssertForEachStage runs either check at three stages of a
 * romance, and can only move forward, as it completes quests on the way. The remaining tests
 * change the world or the active requests and look at the source or the offer that follows.
 */
using System.Numerics;
using actor;
using core;
using economy;
using environment;
using item;
using minigame;
using relation;
using time;

namespace quest.tests;

/// <summary>Where the player can get the items that villagers ask for.</summary>
public sealed class ItemSourceTests(GameFixture game) : QuestTest(game)
{
    // Relation points after the first talk, and for the first heart, with which villagers make more requests.
    private const int PointsOfAcquaintance = 5, PointsForFirstHeart = 160;
    private const string Store = "Toserba";

    private AntagonistQuest[] Demands => [.. Content.All<AntagonistQuest>()];

    /// <summary>Relations are too low to be taught recipes or to buy better fishing rods.</summary>
    [Fact]
    public void Every_item_of_the_first_requests_is_obtainable()
    {
        RaiseRelations(PointsOfAcquaintance);
        HashSet<ItemData> obtainableItems = FindObtainableItems();
        // A request without a weekly rule is left out, because null doesn't equal true.
        Assert.Empty(Content.All<RequestItemQuest>()
            .Where(request => request.weekly?.Evaluate() == true && !obtainableItems.Contains(request.target!))
            .Select(static request => request.name));
    }

    [Fact]
    public void Every_demanded_item_is_obtainable_at_that_stage_of_the_romance()
    {
        RaiseRelations(PointsOfAcquaintance);
        // The obtainable items are computed anew inside the lambda, since the quests completed
        // between the stages can change which rules of the shops hold.
        AssertForEachStage(items => Assert.Empty(items.Except(FindObtainableItems()).Select(static item => item.name)));
    }

    /// <param name="hasRod">Whether the player still has a fishing rod. It may have been discarded.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_requested_item_has_a_known_source_at_any_hour(bool hasRod)
    {
        PrepareSecondWeek(hasRod);
        RequestItemQuest[] requests = [.. Content.All<RequestItemQuest>()];
        RaiseRelations(PointsOfAcquaintance);
        // The query runs when AssertHaveSource copies it into an array, before the clock is moved.
        // The requests are thus chosen by the state at this point.
        AssertHaveSource(from request in requests where request.weekly?.Evaluate() == true select request.target!);

        RaiseRelations(PointsForFirstHeart);
        // Unlike above, "!= false" also lets in the requests that have no weekly rule.
        AssertHaveSource(from request in requests where request.weekly?.Evaluate() != false select request.target!);
    }

    /// <inheritdoc cref="Every_requested_item_has_a_known_source_at_any_hour"/>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_demanded_item_has_a_known_source_at_any_hour(bool hasRod)
    {
        PrepareSecondWeek(hasRod);
        RaiseRelations(PointsForFirstHeart);
        AssertForEachStage(AssertHaveSource);
    }

    [Fact]
    public void Shop_offers_the_items_of_all_requests_that_expire_soon()
    {
        ItemQuestInstance[] requests =
            [(ItemQuestInstance)Start("Mangga untuk Bu Retno"), (ItemQuestInstance)Start("Kelapa untuk Teh Lilis")];
        // Must be set before the day starts, so that the new offer is made with both requests
        // close to their end. Two at once show that one doesn't displace the other.
        foreach (ItemQuestInstance request in requests) request.DaysLeft = 2;
        GameEvents.RaiseDayStarted();

        IReadOnlyList<ItemData> goods = SystemLocator.EconomySystem.GetOffer(Content.Get<Shop>("Toserba")).Items;
        Assert.All(requests, request => Assert.Contains(request.Target!, goods));
    }

    [Fact]
    public void Source_of_an_item_is_the_chest_that_contains_it()
    {
        ItemData egg = Content.Get<ItemData>("Telur");
        OwnHouse.MoveIn();
        var chest = (PropertyItem)CreateItem("Peti Kayu");
        // The chest is still empty here, so the shop remains the source. That proves that the egg
        // makes the difference below, and not the chest.
        Assert.True(SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!.Place(chest, new GridPoint(20, 8)));
        Assert.Equal(Store, ItemSource.Find(egg)!.Place.ShortName);

        chest.inventory!.Add(CreateItem("Telur"));
        Assert.Equal(GLOBAL.PlayerHouseScene, ItemSource.Find(egg)!.Place);
    }

    [Fact]
    public void Nearest_of_several_chests_is_the_source()
    {
        ItemData egg = Content.Get<ItemData>("Telur");
        OwnHouse.MoveIn();
        var chest = (PropertyItem)CreateItem("Peti Kayu");
        SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.PlayerHouseScene)!.Place(chest, new GridPoint(20, 8));
        chest.inventory!.Add(CreateItem("Telur"));
        // Now both houses hold an egg. The chest in the player's own house was filled first, so
        // neither ownership nor order can explain the result.
        SystemLocator.InventorySystem.MomStorage.Add(CreateItem("Telur"));
        Assert.Equal(GLOBAL.MotherHouseScene, ItemSource.Find(egg)!.Place); // the player character is there
    }

    [Fact]
    public void Source_of_a_vegetable_is_the_garden_where_it_grows()
    {
        ItemData spinach = Content.Get<ItemData>("Kangkung");
        SceneData garden = Game.Place("Kebun Rumah Ibu");
        Assert.Equal(Store, ItemSource.Find(spinach)!.Place.ShortName);

        var plant = (PlantInstance)CreateItem("Bibit Kangkung");
        WorldGrid beds = SystemLocator.EnvironmentSystem.GetGrid(garden)!;
        // The predicate does the planting. Assert.Contains stops at the first cell for which Place
        // returns true, so the plant is placed just once, and the test fails if no cell accepts
        // it.
        Assert.Contains(beds.area.Points, cell => beds.Place(plant, cell));
        // No day has passed since the planting: a bed counts as the source before anything can be
        // harvested.
        Assert.Equal(garden, ItemSource.Find(spinach)!.Place);
    }

    private static void RaiseRelations(int points)
    {
        foreach (IActor villager in SystemLocator.ActorSystem.worldActors) villager.AddRelation(points);
    }

    private IItem CreateItem(string name) => ItemDatabase.CreateItem(Content.Get<ItemData>(name), ItemQuality.Biasa)!;

    /// <summary>Checks the items of all demands before a romance, with a boyfriend, and after the first date.</summary>
    private void AssertForEachStage(Action<IEnumerable<ItemData>> assert)
    {
        // Read once, before any quest is completed, so that all stages belong to the same bachelor
        // even if the ranking changes. For Reza, the quests would be "Reza Jadian" and "Reza
        // Dating".
        string bachelor = SystemLocator.RelationSystem.Ranking.At(0)!.Data.name;
        assert(Demands.SelectMany(static demand => demand.easyCollection));

        SetComplete($"{bachelor} Jadian");
        assert(Demands.SelectMany(static demand => demand.mediumCollection));

        SetComplete($"{bachelor} Dating");
        assert(Demands.SelectMany(static demand => demand.hardCollection));
    }

    /// <summary>Items sold to everybody, caught with the first rod, grown, or made of these.</summary>
    private HashSet<ItemData> FindObtainableItems()
    {
        // A shop entry with a rule counts if the rule holds now. Without a rule, only the first
        // entry of the shop counts. Of the waters, only the first tier is included.
        HashSet<ItemData> items =
        [
            .. from shop in Content.All<Shop>()
               from entry in shop.entries.Index()
               where entry.Item.rule?.Evaluate() ?? entry.Index == 0
               from item in entry.Item.items.Concat(entry.Item.randomPerDay)
               select item,
            .. Content.All<FishListContainer>().SelectMany(static water => water.fishTier1.Concat(water.treasureTier1)),
        ];
        // Copied to an array first, because a HashSet must not grow while it is being enumerated.
        foreach (PlantData seed in items.OfType<PlantData>().ToArray()) items.UnionWith(seed.harvestItem.Keys);
        // Each variant is looked at once, in this order, after the harvests were added. Its
        // outputs can therefore serve as materials for the variants that follow.
        foreach (Recipe.AllEntry variant in SystemLocator.InventorySystem.KnownRecipes.SelectMany(static recipe => recipe.allEntry))
        {
            if (items.IsSupersetOf(variant.materials.Keys)) items.UnionWith(variant.outputs.Keys);
        }
        return items;
    }

    /// <summary>Unlocks the streets that are open before the first requests arrive.</summary>
    private void PrepareSecondWeek(bool hasRod)
    {
        if (hasRod) SystemLocator.InventorySystem.MomStorage.Add(CreateItem("Joran Bambu"));
        foreach (string street in (string[])["Area 3", "Area 4", "Area 5"])
        {
            SystemLocator.EnvironmentSystem.Unlock(Game.Place(street));
        }
    }

    /// <summary>Checks two months, in which every item of a random offer has been for sale, each morning and evening.</summary>
    private void AssertHaveSource(IEnumerable<ItemData> requestedItems)
    {
        // Hours are counted through from the first day: 10, 22, 34 and so on, which gives 10:00
        // and 22:00 on each of the 60 days. The step must divide 24, or the comparison with the
        // morning below would miss days.
        const int morning = 10, hoursBetweenChecks = 12, days = 60;
        // Copies the items at once, so that a lazy query isn't evaluated again as the days pass.
        ItemData[] items = [.. requestedItems.Where(static item => item.type != ItemType.Spesial)]; // the mother tells who has the chairs
        HashSet<ItemData> availableItems = [];
        for (int hours = morning; hours < days * 24; hours += hoursBetweenChecks)
        {
            // The date stays within one week while the mornings go on: hour 178 is day 7, and 7 %
            // 7 leads back to the second Monday at 10:00. The evening check sees the day begun
            // that morning, as only mornings raise the event.
            SystemLocator.GameClock.Set(new Time(hours % 24, 0), new Date(SecondMonday + hours / 24 % 7, Month.Jan, 1));
            if (hours % 24 == morning) GameEvents.RaiseDayStarted();
            foreach (ItemData item in items)
            {
                ItemSource? source = ItemSource.Find(item);
                // A source must be named at any time, even if it has nothing today. If it claims
                // to be available, the item must really be there.
                Assert.True(source is not null && (!source.IsAvailableToday || ItemsAt(source).Contains(item)), $"{item}: {source}");
                if (source.IsAvailableToday) availableItems.Add(item);
                else Assert.Equal(source.Description.GetText(source.Place.Name), source.Text); // names no opening hour
            }
        }
        // Without this, an item whose source is never available on any of the days would pass.
        Assert.Empty(items.Except(availableItems));
    }

    /// <summary>Items that can be bought, caught, made or grown at the source.</summary>
    private IEnumerable<ItemData> ItemsAt(ItemSource source)
    {
        PlaceLayout place = source.Place.layout!;
        // A place can have a fishing spot besides other things, so the spot only counts if the
        // source points to it. The garden is tried next, and furniture or a shop last.
        if (place.fishing is { fishListContainer: var water } spot && IsAtSource(spot.at))
        {
            return [.. water.fishTier1, .. water.treasureTier1];
        }
        if (source.Place.worldGrid is not null && SystemLocator.EnvironmentSystem.GetGrid(source.Place) is { } garden)
        {
            return garden.Objects.OfType<PlantInstance>().SelectMany(static plant => plant.plantData.harvestItem.Keys);
        }
        // Single throws if nothing, or more than one thing, stands at the position of the source.
        PlaceObject placeObject = place.things.Single(candidate => IsAtSource(candidate.at));
        return placeObject.shop is { } shop ? ItemsFrom(shop) : ItemsMadeAt(placeObject);

        // Layouts use drawing units, and sources the scaled position. The vectors are compared
        // exactly, without tolerance.
        bool IsAtSource(Vector2 at) => at / WorldDrawable.DrawingUnits == source.Position;
    }

    /// <summary>
    /// Furniture serves recipes up to its own tier: tier 2 makes those of tiers 1 and 2. Whether
    /// the player has the materials isn't considered.
    /// </summary>
    private static IEnumerable<ItemData> ItemsMadeAt(PlaceObject furniture) =>
        from recipe in SystemLocator.InventorySystem.KnownRecipes
        where recipe.tier <= furniture.tier
        from variant in recipe.allEntry
        from item in variant.outputs.Keys
        select item;

    /// <summary>What a shop sells today, and what can be grown from its seeds or caught with its fishing rods.</summary>
    private IEnumerable<ItemData> ItemsFrom(Shop shop)
    {
        IReadOnlyList<ItemData> goods = SystemLocator.EconomySystem.GetOffer(shop).Items;
        // One fishing rod on offer is enough to count the first tier of all waters. Several rods
        // repeat the items, which doesn't matter to a caller that only asks whether an item is
        // contained.
        IEnumerable<ItemData> caughtItems =
            from tool in goods.OfType<ToolData>()
            where tool.toolType == ToolType.Fisher
            from water in Content.All<FishListContainer>()
            from item in water.fishTier1.Concat(water.treasureTier1)
            select item;
        return [.. goods, .. goods.OfType<PlantData>().SelectMany(static seed => seed.harvestItem.Keys), .. caughtItems];
    }
}
