using actor;
using chat;
using core;
using cutscene;
using economy;
using environment;
using item;
using journeys;
using minigame;
using player;
using quest;
using relation;
using rules;
using time;
using tutorial;

namespace scenes;

/// <summary>The second day of a new game: the first work, sowing and bill, and the way to bed.</summary>
public sealed class FirstEveningTests : IDisposable
{
    private readonly Play _play = new(seed: 6);
    private readonly Pupil _pupil;
    private readonly HashSet<Picture> _seenInLessons = [];

    public FirstEveningTests()
    {
        _play.BeginGame().RideTo("Area 1");
        _pupil = new Pupil(_play.Stage, () => _play.Wait(seconds: 1 / 60f));
        SystemLocator.GameClock.Set(new Time(7, 30), Date.DayOne.NextDay());
        foreach (string seen in (string[])["Pulang", "Pagi Pertama", "Soang Penjaga"]) Scenes.SetComplete(Scene(seen), Date.Now);
        Scenes.IsStoryEnabled = true;
    }

    /// <summary>Coins left after seven hours of washing dishes and a meal.</summary>
    internal static int FirstCoins => CoinsOf(hours: 7);

    private static ItemData Meal => Stage.Current.Content.Get<ItemData>("Nasi Bungkus");
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    private static int CoinsOf(int hours) => hours * Stage.Current.Content.Get<Work>("Cuci Piring").moneyMake - Meal.price.Money;

    private static string Day =>
        $"{Time.Now.hour} o'clock, {GLOBAL.Player.Energy} energy, {GLOBAL.Player.GetCurrency(Currency.Money)} coins";

    /// <summary>Text of the banner that shows the next step.</summary>
    private string? Banner => _play.Wait(seconds: 0.6f).Stage.Canvases.Find("firstStep")?.Children.OfType<Label>().Single().Text;

    public void Dispose() => _play.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void First_evening_brings_a_meal_and_seeds_and_a_bill_and_leads_to_bed(bool onlyTaps)
    {
        _pupil.OnlyTaps = onlyTaps;
        Assert.Equal(BannerOf("Breakfast"), Banner);
        _play.Knock("Warteg");
        Watch("Shift Pertama");
        Assert.Equal($"15 o'clock, {10 + Meal.energyGain} energy, {FirstCoins} coins", Day);

        _play.GoTo("Area 1");
        string message = SystemLocator.ChatSystem.Conversations[Play.Villager("Mama")].Lines[0].text;
        Assert.Contains(message, LinesOf("Shift Pertama")); // as shown in the cutscene

        _play.GoTo("Rumah Ibu").Knock("Kebun Rumah Ibu");
        Watch("Kebun Ibu");
        Assert.Equal(4, Beds.Plants.Count(static plant => plant is { isWatering: true, plantData.name: "Bibit Kangkung" }));
        Assert.Equal(["Gembor"], ItemNames);

        _play.Knock("Rumah Ibu");
        Watch("Amplop Ceria");
        Assert.True(SystemLocator.RelationSystem.Records[Play.Villager("Pak Danu")].HasMet);

        _play.See<Widget>("phone");
        Assert.Equal(BannerOf("Bed"), Banner);
        _play.At("23:59").Wait(seconds: 2);
        Assert.Equal(BannerOf("Bed"), Banner); // until the player character sleeps
        _play.Sleep().See<Widget>("phone");
        Assert.Equal((3, 6), (Date.Now.date, Time.Now.hour));
        Assert.Equal(BannerOf("Bank"), Banner);

        Scenes.SetComplete(Scene("Amplop Ceria"), Date.Now); // as if seen after midnight
        _play.At("21:00");
        Assert.Null(Banner);
    }

    [Fact]
    public void Garden_tutorial_finished_in_the_morning_leads_to_the_bank_on_the_same_day()
    {
        Scenes.SetComplete(Scene("Shift Pertama"), Date.Now);
        _play.GoTo("Rumah Ibu").Knock("Kebun Rumah Ibu");
        Watch("Kebun Ibu");
        _play.Knock("Rumah Ibu");
        Watch("Amplop Ceria");

        Assert.Equal(BannerOf("Bank"), Banner);
        Assert.True(Time.Now.IsBefore(Time._9AM), $"It is {Time.Now}.");
    }

    [Fact]
    public void Garden_tutorial_uses_seeds_and_watering_can_that_the_player_already_has()
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        foreach ((string thing, int count) in (IEnumerable<(string, int)>)[("Apel", 1), ("Gembor", 1), ("Bibit Kangkung", 6)])
        {
            hers.AddItem(_play.Stage.Content.Get<ItemData>(thing), ItemQuality.Biasa, count);
        }
        Scenes.SetComplete(Scene("Shift Pertama"), Date.Now);
        _play.GoTo("Rumah Ibu").Knock("Kebun Rumah Ibu");
        Watch("Kebun Ibu");

        Assert.Equal(4, Beds.Plants.Count(static plant => plant is { isWatering: true, plantData.name: "Bibit Kangkung" }));
        Assert.Equal(["Apel", "Gembor", "Bibit Kangkung"], ItemNames);
        Assert.Equal(2, hers.BagSlots[2].Count);
        Assert.Contains(_play.Stage.Content.Get<ItemData>("Apel").icon, _seenInLessons); // the apple is still in the item bar
    }

    [Fact]
    public void After_buying_tempe_the_next_step_leads_to_the_mother_at_any_hour()
    {
        Scenes.SetComplete(Scene("Shift Pertama"), Date.Now);
        _play.Stage.Content.Get<QuestData>("Belanjaan Ibu").Start();
        SystemLocator.InventorySystem.AddItem(_play.Stage.Content.Get<ItemData>("Tempe"), ItemQuality.Biasa);
        _play.RideTo("Area 2");
        for (int hour = 6; hour < 24; hour++)
        {
            SystemLocator.GameClock.Set(new Time(hour, 59), new Date(3, Month.Jan, 1));
            FirstStep? step = _play.Stage.Content.All<FirstStep>().FirstOrDefault(static step => step.when.AllHold());
            Assert.True(step?.place == Play.Villager("Mama").Scene, $"{Time.Now}: {step}");
        }
    }

    [Theory]
    [InlineData(7, "Coins for the tempe")]
    [InlineData(8, "Tempe counter")]
    public void Next_step_leads_to_the_tempe_only_with_enough_coins(int coins, string step)
    {
        Scenes.SetComplete(Scene("Shift Pertama"), Date.Now);
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        _play.RideTo("Toserba");
        SystemLocator.GameClock.Set(new Time(15, 0), new Date(3, Month.Jan, 1));
        Assert.Equal(BannerOf(step), Banner);
    }

    [Theory]
    [InlineData("07:30", 0, 7)]
    [InlineData("14:30", 5, 3)]
    [InlineData("19:30", 80, 3)] // the Warteg closes before the meal
    public void First_shift_gives_work_and_a_meal_at_any_hour_and_energy(string time, int energy, int hours)
    {
        SystemLocator.StatSystem.Energy = energy;
        _play.At(time).Knock("Warteg");
        Watch("Shift Pertama");
        _play.WaitUntil(() => !GLOBAL.App.IsInFlow || _play.Has("ok"));
        if (_play.Has("ok")) _play.Tap("ok");

        _play.See<Widget>("phone");
        Assert.Equal(CoinsOf(hours), GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Escape_in_a_cutscene_asks_before_quitting()
    {
        _play.Knock("Warteg").WaitUntil(static () => Scenes.Playback is not null);
        _play.Strike(Key.Escape).Tap("no").Strike(Key.Escape).Tap("yes");
        Assert.True(_play.Stage.Platform.IsQuitting);
    }

    private static IEnumerable<string> ItemNames =>
        from slot in SystemLocator.InventorySystem.BagSlots where slot.Count > 0 select slot.Items[0].Data.name;

    private GardenBeds Beds => _play.Stage.Scenes.SelectMany(static place => place.Roots)
        .Select(static thing => thing.Get<GardenBeds>()).First(static beds => beds is not null)!;

    private string BannerOf(string step) => _play.Stage.Content.Get<FirstStep>(step).banner;
    private CutsceneGraph Scene(string name) => _play.Stage.Content.Get<CutsceneGraph>(name);

    private IEnumerable<string> LinesOf(string scene) =>
        from part in Scene(scene).Script!.Parts.Values
        from line in part.ChildNodes.OfType<DialogText>()
        select (string)line.Texts;

    /// <summary>Plays a cutscene to its end: turns pages, picks the first answers, and completes all tasks.</summary>
    private void Watch(string name)
    {
        CutsceneGraph scene = Scene(name);
        _play.WaitUntil(() => Scenes.Playback?.Scene == scene);
        while (Scenes.IsPlaying)
        {
            if (PlayerBagView.OnScreen is { IsForUse: true } strip)
            {
                Picture[] seen = [.. strip.Slots.Select(static slot => slot.Thing?.Picture).OfType<Picture>()];
                Assert.Equal(seen.Distinct(), seen); // no two stacks of the same item
                _seenInLessons.UnionWith(seen);
            }
            if (!_pupil.Act()) _play.Strike(Key.D1, Key.Enter);
            _play.Wait(seconds: 0.4f);
        }
        Assert.True(Scenes.IsComplete(scene));
        _play.Wait(seconds: 1); // the screen fades in
    }
}
