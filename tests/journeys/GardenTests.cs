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
    private readonly Play _play = new Play().BeginGame();

    public void Dispose() => _play.Dispose();

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    private static WorldGrid Garden => SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.CurrentScene)!;
    private static IEnumerable<PlantInstance> Plants => Garden.Objects.Cast<PlantInstance>();

    [Fact]
    public void Quickly_dropped_seeds_and_watering_can_are_used_one_after_the_other()
    {
        Give("Gembor");
        Give("Bibit Kangkung", 4);
        SystemLocator.StatSystem.AddStat(StatType.Intelligence, 300);
        _play.GoTo("Kebun Rumah Ibu");
        List<GridObjectItem> sown = [];
        Garden.ObjectAdded += sown.Add;

        GridPoint[] cells = [new(0, 0), new(2, 0), new(4, 0), new(6, 0)];
        // The second drop is too close to the first one, and no seed is left for the last one.
        GridPoint[] drops = [cells[0], new(1, 0), .. cells[2..], new(0, 2)];
        foreach (GridPoint cell in drops) _play.Drag("bag2", MiddleOf(cell));
        _play.WaitUntil(() => sown.Count == 4);
        Assert.Equal(cells, sown.Select(static plant => plant.Cell));
        Assert.Equal(0, CountOf("Bibit Kangkung"));

        int watered = 0;
        foreach (PlantInstance plant in sown.Cast<PlantInstance>()) plant.Watered += () => watered++;
        foreach (GridPoint cell in cells) _play.Drag("bag1", MiddleOf(cell));
        _play.WaitUntil(() => watered == 4);
        Assert.All(sown, static plant => Assert.True(((PlantInstance)plant).isWatering));
        Assert.True(SystemLocator.SkillSystem.GetLevel(SkillType.Gardening).totalExp >= 8); // intelligence increases the experience
    }

    [Fact]
    public void Crops_ripen_if_watered_daily_and_one_never_watered_dries_up()
    {
        const string forgotten = "Bibit Bayam";
        PlantData[] seeds = [.. _play.Stage.Content.All<ItemData>().OfType<PlantData>()];
        Give("Tas Gunung");
        Give("Gembor");
        Give("Gunting Tanaman");
        _play.RideTo("Kebun Rumah Player");
        foreach ((int i, PlantData seed) in seeds.Index())
        {
            Give(seed.name);
            _play.Drag("bag3", MiddleOf(new(i % 5 * 2, i / 5 * 2 + 6))).WaitUntil(() => Plants.Count() == i + 1);
        }

        for (int day = 1; day <= seeds.Max(static seed => seed.dayGrow); day++)
        {
            GridPoint[] cells = [.. from plant in Plants where plant.Data.name != forgotten select plant.Cell];
            foreach (GridPoint cell in cells)
            {
                _play.Drag("bag1", MiddleOf(cell)).WaitUntil(() => ((PlantInstance)Garden[GridLayer.Plant, cell]!).isWatering);
            }
            if (day == 2) _play.Save("Local_0").Restart().Load("Local_0").Wait(seconds: 1);
            SleepHere();
        }
        Assert.Equal(seeds.Length - 1, Plants.Count(static plant => plant.IsRipe));

        while (Plants.Any()) _play.Tap("bag2").Tap("ok");
        Assert.All(seeds, static seed =>
        {
            (ItemData crop, MinMaxInt amount) = seed.harvestItem.Single();
            int count = CountOf(crop.name);
            if (seed.name == forgotten) Assert.Equal(0, count);
            else Assert.InRange(count, amount.minValue, amount.maxValue);
        });
    }

    [Fact]
    public void Harvest_of_several_plants_is_shown_in_one_pop_up()
    {
        Give("Gunting Tanaman");
        _play.GoTo("Kebun Rumah Ibu");
        int plants = Plants.Count();
        foreach (PlantInstance plant in Plants) plant.percentHarvest = 1;
        _play.Wait(seconds: 0.5f).Tap("bag1").Tap("bag1").Stage.Input.Press();
        _play.WaitUntil(() => Plants.Count() == plants - 2).Wait(seconds: 2).Stage.Input.Release(); // a long press
        _play.Tap("ok").Wait(seconds: 3);

        Assert.Equal((plants - 3, false), (Plants.Count(), _play.Has("ok")));

        _play.Tap("bag1").WaitUntil(() => Plants.Count() == plants - 4).Stage.Input.KeyDown(Key.D);
        _play.RideTo("Area 1").Wait(seconds: 1);
        Assert.False(_play.Has("ok")); // not while the player character walks
        _play.Stage.Input.KeyUp(Key.D);
        _play.Wait(seconds: 0.5f);
        Assert.True(_play.Has("ok")); // shown once the character stands still
    }

    [Fact]
    public void Seed_or_food_selected_by_tap_is_used_by_tapping_soil_or_player_character()
    {
        Give("Bibit Kangkung");
        Give("Telur Dadar");
        _play.GoTo("Kebun Rumah Ibu");
        int plants = Plants.Count();
        GLOBAL.Player.Energy = 40;
        GridPoint bed = new(4, 2);
        string[] reading = ["bag1", "bag1", "bag1", "bag2", "bag2", "bag2", "bag1", "bag2"];
        foreach (string thing in reading) _play.Tap(thing);
        _play.TapWorld(MiddleOf(bed)).Stand().TapWorld(GLOBAL.Player.Position + new Vector2(0, 2)).Wait(seconds: 1); // only walks
        Assert.Equal((plants, 40, 1, 1), (Plants.Count(), GLOBAL.Player.Energy, CountOf("Bibit Kangkung"), CountOf("Telur Dadar")));

        _play.Tap("bag2").TapWorld(GLOBAL.Player.Position + new Vector2(0, 2)).Tap("bag1").TapWorld(MiddleOf(bed));
        _play.Wait(seconds: 0.3f).TapWorld(MiddleOf(bed)); // an impatient second tap
        _play.WaitUntil(() => Garden[GridLayer.Plant, bed] is not null);
        Assert.Equal((0, 0), (CountOf("Bibit Kangkung"), CountOf("Telur Dadar")));
        Assert.True(GLOBAL.Player.Energy > 40);
    }

    [Fact]
    public void Tap_on_villager_after_watering_begins_dialogue_instead_of_handing_over_the_can()
    {
        Give("Gembor");
        _play.At("09:30").GoTo("Kebun Rumah Ibu").Tap("bag1").WaitUntil(static () => Plants.Any(static plant => plant.isWatering));
        _play.Stand().TapWorld(Play.FaceOf(Play.Villager("Mama"))).See<Widget>("talk");
        Assert.True(GLOBAL.AppBlackboard["Kado Ditolak"]!.IsZero);
    }

    [Fact]
    public void Walking_away_cancels_queued_garden_chores()
    {
        Give("Bibit Campur", 2);
        _play.GoTo("Kebun Rumah Ibu");
        int plants = Plants.Count();
        _play.Drag("bag1", MiddleOf(new(0, 0))).Drag("bag1", MiddleOf(new(4, 0)));
        _play.Stage.Input.KeyDown(Key.D);
        _play.Wait(seconds: 0.5f).Stage.Input.KeyUp(Key.D);
        _play.Wait(seconds: 5);
        Assert.Equal((plants, 2), (Plants.Count(), CountOf("Bibit Campur")));

        _play.Drag("bag1", MiddleOf(new(2, 2))).WaitUntil(() => Plants.Count() > plants);
        Assert.InRange(Garden[GridLayer.Plant, new(2, 2)]!.DataId, 40, 49);
        Assert.Equal(1, CountOf("Bibit Campur"));
    }

    [Fact]
    public void Harvest_without_room_in_bag_waits_in_overflow()
    {
        string[] things = ["Gunting Tanaman", "Senter", "Buku Tulis", "Telur", "Beras"];
        foreach (string thing in things) Give(thing);
        _play.GoTo("Kebun Rumah Ibu");
        PlantInstance plant = Plants.First();
        plant.percentHarvest = 1;

        _play.Tap("bag1").Tap("ok").See<Widget>("throwAllAway");

        Assert.Equal(plant.plantData.mainOutput.id, Inventory.Overflow.Slots[0].DataId);

        _play.Strike(Key.Escape).Wait(seconds: 0.5f);
        int plants = Plants.Count();
        Plants.First().percentHarvest = 1;
        _play.Wait(seconds: 0.5f).Tap("bag1").WaitUntil(() => Plants.Count() < plants).RideTo("Area 1").See<Widget>("ok");
        Assert.Null(_play.Stage.Canvases.Find("throwAllAway")); // the harvest is shown first
    }

    [Fact]
    public void Tapped_watering_can_skips_ripe_plant_and_waters_dry_one()
    {
        Give("Gembor");
        _play.GoTo("Kebun Rumah Ibu");
        PlantInstance[] plants = [.. Plants.OrderBy(static plant => Vector2.Distance(MiddleOf(plant.Cell), GLOBAL.Player.Position))];
        (PlantInstance ripe, PlantInstance thirsty) = (plants[0], plants[^1]);
        foreach (PlantInstance plant in plants) plant.isWatering = plant != ripe;
        ripe.percentHarvest = 1;
        _play.Wait(seconds: 0.5f);
        Assert.Null(_play.See<ItemSlotView>("bag1").Use);

        thirsty.isWatering = false;
        _play.Wait(seconds: 0.5f).Tap("bag1").WaitUntil(() => thirsty.isWatering || ripe.isWatering);
        Assert.False(ripe.isWatering);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(5)]    // the player character is done with the nearest plant
    public void Tap_on_watering_can_and_then_on_plant_waters_that_plant(float pauseSeconds)
    {
        Give("Gembor");
        _play.GoTo("Kebun Rumah Ibu");
        PlantInstance[] plants = [.. Plants.OrderBy(static plant => Vector2.Distance(MiddleOf(plant.Cell), GLOBAL.Player.Position))];
        foreach (PlantInstance plant in plants) plant.isWatering = false;

        _play.Wait(seconds: 0.5f).Tap("bag1").Wait(pauseSeconds).TapWorld(MiddleOf(plants[^1].Cell));
        _play.Wait(seconds: 0.5f).TapWorld(MiddleOf(plants[^2].Cell)).Wait(seconds: 10); // the player character still has the can
        Assert.Equal([true, true, true], [plants[0].isWatering, plants[^1].isWatering, plants[^2].isWatering]);
    }

    [Fact]
    public void Watering_can_dropped_at_foot_of_plant_waters_it_and_not_the_one_in_front()
    {
        Give("Gembor");
        Give("Bibit Kangkung", 2);
        _play.GoTo("Kebun Rumah Ibu");
        GridPoint before = new(0, 0), behind = new(0, 2);
        foreach (GridPoint cell in (GridPoint[])[before, behind]) _play.Drag("bag2", MiddleOf(cell));
        _play.WaitUntil(() => Garden[GridLayer.Plant, before] is not null && Garden[GridLayer.Plant, behind] is not null);

        _play.Drag("bag1", MiddleOf(behind) - new Vector2(0, 0.2f));
        _play.WaitUntil(() => Plants.Any(plant => plant.Cell.x == 0 && plant.isWatering));
        Assert.True(((PlantInstance)Garden[GridLayer.Plant, behind]!).isWatering);
    }

    [Fact]
    public void Shears_and_watering_can_say_why_plant_does_not_need_them()
    {
        Give("Gembor");
        Give("Gunting Tanaman");
        _play.GoTo("Kebun Rumah Ibu");
        PlantInstance plant = Plants.First();
        (plant.isWatering, plant.percentHarvest) = (true, 0.9f);

        GardeningData words = _play.Stage.Content.Get<GardeningData>(GardeningData.Only);
        Assert.Equal(words.notRipe, TextAfter(() => _play.Drag("bag2", MiddleOf(plant.Cell))));
        Assert.Equal(words.notDry, TextAfter(() => _play.Drag("bag1", MiddleOf(plant.Cell))));
        foreach (PlantInstance other in Plants) other.isWatering = true;
        Assert.Equal(words.notDry, TextAfter(() => _play.Wait(seconds: 0.5f).Tap("bag1")));
        Assert.Contains(plant, Plants);

        plant.isWatering = false;
        Assert.Equal("Cabai. Haus. Panen 2 hari lagi.", TapOn(plant)); // with a can, no hint on where to buy one
    }

    [Fact]
    public void Seed_dropped_near_free_soil_is_sown_there_and_elsewhere_refused_with_reason()
    {
        Give("Bibit Kangkung", 6);
        _play.GoTo("Kebun Rumah Ibu");
        (GridPoint Near, float Beside, GridPoint Cell)[] drops =
        [
            (new(1, 1), 0, new(1, 1)),
            (new(4, 1), 0, new(4, 1)),
            (new(6, 1), 0.5f, new(6, 1)), // on the edge of the bed
            (new(18, 1), 0, new(17, 1)), // beside the mother's plants
        ];
        foreach ((GridPoint near, float beside, GridPoint cell) in drops)
        {
            _play.Drag("bag1", MiddleOf(near) + new Vector2(beside, 0)).WaitUntil(() => Garden[GridLayer.Plant, cell] is not null);
        }
        GardeningData words = _play.Stage.Content.Get<GardeningData>(GardeningData.Only);
        Assert.Equal(words.tooClose, TextAfter(() => _play.Drag("bag1", MiddleOf(new(2, 1)))));
        Assert.Equal(words.noSoil, TextAfter(() => _play.Drag("bag1", MiddleOf(new(10, 1)))));
        Assert.Equal(words.noSoil, TextAfter(() => _play.Drag("bag1", new Vector2(3.5f, 2)))); // the mother's pumpkins
    }

    [Fact]
    public void Seed_dropped_on_villager_in_garden_starts_dialogue()
    {
        Give("Bibit Cabai");
        _play.At("09:30").RideTo("Kebun Rumah Ibu");
        WorldNpcActor mother = Play.Villager("Mama");
        GLOBAL.Player.Position = mother.Position - new Vector2(2, 0);

        Assert.Empty(TextAfter(() => _play.Drag("bag1", Play.FaceOf(mother))));
        Assert.True(_play.Has("talk"));
    }

    [Theory]
    [InlineData(1100)]
    [InlineData(1920)]
    [InlineData(2560)]
    public void Item_bar_does_not_block_drops_on_lowest_ground_in_any_window(int width)
    {
        _play.Stage.Frame.Size = new Vector2(width, 1080);
        Give("Bibit Cabai", 2);
        PlaceObject bed = _play.Place("Area 1").layout!.things.Single(static thing => thing.picture.Name.Contains("/bed-"));
        Vector2 foot = bed.at / WorldDrawable.DrawingUnits;
        _play.RideTo("Area 1").WalkTo(foot - Vector2.UnitY);
        string answer = TextAfter(() => _play.Drag("bag1", foot + new Vector2(2, 0.5f)));
        Assert.Equal((new LocalizeString(16, "Bag", "For the garden"), 2), (answer, CountOf("Bibit Cabai")));

        _play.RideTo("Kebun Rumah Player").WalkTo(new Vector2(13.5f, 1)).Drag("bag1", MiddleOf(new(4, 0))).WaitUntil(() => Plants.Any());
    }

    [Fact]
    public void Tapped_plant_tells_its_state_or_where_to_get_missing_tool()
    {
        _play.GoTo("Kebun Rumah Ibu");
        PlantInstance plant = Plants.First();
        (plant.isWatering, plant.totalDay) = (true, 1);
        Assert.Equal("Cabai. Panen 4 hari lagi.", TapOn(plant));

        plant.isWatering = false;
        Assert.Equal("Haus. Gembornya dijual Koh Afen.", TapOn(plant));

        plant.percentHarvest = 1;
        Assert.Equal("Sudah matang! Guntingnya dijual Koh Afen.", TapOn(plant));

        Inventory.MomStorage.Add(ItemDatabase.CreateItem(_play.Stage.Content.Get<ItemData>("Gunting Tanaman"), ItemQuality.Biasa)!);
        Assert.Equal("Alatnya kutinggal di peti Ibu.", TapOn(plant));

        PlantInstance[] growing = [.. Plants.Take(3)];
        for (int i = 0; i < growing.Length; i++) (growing[i].isWatering, growing[i].percentHarvest, growing[i].totalDay) = (true, 0, i + 1);
        TextAfter(() => Array.ForEach(growing, TapPlant));
        _play.Wait(seconds: 1.5f);
        Assert.Equal("Cabai. Panen 2 hari lagi.", OverHead); // only the plant that was tapped last
    }

    [Fact]
    public void Rain_waters_every_garden()
    {
        WorldGrid garden = SystemLocator.EnvironmentSystem.GetWorld(_play.Place("Kebun Rumah Ibu"))!;
        PlantInstance[] plants = [.. garden.Objects.Cast<PlantInstance>()];
        Array.ForEach(plants, static plant => plant.isWatering = false);
        RainTests.LetItPour(_play.Stage);
        GameEvents.RaiseTimeChanged();

        Assert.All(plants, static plant => Assert.True(plant.isWatering));
    }

    [Fact]
    public void Dried_up_plant_is_reported_next_morning()
    {
        WorldGrid garden = SystemLocator.EnvironmentSystem.GetWorld(_play.Place("Kebun Rumah Ibu"))!;
        var plant = (PlantInstance)garden.Objects.First();
        (plant.health, plant.isWatering) = (1, false);
        _play.Sleep();

        Assert.DoesNotContain(plant, garden.Objects);
        Assert.Equal(_play.Stage.Content.Get<GardeningData>(GardeningData.Only).withered, _play.News);
    }

    private string OverHead => ((Label)_play.Stage.Canvases.Find("overHead")!).Text;

    private string TapOn(PlantInstance plant) => TextAfter(() => TapPlant(plant));
    private void TapPlant(PlantInstance plant) => _play.TapWorld(MiddleOf(plant.Cell) + new Vector2(0, 0.3f));

    private string TextAfter(Action move)
    {
        _play.Wait(seconds: 5);
        move();
        _play.Wait(seconds: 0.5f);
        return OverHead;
    }

    private void SleepHere()
    {
        Date tomorrow = Date.Tomorrow;
        GLOBAL.App.ToNextDay();
        _play.WaitUntil(() => Date.Now == tomorrow && !GLOBAL.App.IsInFlow);
    }

    private static Vector2 MiddleOf(GridPoint cell) => Garden.area[cell].position + new Vector2(Garden.area.cellSize / 2);

    private static int CountOf(string thing) =>
        Inventory.BagSlots.SelectMany(static slot => slot.Items).Count(piece => piece.Data.name == thing);

    private void Give(string thing, int count = 1) =>
        Inventory.AddItem(_play.Stage.Content.Get<ItemData>(thing), ItemQuality.Biasa, count);
}
