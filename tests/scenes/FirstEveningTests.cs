/*
 * Plays through the opening day in a driven game and checks what the player is left with: time,
 * energy, coins, bag contents and the banner that names the next step. The constructor sets up the
 * morning after the first day with the earlier cutscenes completed. Each test then plays cutscenes
 * through the helpers at the end of the class, or marks them complete to skip ahead. The helpers
 * enter the place where a cutscene starts and hand it to one shared CutscenePlayer, which calls
 * back to CheckItemBar on the way. Results are read from static accessors, which only make sense
 * once the constructor has begun a game.
 */
using actor;
using chat;
using core;
using cutscene;
using economy;
using environment;
using item;
using minigame;
using player;
using quest;
using relation;
using rules;
using time;
using tutorial;

namespace scenes;

/// <summary>
/// The player's first whole day, after the arrival on the evening before: breakfast, the first shift, the garden tutorial, the first
/// bill, and the way to bed.
/// </summary>
public sealed class FirstEveningTests : IDisposable
{
    private const string FirstShift = "Shift Pertama", GardenTutorial = "Kebun Ibu", FirstBill = "Amplop Ceria";
    private const string Apple = "Apel", WateringCan = "Gembor", Seed = "Bibit Kangkung";

    // Number of plants that the garden tutorial sows and waters.
    private const int PlantCount = 4;

    // Energy at which a shift ends, as in WorkMiniGameUI.
    private const int TiredEnergy = 10;

    private readonly GameDriver _driver = new();
    private readonly CutscenePlayer _cutscenePlayer;
    /// <summary>
    /// Collects icons from the item bars that CheckItemBar sees, so that a test can still ask about
    /// them after the bar has closed.
    /// </summary>
    private readonly HashSet<Picture> _tutorialItemIcons = [];

    /// <summary>
    /// The order matters: the clock is set first because the completions are stamped with Date.Now,
    /// and the story is enabled last so that the three earlier cutscenes already count as seen by
    /// then.
    /// </summary>
    public FirstEveningTests()
    {
        _driver.BeginGame().FastTravelTo("Area 1");
        _cutscenePlayer = new CutscenePlayer(_driver) { BeforeMove = CheckItemBar };
        SystemLocator.GameClock.Set(new Time(7, 30), Date.DayOne.NextDay());
        foreach (string completed in (string[])["Pulang", "Pagi Pertama", "Soang Penjaga"])
        {
            Cutscenes.SetComplete(Cutscene(completed), Date.Now);
        }
        Cutscenes.IsStoryEnabled = true;
    }

    /// <summary>Coins left after seven hours of washing dishes and a meal.</summary>
    internal static int FirstCoins => CoinsAfter(hours: 7);

    private static ItemData Meal => Stage.Current.Content.Get<ItemData>("Nasi Bungkus");
    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>
    /// Pay and price come from the game content, so the expected balance follows a change of
    /// either. With a pay of 10 an hour and a meal at 15, seven hours would leave 7 * 10 - 15 = 55
    /// coins.
    /// </summary>
    private static int CoinsAfter(int hours) => hours * Stage.Current.Content.Get<Work>("Cuci Piring").moneyMake - Meal.price.Money;

    /// <summary>
    /// One text for all three values lets a single failed comparison show them together. Minutes
    /// are left out, so 15:00 and 15:59 look alike.
    /// </summary>
    private static string CurrentState =>
        $"{Time.Now.hour} o'clock, {GLOBAL.Player.Energy} energy, {GLOBAL.Player.GetCurrency(Currency.Money)} coins";

    public void Dispose() => _driver.Dispose();

    [Fact]
    public void First_step_of_the_day_leads_to_breakfast() => Assert.Equal(BannerOf("Breakfast"), ReadBanner());

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void First_shift_lasts_until_three_and_pays_for_a_meal(bool onlyTaps)
    {
        // Has to be set before the cutscene is played; both kinds of input must lead to the same
        // result.
        _cutscenePlayer.OnlyTaps = onlyTaps;
        PlayFirstShift();

        // The meal comes after the shift has used up the energy, so its gain is added to the 10
        // that are left.
        Assert.Equal($"15 o'clock, {TiredEnergy + Meal.energyGain} energy, {FirstCoins} coins", CurrentState);
    }

    [Fact]
    public void Message_received_in_the_first_shift_is_on_the_phone_afterwards()
    {
        PlayFirstShift();
        _driver.GoTo("Area 1");

        // The message is compared with the dialogue in the cutscene's script rather than with a
        // fixed text, so rewording the script doesn't break the test.
        string message = SystemLocator.ChatSystem.Conversations[GameDriver.Villager("Mama")].Lines[0].text;
        Assert.Contains(message, LinesOf(FirstShift));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Garden_tutorial_leaves_watered_plants_and_the_watering_can(bool onlyTaps)
    {
        _cutscenePlayer.OnlyTaps = onlyTaps;
        Cutscenes.SetComplete(Cutscene(FirstShift), Date.Now);
        PlayGardenTutorial();

        Assert.Equal(PlantCount, WateredPlantCount);
        // The whole bag is compared, so a seed left over from the tutorial would fail here too.
        Assert.Equal([WateringCan], ItemNames);
    }

    [Fact]
    public void First_bill_leads_to_bed_until_the_player_character_has_slept()
    {
        foreach (string seen in (string[])[FirstShift, GardenTutorial]) Cutscenes.SetComplete(Cutscene(seen), Date.Now);
        _driver.SetTime("18:00");
        PlayFirstBill();
        _driver.WaitForVillage();
        Assert.True(SystemLocator.RelationSystem.Records[GameDriver.Villager("Pak Danu")].HasMet); // he brings the bill
        Assert.Equal(BannerOf("Bed"), ReadBanner());

        // The next step stays the same after midnight.
        _driver.SetTime("23:59").Wait(seconds: 2);
        Assert.Equal(BannerOf("Bed"), ReadBanner());

        // In the morning, the next step leads to the bank.
        _driver.Sleep().WaitForVillage();
        Assert.Equal((3, 6), (Date.Now.date, Time.Now.hour));
        Assert.Equal(BannerOf("Bank"), ReadBanner());
    }

    [Fact]
    public void Bill_seen_after_midnight_leads_to_bed_only_once()
    {
        foreach (string seen in (string[])[FirstShift, GardenTutorial, FirstBill]) Cutscenes.SetComplete(Cutscene(seen), Date.Now);
        _driver.FastTravelTo("Rumah Ibu").Sleep().WaitForVillage();
        Cutscenes.SetComplete(Cutscene(FirstBill), Date.Now); // after midnight, it counts as seen on the next day

        // On the evening of the day on which the bill counts as seen, a step that went by that
        // date alone would send the player to bed again, although the night is already over.
        _driver.SetTime("21:00");
        Assert.Null(ReadBanner());
    }

    [Fact]
    public void Garden_tutorial_finished_in_the_morning_leads_to_the_bank_on_the_same_day()
    {
        Cutscenes.SetComplete(Cutscene(FirstShift), Date.Now);
        PlayGardenTutorial();
        PlayFirstBill();

        Assert.Equal(BannerOf("Bank"), ReadBanner());
        // The day starts at 7:30 in the constructor, so the tutorial and the bill together must
        // take less than an hour and a half of game time.
        Assert.True(Time.Now.IsBefore(Time._9AM), $"It is {Time.Now}.");
    }

    [Fact]
    public void Garden_tutorial_uses_seeds_and_watering_can_that_the_player_already_has()
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        // The slots fill in this order, on which the list of names and the slot index below
        // depend. Six seeds go in and four are sown, so two remain in the third slot.
        foreach ((string itemName, int count) in (IEnumerable<(string, int)>)[(Apple, 1), (WateringCan, 1), (Seed, PlantCount + 2)])
        {
            inventory.AddItem(_driver.Stage.Content.Get<ItemData>(itemName), ItemQuality.Biasa, count);
        }
        Cutscenes.SetComplete(Cutscene(FirstShift), Date.Now);
        PlayGardenTutorial();

        Assert.Equal(PlantCount, WateredPlantCount);
        Assert.Equal([Apple, WateringCan, Seed], ItemNames);
        Assert.Equal(2, inventory.BagSlots[2].Count);
        Assert.Contains(_driver.Stage.Content.Get<ItemData>(Apple).icon, _tutorialItemIcons); // the apple was still in the item bar
    }

    [Fact]
    public void After_buying_tempe_the_next_step_leads_to_the_mother_at_any_hour()
    {
        Cutscenes.SetComplete(Cutscene(FirstShift), Date.Now);
        _driver.Stage.Content.Get<QuestData>("Belanjaan Ibu").Start();
        SystemLocator.InventorySystem.AddItem(_driver.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        _driver.FastTravelTo("Area 2");
        // Tries the last minute of each hour, from 6:59 to 23:59. The first step in content order
        // whose conditions hold must lead to the scene where the mother is at that time; the
        // message tells the hour that failed.
        for (int hour = 6; hour < 24; hour++)
        {
            SystemLocator.GameClock.Set(new Time(hour, 59), new Date(3, Month.Jan, 1));
            FirstStep? step = _driver.Stage.Content.All<FirstStep>().FirstOrDefault(static step => step.when.AllHold());
            Assert.True(step?.place == GameDriver.Villager("Mama").Scene, $"{Time.Now}: {step}");
        }
    }

    [Theory]
    [InlineData(7, "Coins for the tempe")]
    [InlineData(8, "Tempe counter")] // 8 is its price
    public void Next_step_leads_to_the_tempe_only_with_enough_coins(int coins, string step)
    {
        Cutscenes.SetComplete(Cutscene(FirstShift), Date.Now);
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        _driver.FastTravelTo("Toserba");
        SystemLocator.GameClock.Set(new Time(15, 0), new Date(3, Month.Jan, 1));
        Assert.Equal(BannerOf(step), ReadBanner());
    }

    /// <summary>
    /// The second case starts with 5 energy, already below the 10 at which a shift ends, and still
    /// expects three paid hours. CoinsAfter deducts the meal in each case, also in the late one.
    /// </summary>
    [Theory]
    [InlineData("07:30", 0, 7)]
    [InlineData("14:30", 5, 3)]
    [InlineData("19:30", 80, 3)] // the Warteg closes before the meal
    public void First_shift_gives_work_and_a_meal_at_any_hour_and_energy(string time, int energy, int hours)
    {
        SystemLocator.StatSystem.Energy = energy;
        _driver.SetTime(time);
        PlayFirstShift();
        _driver.WaitForVillage();
        Assert.Equal(CoinsAfter(hours), GLOBAL.Player.GetCurrency(Currency.Money));
    }

    /// <summary>
    /// Gives one name for each filled slot, in slot order. An item split over two slots is
    /// therefore listed twice and fails a comparison with a list of single names.
    /// </summary>
    private static IEnumerable<string> ItemNames =>
        from slot in SystemLocator.InventorySystem.BagSlots where slot.Count > 0 select slot.Items[0].Data.name;

    /// <summary>
    /// Searches the loaded scenes for the garden beds, so it works wherever the player is, and
    /// throws if there are none. An empty place in the beds is null, which the pattern doesn't
    /// match.
    /// </summary>
    private int WateredPlantCount => _driver.Stage.Scenes.SelectMany(static scene => scene.Roots)
        .Select(static root => root.Get<GardenBeds>()).First(static beds => beds is not null)!
        .Plants.Count(static plant => plant is { isWatering: true, plantData.name: Seed });

    private string BannerOf(string step) => _driver.Stage.Content.Get<FirstStep>(step).banner;
    private CutsceneGraph Cutscene(string name) => _driver.Stage.Content.Get<CutsceneGraph>(name);

    /// <summary>
    /// Looks only at the direct children of each part, so a line nested deeper in the script isn't
    /// found.
    /// </summary>
    private IEnumerable<string> LinesOf(string cutscene) =>
        from part in Cutscene(cutscene).Script!.Parts.Values
        from line in part.ChildNodes.OfType<DialogText>()
        select (string)line.Texts;

    /// <summary>Text of the banner that shows the next step, or null if there is none.</summary>
    private string? ReadBanner()
    {
        _driver.Wait(seconds: 0.6f); // the game updates it every half second
        // A missing canvas gives null, which tests use as "no next step". A canvas with no label
        // or with several throws instead.
        return _driver.Stage.Canvases.Find("firstStep")?.Children.OfType<Label>().Single().Text;
    }

    private void PlayFirstShift()
    {
        _driver.TapDoor("Warteg");
        PlayCutscene(FirstShift);
    }

    private void PlayGardenTutorial()
    {
        // Goes through the house to reach the garden door, and leaves the player in the garden
        // when the cutscene is over.
        _driver.GoTo("Rumah Ibu").TapDoor("Kebun Rumah Ibu");
        PlayCutscene(GardenTutorial);
    }

    /// <summary>Enters the mother's house, where the bill arrives.</summary>
    private void PlayFirstBill()
    {
        // Needs a door of this name in the current scene. It is found both from Area 1, where the
        // constructor puts the player, and from the garden, where PlayGardenTutorial ends.
        _driver.TapDoor("Rumah Ibu");
        PlayCutscene(FirstBill);
    }

    private void PlayCutscene(string name)
    {
        _cutscenePlayer.Play(Cutscene(name));
        _driver.Wait(seconds: 1); // the screen fades in
    }

    /// <summary>Checks that the item bar of a tutorial shows no two stacks of the same item, and collects its icons.</summary>
    private void CheckItemBar()
    {
        // Called through BeforeMove during any cutscene, so it has to ignore moments when no bag
        // is on screen or the bag isn't part of a tutorial.
        if (PlayerBagView.OnScreen is not { IsUsageTutorial: true } itemBar) return;

        Picture[] icons = [.. itemBar.Slots.Select(static slot => slot.ItemPicture?.Picture).OfType<Picture>()];
        // Distinct drops repeats, so the icons A, B, A would be compared with A, B and fail. Slots
        // without a picture were left out before, or several empty ones would count as repeats.
        Assert.Equal(icons.Distinct(), icons);
        _tutorialItemIcons.UnionWith(icons);
    }
}
