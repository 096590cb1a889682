using System.Numerics;
using actor;
using core;
using environment;
using item;
using localization;
using player;
using rules;
using time;

namespace journeys;

/// <summary>Gardening with watering can, shears and seeds.</summary>
public sealed class GardenTests : IDisposable
{
    private readonly GameDriver _driver = new GameDriver().BeginGame();

    public void Dispose() => _driver.Dispose();

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    private static WorldGrid Garden => SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.CurrentScene)!;
    private static IEnumerable<PlantInstance> Plants => Garden.Objects.Cast<PlantInstance>();

    [Fact]
    public void Quickly_dropped_seeds_and_watering_can_are_used_one_after_the_other()
    {
        AddToBag("Gembor");
        AddToBag("Bibit Kangkung", 4);
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 300);
        _driver.GoTo("Kebun Rumah Ibu");
        List<GridObjectItem> sownPlants = [];
        Garden.ObjectAdded += sownPlants.Add;

        GridPoint[] cells = [new(0, 0), new(2, 0), new(4, 0), new(6, 0)];
        // The second drop is too close to the first one, and no seed is left for the last one.
        GridPoint[] drops = [cells[0], new(1, 0), .. cells[2..], new(0, 2)];
        foreach (GridPoint cell in drops) _driver.Drag("bag2", CenterOf(cell));
        _driver.WaitUntil(() => sownPlants.Count == 4);
        Assert.Equal(cells, sownPlants.Select(static plant => plant.Cell));
        Assert.Equal(0, CountOf("Bibit Kangkung"));

        int wateredCount = 0;
        foreach (PlantInstance plant in sownPlants.Cast<PlantInstance>()) plant.Watered += () => wateredCount++;
        foreach (GridPoint cell in cells) _driver.Drag("bag1", CenterOf(cell));
        _driver.WaitUntil(() => wateredCount == 4);
        Assert.All(sownPlants, static plant => Assert.True(((PlantInstance)plant).isWatering));
        Assert.True(SystemLocator.SkillSystem.GetLevel(SkillType.Gardening).totalExp >= 8); // intelligence increases the experience
    }

    [Fact]
    public void Crops_ripen_if_watered_daily_and_one_never_watered_dries_up()
    {
        const string unwateredSeed = "Bibit Bayam";
        PlantData[] seeds = [.. _driver.Stage.Content.All<ItemData>().OfType<PlantData>()];
        AddToBag("Tas Gunung");
        AddToBag("Gembor");
        AddToBag("Gunting Tanaman");
        _driver.FastTravelTo("Kebun Rumah Player");
        foreach ((int i, PlantData seed) in seeds.Index())
        {
            AddToBag(seed.name);
            _driver.Drag("bag3", CenterOf(new(i % 5 * 2, i / 5 * 2 + 6))).WaitUntil(() => Plants.Count() == i + 1);
        }

        for (int day = 1; day <= seeds.Max(static seed => seed.dayGrow); day++)
        {
            GridPoint[] cells = [.. from plant in Plants where plant.Data.name != unwateredSeed select plant.Cell];
            foreach (GridPoint cell in cells)
            {
                _driver.Drag("bag1", CenterOf(cell)).WaitUntil(() => ((PlantInstance)Garden[GridLayer.Plant, cell]!).isWatering);
            }
            if (day == 2) _driver.Save("Local_0").Restart().Load("Local_0").Wait(seconds: 1);
            StartNextDay();
        }
        Assert.Equal(seeds.Length - 1, Plants.Count(static plant => plant.IsRipe));

        while (Plants.Any()) _driver.Tap("bag2").Tap("ok");
        Assert.All(seeds, static seed =>
        {
            (ItemData crop, MinMaxInt amount) = seed.harvestItem.Single();
            int count = CountOf(crop.name);
            if (seed.name == unwateredSeed) Assert.Equal(0, count);
            else Assert.InRange(count, amount.minValue, amount.maxValue);
        });
    }

    [Fact]
    public void Harvest_of_several_plants_is_shown_in_one_pop_up()
    {
        AddToBag("Gunting Tanaman");
        _driver.GoTo("Kebun Rumah Ibu");
        int plants = Plants.Count();
        foreach (PlantInstance plant in Plants) plant.percentHarvest = 1;
        _driver.Wait(seconds: 0.5f).Tap("bag1").Tap("bag1").Stage.Input.Press();
        _driver.WaitUntil(() => Plants.Count() == plants - 2).Wait(seconds: 2).Stage.Input.Release(); // a long press
        _driver.Tap("ok").Wait(seconds: 3);

        Assert.Equal((plants - 3, false), (Plants.Count(), _driver.CanUse("ok")));

        _driver.Tap("bag1").WaitUntil(() => Plants.Count() == plants - 4).Stage.Input.KeyDown(Key.D);
        _driver.FastTravelTo("Area 1").Wait(seconds: 1);
        Assert.False(_driver.CanUse("ok")); // not while the player character walks
        _driver.Stage.Input.KeyUp(Key.D);
        _driver.Wait(seconds: 0.5f);
        Assert.True(_driver.CanUse("ok")); // shown once the character stands still
    }

    [Fact]
    public void Seed_or_food_selected_by_tap_is_used_by_tapping_soil_or_player_character()
    {
        AddToBag("Bibit Kangkung");
        AddToBag("Telur Dadar");
        _driver.GoTo("Kebun Rumah Ibu");
        int plants = Plants.Count();
        GLOBAL.Player.Energy = 40;
        GridPoint bed = new(4, 2);
        string[] taps = ["bag1", "bag1", "bag1", "bag2", "bag2", "bag2", "bag1", "bag2"];
        foreach (string slot in taps) _driver.Tap(slot);
        // The food is selected. A tap on soil makes the player character walk, and ends the selection.
        _driver.TapWorld(CenterOf(bed)).WaitUntilStanding().TapWorld(GLOBAL.Player.Position + new Vector2(0, 2)).Wait(seconds: 1);
        Assert.Equal((plants, 40, 1, 1), (Plants.Count(), GLOBAL.Player.Energy, CountOf("Bibit Kangkung"), CountOf("Telur Dadar")));

        _driver.Tap("bag2").TapWorld(GLOBAL.Player.Position + new Vector2(0, 2)).Tap("bag1").TapWorld(CenterOf(bed));
        _driver.Wait(seconds: 0.3f).TapWorld(CenterOf(bed)); // an impatient second tap
        _driver.WaitUntil(() => Garden[GridLayer.Plant, bed] is not null);
        Assert.Equal((0, 0), (CountOf("Bibit Kangkung"), CountOf("Telur Dadar")));
        Assert.True(GLOBAL.Player.Energy > 40);
    }

    [Fact]
    public void Tap_on_villager_after_watering_begins_dialogue_instead_of_handing_over_the_can()
    {
        AddToBag("Gembor");
        _driver.SetTime("09:30").GoTo("Kebun Rumah Ibu").Tap("bag1").WaitUntil(static () => Plants.Any(static plant => plant.isWatering));
        _driver.WaitUntilStanding().TapWorld(GameDriver.FaceOf(GameDriver.Villager("Mama"))).WaitFor<Widget>("talk");
        Assert.True(GLOBAL.AppBlackboard["Kado Ditolak"]!.IsZero);
    }

    [Fact]
    public void Walking_away_cancels_queued_gardening_tasks()
    {
        AddToBag("Bibit Campur", 2);
        _driver.GoTo("Kebun Rumah Ibu");
        int plants = Plants.Count();
        _driver.Drag("bag1", CenterOf(new(0, 0))).Drag("bag1", CenterOf(new(4, 0)));
        _driver.Stage.Input.KeyDown(Key.D);
        _driver.Wait(seconds: 0.5f).Stage.Input.KeyUp(Key.D);
        _driver.Wait(seconds: 5);
        Assert.Equal((plants, 2), (Plants.Count(), CountOf("Bibit Campur")));

        _driver.Drag("bag1", CenterOf(new(2, 2))).WaitUntil(() => Plants.Count() > plants);
        Assert.InRange(Garden[GridLayer.Plant, new(2, 2)]!.DataId, 40, 49);
        Assert.Equal(1, CountOf("Bibit Campur"));
    }

    [Fact]
    public void Harvest_without_room_in_bag_waits_in_overflow()
    {
        string[] itemNames = ["Gunting Tanaman", "Senter", "Buku Tulis", "Telur", "Beras"];
        foreach (string itemName in itemNames) AddToBag(itemName);
        _driver.GoTo("Kebun Rumah Ibu");
        PlantInstance plant = Plants.First();
        plant.percentHarvest = 1;

        _driver.Tap("bag1").Tap("ok").WaitFor<Widget>("throwAllAway");

        Assert.Equal(plant.plantData.mainOutput.id, Inventory.Overflow.Slots[0].DataId);

        _driver.PressKeys(Key.Escape).Wait(seconds: 0.5f);
        int plants = Plants.Count();
        Plants.First().percentHarvest = 1;
        _driver.Wait(seconds: 0.5f).Tap("bag1").WaitUntil(() => Plants.Count() < plants).FastTravelTo("Area 1").WaitFor<Widget>("ok");
        Assert.Null(_driver.Stage.Canvases.Find("throwAllAway")); // the harvest is shown first
    }

    [Fact]
    public void Tapped_watering_can_skips_ripe_plant_and_waters_dry_one()
    {
        AddToBag("Gembor");
        _driver.GoTo("Kebun Rumah Ibu");
        PlantInstance[] plants = [.. Plants.OrderBy(static plant => Vector2.Distance(CenterOf(plant.Cell), GLOBAL.Player.Position))];
        (PlantInstance ripePlant, PlantInstance dryPlant) = (plants[0], plants[^1]);
        foreach (PlantInstance plant in plants) plant.isWatering = plant != ripePlant;
        ripePlant.percentHarvest = 1;
        _driver.Wait(seconds: 0.5f);
        Assert.Null(_driver.WaitFor<ItemSlotView>("bag1").ToolTapped);

        dryPlant.isWatering = false;
        _driver.Wait(seconds: 0.5f).Tap("bag1").WaitUntil(() => dryPlant.isWatering || ripePlant.isWatering);
        Assert.False(ripePlant.isWatering);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(5)]    // the player character is done with the nearest plant
    public void Tap_on_watering_can_and_then_on_plant_waters_that_plant(float pauseSeconds)
    {
        AddToBag("Gembor");
        _driver.GoTo("Kebun Rumah Ibu");
        PlantInstance[] plants = [.. Plants.OrderBy(static plant => Vector2.Distance(CenterOf(plant.Cell), GLOBAL.Player.Position))];
        foreach (PlantInstance plant in plants) plant.isWatering = false;

        _driver.Wait(seconds: 0.5f).Tap("bag1").Wait(pauseSeconds).TapWorld(CenterOf(plants[^1].Cell));
        _driver.Wait(seconds: 0.5f).TapWorld(CenterOf(plants[^2].Cell)).Wait(seconds: 10); // the player character still has the can
        Assert.Equal([true, true, true], [plants[0].isWatering, plants[^1].isWatering, plants[^2].isWatering]);
    }

    [Fact]
    public void Watering_can_dropped_at_foot_of_plant_waters_it_and_not_the_one_in_front()
    {
        AddToBag("Gembor");
        AddToBag("Bibit Kangkung", 2);
        _driver.GoTo("Kebun Rumah Ibu");
        GridPoint frontCell = new(0, 0), backCell = new(0, 2);
        foreach (GridPoint cell in (GridPoint[])[frontCell, backCell]) _driver.Drag("bag2", CenterOf(cell));
        _driver.WaitUntil(() => Garden[GridLayer.Plant, frontCell] is not null && Garden[GridLayer.Plant, backCell] is not null);

        _driver.Drag("bag1", CenterOf(backCell) - new Vector2(0, 0.2f));
        _driver.WaitUntil(() => Plants.Any(plant => plant.Cell.x == 0 && plant.isWatering));
        Assert.True(((PlantInstance)Garden[GridLayer.Plant, backCell]!).isWatering);
    }

    [Fact]
    public void Shears_and_watering_can_say_why_plant_does_not_need_them()
    {
        AddToBag("Gembor");
        AddToBag("Gunting Tanaman");
        _driver.GoTo("Kebun Rumah Ibu");
        PlantInstance plant = Plants.First();
        (plant.isWatering, plant.percentHarvest) = (true, 0.9f);

        GardeningData texts = _driver.Stage.Content.Get<GardeningData>(GardeningData.FileName);
        Assert.Equal(texts.notRipe, TextAfter(() => _driver.Drag("bag2", CenterOf(plant.Cell))));
        Assert.Equal(texts.notDry, TextAfter(() => _driver.Drag("bag1", CenterOf(plant.Cell))));
        foreach (PlantInstance other in Plants) other.isWatering = true;
        Assert.Equal(texts.notDry, TextAfter(() => _driver.Wait(seconds: 0.5f).Tap("bag1")));
        Assert.Contains(plant, Plants);

        plant.isWatering = false;
        Assert.Equal("Cabai. Haus. Panen 2 hari lagi.", TapOn(plant)); // with a can, no hint on where to buy one
    }

    [Fact]
    public void Seed_dropped_near_free_soil_is_sown_there_and_elsewhere_refused_with_reason()
    {
        AddToBag("Bibit Kangkung", 6);
        _driver.GoTo("Kebun Rumah Ibu");
        (GridPoint NearCell, float Offset, GridPoint Cell)[] drops =
        [
            (new(1, 1), 0, new(1, 1)),
            (new(4, 1), 0, new(4, 1)),
            (new(6, 1), 0.5f, new(6, 1)), // on the edge of the bed
            (new(18, 1), 0, new(17, 1)), // beside the mother's plants
        ];
        foreach ((GridPoint nearCell, float offset, GridPoint cell) in drops)
        {
            _driver.Drag("bag1", CenterOf(nearCell) + new Vector2(offset, 0)).WaitUntil(() => Garden[GridLayer.Plant, cell] is not null);
        }
        GardeningData texts = _driver.Stage.Content.Get<GardeningData>(GardeningData.FileName);
        Assert.Equal(texts.tooClose, TextAfter(() => _driver.Drag("bag1", CenterOf(new(2, 1)))));
        Assert.Equal(texts.noSoil, TextAfter(() => _driver.Drag("bag1", CenterOf(new(10, 1)))));
        Assert.Equal(texts.noSoil, TextAfter(() => _driver.Drag("bag1", new Vector2(3.5f, 2)))); // the mother's pumpkins
    }

    [Fact]
    public void Seed_dropped_on_villager_in_garden_starts_dialogue()
    {
        AddToBag("Bibit Cabai");
        _driver.SetTime("09:30").FastTravelTo("Kebun Rumah Ibu");
        WorldNpcActor mother = GameDriver.Villager("Mama");
        GLOBAL.Player.Position = mother.Position - new Vector2(2, 0);

        Assert.Empty(TextAfter(() => _driver.Drag("bag1", GameDriver.FaceOf(mother))));
        Assert.True(_driver.CanUse("talk"));
    }

    [Theory]
    [InlineData(1100)]
    [InlineData(1920)]
    [InlineData(2560)]
    public void Item_bar_does_not_block_drops_on_lowest_ground_in_any_window(int width)
    {
        _driver.Stage.Frame.Size = new Vector2(width, 1080);
        AddToBag("Bibit Cabai", 2);
        PlaceObject bed = _driver.Place("Area 1").layout!.things.Single(static placeObject => placeObject.picture.Name.Contains("/bed-"));
        Vector2 foot = bed.at / WorldDrawable.DrawingUnits;
        _driver.FastTravelTo("Area 1").WalkTo(foot - Vector2.UnitY);
        string hint = TextAfter(() => _driver.Drag("bag1", foot + new Vector2(2, 0.5f)));
        Assert.Equal((new LocalizeString(16, "Bag", "For the garden"), 2), (hint, CountOf("Bibit Cabai")));

        _driver.FastTravelTo("Kebun Rumah Player").WalkTo(new Vector2(13.5f, 1));
        _driver.Drag("bag1", CenterOf(new(4, 0))).WaitUntil(() => Plants.Any());
    }

    [Fact]
    public void Tapped_plant_tells_its_state_or_where_to_get_missing_tool()
    {
        _driver.GoTo("Kebun Rumah Ibu");
        PlantInstance plant = Plants.First();
        (plant.isWatering, plant.totalDay) = (true, 1);
        Assert.Equal("Cabai. Panen 4 hari lagi.", TapOn(plant));

        plant.isWatering = false;
        Assert.Equal("Haus. Gembornya dijual Koh Afen.", TapOn(plant));

        plant.percentHarvest = 1;
        Assert.Equal("Sudah matang! Guntingnya dijual Koh Afen.", TapOn(plant));

        Inventory.MomStorage.Add(ItemDatabase.CreateItem(_driver.Stage.Content.Get<ItemData>("Gunting Tanaman"), ItemQuality.Biasa)!);
        Assert.Equal("Alatnya kutinggal di peti Ibu.", TapOn(plant));

        PlantInstance[] growing = [.. Plants.Take(3)];
        for (int i = 0; i < growing.Length; i++) (growing[i].isWatering, growing[i].percentHarvest, growing[i].totalDay) = (true, 0, i + 1);
        TextAfter(() => Array.ForEach(growing, TapPlant));
        _driver.Wait(seconds: 1.5f);
        Assert.Equal("Cabai. Panen 2 hari lagi.", FloatingText); // only the plant that was tapped last
    }

    [Fact]
    public void Rain_waters_every_garden()
    {
        WorldGrid garden = SystemLocator.EnvironmentSystem.GetWorld(_driver.Place("Kebun Rumah Ibu"))!;
        PlantInstance[] plants = [.. garden.Objects.Cast<PlantInstance>()];
        Array.ForEach(plants, static plant => plant.isWatering = false);
        RainTests.StartRain(_driver.Stage);
        GameEvents.RaiseTimeChanged();

        Assert.All(plants, static plant => Assert.True(plant.isWatering));
    }

    [Fact]
    public void Dried_up_plant_is_reported_next_morning()
    {
        WorldGrid garden = SystemLocator.EnvironmentSystem.GetWorld(_driver.Place("Kebun Rumah Ibu"))!;
        var plant = (PlantInstance)garden.Objects.First();
        (plant.health, plant.isWatering) = (1, false);
        _driver.Sleep();

        Assert.DoesNotContain(plant, garden.Objects);
        Assert.Equal(_driver.Stage.Content.Get<GardeningData>(GardeningData.FileName).withered, _driver.NotificationText);
    }

    private string FloatingText => ((Label)_driver.Stage.Canvases.Find("overHead")!).Text;

    private string TapOn(PlantInstance plant) => TextAfter(() => TapPlant(plant));
    private void TapPlant(PlantInstance plant) => _driver.TapWorld(CenterOf(plant.Cell) + new Vector2(0, 0.3f));

    private string TextAfter(Action action)
    {
        _driver.Wait(seconds: 5);
        action();
        _driver.Wait(seconds: 0.5f);
        return FloatingText;
    }

    private void StartNextDay()
    {
        Date tomorrow = Date.Tomorrow;
        GLOBAL.App.ToNextDay();
        _driver.WaitUntil(() => Date.Now == tomorrow && !GLOBAL.App.IsInFlow);
    }

    private static Vector2 CenterOf(GridPoint cell) => Garden.area[cell].position + new Vector2(Garden.area.cellSize / 2);

    private static int CountOf(string itemName) =>
        Inventory.BagSlots.SelectMany(static slot => slot.Items).Count(item => item.Data.name == itemName);

    private void AddToBag(string itemName, int count = 1) =>
        Inventory.AddItem(_driver.Stage.Content.Get<ItemData>(itemName), ItemQuality.Biasa, count);
}
