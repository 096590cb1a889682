using System.Numerics;
using actor;
using core;
using environment;
using item;
using localization;
using player;
using rules;
using time;
using static shared.ItemNames;

namespace journeys;

/// <summary>Gardening with watering can, shears and seeds.</summary>
public sealed class GardenTests : IDisposable
{
    private const string MotherGarden = "Kebun Rumah Ibu", OwnGarden = "Kebun Rumah Player";

    // The garden updates its views and the item bar within this time.
    private const float RefreshSeconds = 0.5f;

    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    private static WorldGrid Garden => SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.CurrentScene)!;
    private static IEnumerable<PlantInstance> Plants => Garden.Objects.Cast<PlantInstance>();
    private static int GardeningExperience => SystemLocator.SkillSystem.GetLevel(SkillType.Gardening).totalExp;

    /// <summary>The plants of the current garden, the nearest one to the player character first.</summary>
    private static PlantInstance[] PlantsByDistance =>
        [.. Plants.OrderBy(static plant => Vector2.Distance(CenterOf(plant.Cell), GLOBAL.Player.Position))];

    private static Vector2 PlayerBody => GLOBAL.Player.Position + new Vector2(0, 2);

    private GardeningData Texts => _driver.Stage.Content.Get<GardeningData>(GardeningData.FileName);

    /// <summary>Whether the pop-up with the harvested crops is open.</summary>
    private bool IsHarvestShown => _driver.CanUse("ok");

    [Fact]
    public void Quickly_dropped_seeds_are_sown_one_after_the_other()
    {
        _driver.AddToBag(WaterSpinachSeed, 4).GoTo(MotherGarden);
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 300); // without it, gardening gives no experience yet
        List<GridObjectItem> sownPlants = [];
        Garden.ObjectAdded += sownPlants.Add;

        GridPoint[] cells = [new(0, 0), new(2, 0), new(4, 0), new(6, 0)];
        GridPoint tooCloseToFirst = new(1, 0), withoutSeedLeft = new(0, 2);
        foreach (GridPoint cell in (GridPoint[])[cells[0], tooCloseToFirst, .. cells[1..], withoutSeedLeft]) UseOn(WaterSpinachSeed, cell);
        _driver.WaitUntil(() => sownPlants.Count == cells.Length);

        Assert.Equal(cells, sownPlants.Select(static plant => plant.Cell));
        Assert.Equal(0, _driver.CountInBag(WaterSpinachSeed));
        Assert.True(GardeningExperience >= cells.Length);
    }

    [Fact]
    public void Quickly_dropped_watering_can_waters_plants_one_after_the_other()
    {
        _driver.AddToBag(WateringCan).GoTo(MotherGarden);
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 300); // without it, gardening gives no experience yet
        List<PlantInstance> wateredPlants = [];
        PlantInstance[] plants = [.. Plants.Take(4)];
        foreach (PlantInstance plant in plants)
        {
            plant.isWatering = false;
            plant.Watered += () => wateredPlants.Add(plant);
        }

        foreach (PlantInstance plant in plants) UseOn(WateringCan, plant.Cell);
        _driver.WaitUntil(() => wateredPlants.Count == plants.Length);

        Assert.Equal(plants, wateredPlants);
        Assert.All(plants, static plant => Assert.True(plant.isWatering));
        Assert.True(GardeningExperience >= plants.Length);
    }

    [Fact]
    public void Crops_ripen_if_watered_daily_and_one_never_watered_dries_up()
    {
        const string UnwateredSeed = SpinachSeed;
        PlantData[] seeds = [.. _driver.Stage.Content.All<ItemData>().OfType<PlantData>()];
        _driver.AddToBag(Backpack, WateringCan, Shears).FastTravelTo(OwnGarden);
        foreach ((int i, PlantData seed) in seeds.Index())
        {
            GridPoint cell = new(i % 5 * 2, i / 5 * 2 + 6); // five in a row, with free cells between them
            _driver.AddToBag(seed.name);
            UseOn(seed.name, cell);
            _driver.WaitUntil(() => Plants.Count() == i + 1);
        }

        for (int day = 1; day <= seeds.Max(static seed => seed.dayGrow); day++)
        {
            GridPoint[] cells = [.. from plant in Plants where plant.Data.name != UnwateredSeed select plant.Cell];
            foreach (GridPoint cell in cells)
            {
                UseOn(WateringCan, cell);
                _driver.WaitUntil(() => PlantAt(cell)!.isWatering);
            }
            if (day == 2) _driver.Save("Local_0").Restart().Load("Local_0").Wait(seconds: 1); // a saved garden grows on
            StartNextDay();
        }
        Assert.Equal(seeds.Length - 1, Plants.Count(static plant => plant.IsRipe));

        while (Plants.Any())
        {
            _driver.Tap(_driver.BarSlotOf(Shears));
            CloseHarvest();
        }
        Assert.All(seeds, seed =>
        {
            (ItemData crop, MinMaxInt amount) = seed.harvestItem.Single();
            (int min, int max) = seed.name == UnwateredSeed ? (0, 0) : (amount.minValue, amount.maxValue);
            Assert.InRange(_driver.CountInBag(crop.name), min, max);
        });
    }

    [Fact]
    public void Plants_harvested_in_a_row_are_shown_in_one_pop_up()
    {
        int plantCount = GoToRipePlants();
        string shears = _driver.BarSlotOf(Shears);

        _driver.Tap(shears).Tap(shears).PressPointer(); // the third tap is slow, and holds back the pop-up
        _driver.WaitUntil(() => Plants.Count() == plantCount - 2).Wait(seconds: 2).ReleasePointer();
        CloseHarvest().Wait(seconds: 3);

        Assert.Equal(plantCount - 3, Plants.Count());
        Assert.False(IsHarvestShown); // no second pop-up
    }

    [Fact]
    public void Harvest_is_shown_in_next_place_once_player_character_stands_still()
    {
        int plantCount = GoToRipePlants();
        _driver.Tap(_driver.BarSlotOf(Shears)).WaitUntil(() => Plants.Count() < plantCount).HoldKey(Key.D);
        _driver.FastTravelTo("Area 1").Wait(seconds: 1);
        Assert.False(IsHarvestShown); // still walking

        _driver.ReleaseKey(Key.D);
        _driver.Wait(seconds: 0.5f);
        Assert.True(IsHarvestShown);
    }

    [Fact]
    public void Taps_on_item_bar_and_then_on_soil_use_up_neither_seed_nor_food()
    {
        _driver.AddToBag(WaterSpinachSeed, Omelette).GoTo(MotherGarden);
        int plantCount = Plants.Count();
        GLOBAL.Player.Energy = 40;
        string seed = _driver.BarSlotOf(WaterSpinachSeed), food = _driver.BarSlotOf(Omelette);

        foreach (string slot in (string[])[seed, seed, seed, food, food, food, seed, food]) _driver.Tap(slot); // selects the food last
        _driver.TapWorld(CenterOf(new(4, 2))).WaitUntilStanding(); // ends the selection
        _driver.TapWorld(PlayerBody).Wait(seconds: 1);

        Assert.Equal(plantCount, Plants.Count());
        Assert.Equal(40, GLOBAL.Player.Energy);
        Assert.Equal((1, 1), (_driver.CountInBag(WaterSpinachSeed), _driver.CountInBag(Omelette)));
    }

    [Fact]
    public void Food_selected_by_tap_is_eaten_by_tap_on_player_character()
    {
        _driver.AddToBag(Omelette).GoTo(MotherGarden);
        GLOBAL.Player.Energy = 40;
        _driver.Tap(_driver.BarSlotOf(Omelette)).TapWorld(PlayerBody).Wait(seconds: 0.1f);

        Assert.Equal(0, _driver.CountInBag(Omelette));
        Assert.True(GLOBAL.Player.Energy > 40);
    }

    [Fact]
    public void Seed_selected_by_tap_is_sown_by_tap_on_soil_even_if_player_taps_twice()
    {
        _driver.AddToBag(WaterSpinachSeed).GoTo(MotherGarden);
        GridPoint bed = new(4, 2);
        _driver.Tap(_driver.BarSlotOf(WaterSpinachSeed)).TapWorld(CenterOf(bed)).Wait(seconds: 0.3f).TapWorld(CenterOf(bed));

        _driver.WaitUntil(() => PlantAt(bed) is not null);
        Assert.Equal(0, _driver.CountInBag(WaterSpinachSeed));
    }

    [Fact]
    public void Tap_on_villager_after_watering_begins_dialogue_instead_of_handing_over_the_can()
    {
        _driver.AddToBag(WateringCan).SetTime("09:30").GoTo(MotherGarden);
        _driver.Tap(_driver.BarSlotOf(WateringCan)).WaitUntil(static () => Plants.Any(static plant => plant.isWatering));
        _driver.WaitUntilStanding().TapWorld(GameDriver.FaceOf(GameDriver.Villager("Mama"))).WaitFor<Widget>("talk");
        Assert.True(StoryFacts.RefusedGifts.IsZero);
    }

    [Fact]
    public void Walking_away_cancels_queued_tasks_but_not_later_ones()
    {
        _driver.AddToBag(WaterSpinachSeed, 2).GoTo(MotherGarden);
        int plantCount = Plants.Count();
        UseOn(WaterSpinachSeed, new(0, 0));
        UseOn(WaterSpinachSeed, new(4, 0));
        _driver.HoldKey(Key.D).Wait(seconds: 0.5f).ReleaseKey(Key.D);
        _driver.Wait(seconds: 5);
        Assert.Equal((plantCount, 2), (Plants.Count(), _driver.CountInBag(WaterSpinachSeed)));

        UseOn(WaterSpinachSeed, new(2, 2));
        _driver.WaitUntil(() => Plants.Count() > plantCount);
    }

    [Fact]
    public void Mixed_seed_grows_into_one_of_its_plants()
    {
        _driver.AddToBag(MixedSeed, 2).GoTo(MotherGarden);
        GridPoint cell = new(2, 2);
        UseOn(MixedSeed, cell);
        _driver.WaitUntil(() => PlantAt(cell) is not null);

        Assert.Contains(PlantAt(cell)!.plantData, ((MixedSeeds)_driver.Stage.Content.Get<ItemData>(MixedSeed)).oneOf);
        Assert.Equal(1, _driver.CountInBag(MixedSeed));
    }

    [Fact]
    public void Harvest_without_room_in_bag_waits_in_overflow()
    {
        _driver.AddToBag(Flashlight, Notebook, Egg, Rice); // the shears will take the last slot
        GoToRipePlants();
        ItemData crop = PlantsByDistance[0].plantData.mainOutput;

        _driver.Tap(_driver.BarSlotOf(Shears));
        CloseHarvest().WaitFor<Widget>("throwAllAway");
        Assert.Equal(crop.id, Inventory.Overflow.Slots[0].DataId);
    }

    [Fact]
    public void Harvest_is_shown_before_full_bag_opens_in_next_place()
    {
        _driver.AddToBag(Flashlight, Notebook, Egg, Rice); // the shears will take the last slot
        int plantCount = GoToRipePlants();

        _driver.Tap(_driver.BarSlotOf(Shears)).WaitUntil(() => Plants.Count() < plantCount).FastTravelTo("Area 1").WaitFor<Widget>("ok");
        Assert.Null(_driver.Stage.Canvases.Find("throwAllAway"));
    }

    [Fact]
    public void Tapped_watering_can_skips_ripe_plant_and_waters_dry_one()
    {
        _driver.AddToBag(WateringCan).GoTo(MotherGarden);
        PlantInstance[] plants = PlantsByDistance;
        PlantInstance ripePlant = plants[0], dryPlant = plants[^1];
        foreach (PlantInstance plant in plants) plant.isWatering = plant != ripePlant;
        ripePlant.percentHarvest = 1;
        string can = _driver.BarSlotOf(WateringCan);
        _driver.Wait(RefreshSeconds);
        Assert.Null(_driver.WaitFor<ItemSlotView>(can).ToolTapped); // nothing to water

        dryPlant.isWatering = false;
        _driver.Wait(RefreshSeconds).Tap(can).WaitUntil(() => dryPlant.isWatering || ripePlant.isWatering);
        Assert.False(ripePlant.isWatering);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(5)]    // the player character is done with the nearest plant
    public void Tap_on_watering_can_and_then_on_plants_waters_nearest_and_tapped_ones(float pauseSeconds)
    {
        _driver.AddToBag(WateringCan).GoTo(MotherGarden);
        PlantInstance[] plants = PlantsByDistance;
        foreach (PlantInstance plant in plants) plant.isWatering = false;
        PlantInstance nearest = plants[0], firstTapped = plants[^1], secondTapped = plants[^2];

        _driver.Wait(RefreshSeconds).Tap(_driver.BarSlotOf(WateringCan)).Wait(pauseSeconds).TapWorld(CenterOf(firstTapped.Cell));
        _driver.Wait(seconds: 0.5f).TapWorld(CenterOf(secondTapped.Cell)).Wait(seconds: 10);
        Assert.All((PlantInstance[])[nearest, firstTapped, secondTapped], static plant => Assert.True(plant.isWatering));
    }

    [Fact]
    public void Watering_can_dropped_at_foot_of_plant_waters_it_and_not_the_one_in_front()
    {
        _driver.AddToBag(WateringCan).AddToBag(WaterSpinachSeed, 2).GoTo(MotherGarden);
        GridPoint frontCell = new(0, 0), backCell = new(0, 2);
        UseOn(WaterSpinachSeed, frontCell);
        UseOn(WaterSpinachSeed, backCell);
        _driver.WaitUntil(() => PlantAt(frontCell) is not null && PlantAt(backCell) is not null);

        _driver.Drag(_driver.BarSlotOf(WateringCan), CenterOf(backCell) - new Vector2(0, 0.2f));
        _driver.WaitUntil(() => PlantAt(frontCell)!.isWatering || PlantAt(backCell)!.isWatering);
        Assert.True(PlantAt(backCell)!.isWatering);
    }

    [Fact]
    public void Tool_dropped_on_plant_that_does_not_need_it_says_why()
    {
        _driver.AddToBag(WateringCan, Shears).GoTo(MotherGarden);
        PlantInstance plant = Plants.First();
        plant.isWatering = true;
        plant.percentHarvest = 0.9f;

        Assert.Equal(Texts.notRipe, TextAfter(() => UseOn(Shears, plant.Cell)));
        Assert.Equal(Texts.notDry, TextAfter(() => UseOn(WateringCan, plant.Cell)));
        Assert.Contains(plant, Plants);
    }

    [Fact]
    public void Tapped_watering_can_says_that_all_plants_are_wet()
    {
        _driver.AddToBag(WateringCan).GoTo(MotherGarden);
        foreach (PlantInstance plant in Plants) plant.isWatering = true;

        Assert.Equal(Texts.notDry, TextAfter(() => _driver.Tap(_driver.BarSlotOf(WateringCan))));
    }

    [Fact]
    public void Seed_is_sown_on_free_soil_nearest_to_drop()
    {
        _driver.AddToBag(WaterSpinachSeed, 4).GoTo(MotherGarden);
        CheckSown(dropPoint: CenterOf(new(1, 1)), cell: new(1, 1));
        CheckSown(dropPoint: CenterOf(new(4, 1)), cell: new(4, 1));
        CheckSown(dropPoint: CenterOf(new(6, 1)) + new Vector2(0.5f, 0), cell: new(6, 1)); // on the edge of the bed
        CheckSown(dropPoint: CenterOf(new(18, 1)), cell: new(17, 1)); // beside the mother's plants

        void CheckSown(Vector2 dropPoint, GridPoint cell) =>
            _driver.Drag(_driver.BarSlotOf(WaterSpinachSeed), dropPoint).WaitUntil(() => PlantAt(cell) is not null);
    }

    [Fact]
    public void Seed_dropped_without_free_soil_nearby_is_refused_with_reason()
    {
        _driver.AddToBag(WaterSpinachSeed, 3).GoTo(MotherGarden);
        foreach (GridPoint cell in (GridPoint[])[new(1, 1), new(4, 1)])
        {
            UseOn(WaterSpinachSeed, cell);
            _driver.WaitUntil(() => PlantAt(cell) is not null);
        }
        GridPoint betweenPlants = new(2, 1), besideBed = new(10, 1);
        var motherPumpkins = new Vector2(3.5f, 2);

        Assert.Equal(Texts.tooClose, TextAfter(() => UseOn(WaterSpinachSeed, betweenPlants)));
        Assert.Equal(Texts.noSoil, TextAfter(() => UseOn(WaterSpinachSeed, besideBed)));
        Assert.Equal(Texts.noSoil, TextAfter(() => _driver.Drag(_driver.BarSlotOf(WaterSpinachSeed), motherPumpkins)));
    }

    [Fact]
    public void Seed_dropped_on_villager_in_garden_starts_dialogue()
    {
        _driver.AddToBag(ChilliSeed).SetTime("09:30").FastTravelTo(MotherGarden);
        WorldNpcActor mother = GameDriver.Villager("Mama");
        _driver.StandBeside(mother.Position);

        Assert.Empty(TextAfter(() => _driver.Drag(_driver.BarSlotOf(ChilliSeed), GameDriver.FaceOf(mother))));
        Assert.True(_driver.CanUse("talk"));
    }

    [Theory]
    [InlineData(1100)]
    [InlineData(1920)]
    [InlineData(2560)]
    public void Item_bar_does_not_block_drops_on_lowest_ground_in_any_window(int width)
    {
        _driver.Stage.Frame.Size = new Vector2(width, 1080);
        _driver.AddToBag(ChilliSeed, 2);
        string seed = _driver.BarSlotOf(ChilliSeed);
        PlaceObject streetBed =
            _driver.Place("Area 1").layout!.things.Single(static placeObject => placeObject.picture.Name.Contains("/bed-"));
        Vector2 bedFoot = streetBed.at / WorldDrawable.DrawingUnits;
        _driver.FastTravelTo("Area 1").WalkTo(bedFoot - Vector2.UnitY);
        string hint = TextAfter(() => _driver.Drag(seed, bedFoot + new Vector2(2, 0.5f)));
        Assert.Equal(new LocalizeString(16, "Bag", "For the garden"), hint);
        Assert.Equal(2, _driver.CountInBag(ChilliSeed));

        var lowerEdge = new Vector2(13.5f, 1);
        _driver.FastTravelTo(OwnGarden).WalkTo(lowerEdge);
        UseOn(ChilliSeed, new(4, 0));
        _driver.WaitUntil(Plants.Any);
    }

    [Theory]
    [InlineData(true, false, "Cabai. Panen 4 hari lagi.")] // "Chilli. Days until harvest: 4."
    [InlineData(false, false, "Haus. Gembornya dijual Koh Afen.")] // "Thirsty. Koh Afen sells the watering can."
    [InlineData(false, true, "Sudah matang! Guntingnya dijual Koh Afen.")] // "Ripe! Koh Afen sells the shears."
    public void Tapped_plant_tells_its_state_or_who_sells_missing_tool(bool isWatered, bool isRipe, string text)
    {
        _driver.GoTo(MotherGarden);
        PlantInstance plant = Plants.First();
        plant.totalDay = 1;
        plant.isWatering = isWatered;
        if (isRipe) plant.percentHarvest = 1;

        Assert.Equal(text, TextAfterTapOn(plant));
    }

    [Fact]
    public void Tapped_ripe_plant_names_chest_with_shears_instead_of_shop()
    {
        Inventory.MomStorage.Add(ItemDatabase.CreateItem(_driver.Stage.Content.Get<ItemData>(Shears), ItemQuality.Biasa)!);
        _driver.GoTo(MotherGarden);
        PlantInstance plant = Plants.First();
        plant.percentHarvest = 1;

        Assert.Equal("Alatnya kutinggal di peti Ibu.", TextAfterTapOn(plant)); // "I left the tool in mother's chest."
    }

    [Fact]
    public void Tapped_dry_plant_does_not_name_shop_if_player_has_watering_can()
    {
        _driver.AddToBag(WateringCan).GoTo(MotherGarden);
        PlantInstance plant = Plants.First();
        plant.isWatering = false;
        plant.totalDay = 3;
        Assert.Equal("Cabai. Haus. Panen 2 hari lagi.", TextAfterTapOn(plant)); // "Chilli. Thirsty. Days until harvest: 2."
    }

    [Fact]
    public void Only_state_of_last_tapped_plant_is_shown()
    {
        _driver.GoTo(MotherGarden);
        PlantInstance[] plants = [.. Plants.Take(3)];
        foreach ((int i, PlantInstance plant) in plants.Index())
        {
            plant.isWatering = true;
            plant.totalDay = i + 1;
        }
        TextAfter(() => Array.ForEach(plants, TapPlant));
        _driver.Wait(seconds: 1.5f);
        Assert.Equal("Cabai. Panen 2 hari lagi.", _driver.FloatingText);
    }

    [Fact]
    public void Rain_waters_every_garden()
    {
        WorldGrid motherGarden = GardenOf(MotherGarden), ownGarden = GardenOf(OwnGarden);
        IItem seed = ItemDatabase.CreateItem(_driver.Stage.Content.Get<ItemData>(ChilliSeed), ItemQuality.Biasa)!;
        ownGarden.Place((PlantInstance)seed, default);
        PlantInstance[] plants = [.. motherGarden.Objects.Concat(ownGarden.Objects).Cast<PlantInstance>()];
        Array.ForEach(plants, static plant => plant.isWatering = false);
        RainTests.StartRain(_driver.Stage);
        GameEvents.RaiseTimeChanged();

        Assert.All(plants, static plant => Assert.True(plant.isWatering));
    }

    [Fact]
    public void Dried_up_plant_is_reported_next_morning()
    {
        WorldGrid garden = GardenOf(MotherGarden);
        var plant = (PlantInstance)garden.Objects.First();
        plant.health = 1;
        plant.isWatering = false;
        _driver.Sleep();

        Assert.DoesNotContain(plant, garden.Objects);
        Assert.Equal(Texts.withered, _driver.NotificationText);
    }

    /// <summary>Goes to the mother's garden with shears, and makes all plants there ripe. Returns how many there are.</summary>
    private int GoToRipePlants()
    {
        _driver.AddToBag(Shears).GoTo(MotherGarden);
        foreach (PlantInstance plant in Plants) plant.percentHarvest = 1;
        _driver.Wait(RefreshSeconds);
        return Plants.Count();
    }

    private GameDriver CloseHarvest() => _driver.Tap("ok");

    /// <summary>Drags a tool or a seed from the item bar to a cell.</summary>
    private void UseOn(string itemName, GridPoint cell) => _driver.Drag(_driver.BarSlotOf(itemName), CenterOf(cell));

    private string TextAfterTapOn(PlantInstance plant) => TextAfter(() => TapPlant(plant));
    private void TapPlant(PlantInstance plant) => _driver.TapWorld(CenterOf(plant.Cell) + new Vector2(0, 0.3f));

    /// <summary>The floating text that an action causes. Waits first until older texts are gone.</summary>
    private string TextAfter(Action action)
    {
        _driver.Wait(seconds: 5);
        action();
        _driver.Wait(seconds: 0.5f);
        return _driver.FloatingText;
    }

    private void StartNextDay()
    {
        Date tomorrow = Date.Tomorrow;
        GLOBAL.App.ToNextDay();
        _driver.WaitUntil(() => Date.Now == tomorrow && !GLOBAL.App.IsInFlow);
    }

    private WorldGrid GardenOf(string place) => SystemLocator.EnvironmentSystem.GetGrid(_driver.Place(place))!;

    private static PlantInstance? PlantAt(GridPoint cell) => Garden[GridLayer.Plant, cell] as PlantInstance;
    private static Vector2 CenterOf(GridPoint cell) => Garden.CenterOf(cell);
}
