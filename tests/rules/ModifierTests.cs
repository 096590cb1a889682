/*
 * Tests the effects that content can name as text, such as "+30 coins", by parsing them with the
 * shared GameFixture, applying them and reading the result from the game systems. The fixture is
 * created once for the class, so the constructor resets the systems before each test to keep
 * results from leaking into the next. The last tests load a made-up asset through a stage of their
 * own, to check that conditions and effects are parsed, and their faults reported, as fields of an
 * asset.
 */
using actor;
using core;
using economy;
using flows;
using item;
using player;
using relation;
using time;

namespace rules.tests;

public sealed class ModifierTests : IClassFixture<GameFixture>
{
    private readonly GameFixture _game;

    public ModifierTests(GameFixture game)
    {
        _game = game;
        GameFixture.ResetSystems();
    }

    /// <summary>
    /// Looked up on each use, so it follows whatever the locator holds after a reset.
    /// </summary>
    private static Inventory Bag => SystemLocator.InventorySystem.Bag;

    [Theory]
    [InlineData("fact Eni = 5", 5)]
    [InlineData("fact Eni + 1", -6)]
    [InlineData("fact Eni - 1", -8)]
    [InlineData("fact Eni * 2", -14)]
    [InlineData("fact Eni / 2", -3)]
    [InlineData("fact Eni / 0", 0)]
    public void Fact_modifier_calculates_the_new_value(string effect, int value)
    {
        Fact eni = GLOBAL.AppBlackboard["Eni"]!;
        // An odd negative start shows the rounding: -7 / 2 gives -3, towards zero. Division by 0
        // gives 0 and does not throw.
        eni.Encounter = -7;

        Apply(effect);

        Assert.Equal(value, eni.Encounter);
    }

    [Fact]
    public void Coins_can_be_given_and_taken()
    {
        Apply("+30 coins", "-50 coins");

        Assert.Equal(-20, SystemLocator.EconomySystem.GetCurrency(Currency.Money)); // the caller checks the price
    }

    [Fact]
    public void Experience_raises_the_level_of_a_stat_or_skill()
    {
        Apply("+100 beauty", "+300 cooking");

        // The effects add experience, and the level follows from the total: 100 is enough for
        // level 1, 300 for level 2.
        Assert.Equal(1, SystemLocator.StatSystem.GetLevel(StatType.Beauty).level);
        Assert.Equal(2, SystemLocator.SkillSystem.GetLevel(SkillType.Cooking).level);
    }

    [Fact]
    public void Items_are_put_into_the_bag()
    {
        Apply("3 Apel", "0 Pisang");

        // Flattens the slots, so the test does not depend on how items are stacked. An amount of 0
        // is valid and adds nothing.
        Assert.Equal(["Apel", "Apel", "Apel"], Bag.Slots.SelectMany(static slot => slot.Items).Select(static item => item.Data.name));
    }

    [Fact]
    public void Recipe_that_is_given_twice_is_known_once()
    {
        Apply("recipe Nasi Goreng", "recipe Nasi Goreng");

        Assert.Single(SystemLocator.InventorySystem.KnownRecipes, static recipe => recipe.name == "Nasi Goreng");
    }

    [Theory]
    [InlineData(4000, 1000)]
    [InlineData(500, 0)]   // less than the full price
    [InlineData(-20, -20)]
    public void Payment_up_to_an_amount_never_causes_debt(int coins, int remainingCoins)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        // Takes what is there, up to 3000: 4000 leaves 1000, and 500 leaves 0. A balance of -20 is
        // neither lowered further nor raised to 0.
        Apply("pay up to 3000 coins");

        Assert.Equal(remainingCoins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Random_items_from_a_collection_are_all_of_one_kind()
    {
        Apply("4 of Makanan Awal");

        // One group of four means that the kind is drawn once per effect and not once per item.
        Assert.Single(Bag.Slots.SelectMany(static slot => slot.Items).GroupBy(static item => item.Data),
            static group => group.Count() == 4);
    }

    [Fact]
    public void Relation_points_can_go_to_one_villager_or_a_group()
    {
        // The order matters. Sekar first gets 5 and then loses 20, which stops at 0. Angga ends
        // with 7, so "every villager" leaves out the bachelors. Angga and Indra both have 7 before
        // the last effect, whose point goes to Indra.
        Apply("+10 points Bu Nina", "+5 points every villager", "-20 points Sekar", "+7 points every bachelor", "+1 points best bachelor");

        Assert.Equal(10 + 5, PointsOf("Bu Nina"));
        Assert.Equal(0, PointsOf("Sekar")); // never below 0
        Assert.Equal(5, PointsOf("Dinda"));
        Assert.Equal(7, PointsOf("Angga"));
        Assert.Equal(7 + 1, PointsOf("Indra"));

        int PointsOf(string name) => Actor(name).GetLevel().totalExp;
    }

    [Fact]
    public void Villager_can_leave_the_village()
    {
        // Leaving a second time must do no harm.
        Apply("Olivia leaves", "Olivia leaves");

        Assert.True(SystemLocator.ActorSystem.IsBanned(Actor("Olivia")));
    }

    [Fact]
    public void Range_of_amounts_gives_a_random_value_each_time()
    {
        var amount = _game.Parse<MinMaxInt>("2-4");

        // Both ends belong to the range. If the three values are equally likely, 50 draws miss one
        // of them about 5 times in a billion runs.
        Assert.Equal([2, 3, 4], Enumerable.Range(0, 50).Select(_ => amount.Get()).Distinct().Order());
    }

    /// <summary>
    /// A leading minus is a sign and not the dash of a range.
    /// </summary>
    [Theory]
    [InlineData("2-4", "2 - 4")]
    [InlineData("-3", "-3")]
    public void Amount_is_a_number_or_a_range(string text, string expected) => Assert.Equal(expected, $"{MinMaxInt.Parse(text)}");

    /// <summary>
    /// A range must not run backwards, and a number too large for an int has to end in a
    /// FormatException as well, not in an OverflowException.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("many")]
    [InlineData("4-2")]
    [InlineData("99999999999")]
    public void Invalid_amount_is_reported(string text) => Assert.Throws<FormatException>(() => MinMaxInt.Parse(text));

    [Fact]
    public async Task Content_of_any_kind_can_have_conditions_and_effects()
    {
        using var testStage = new TestStage();

        Assert.Empty(await LoadTestAssets(testStage,
            """{ "name": "Soup", "playRule": ["noon", "hearts Bu Nina 1+"], "reward": ["+30 coins", "2-4 Apel"] }"""));

        ContentStore content = testStage.Stage.Content;
        TestAsset soup = content.Get<TestAsset>("Soup");
        var nina = new ActorSearcher(ActorSearcherType.OneActor, content.Get<ActorData>("Bu Nina"));
        var apples = new ItemModifier(new ItemSearcher(content.Get<ItemData>("Apel")), new MinMaxInt(2, 4));
        // The expected objects are built by hand, so rules and modifiers must be equal by value
        // and not by reference.
        Assert.Equal([new TimeRule(time.DayPhase.Noon), new ActorRelationRule(nina, 1)], soup.playRule);
        Assert.Equal([new CurrencyModifier(30), apples], soup.reward);
    }

    [Fact]
    public async Task Invalid_condition_or_effect_is_reported_with_its_asset_and_field()
    {
        using var testStage = new TestStage();

        IReadOnlyList<string> faults =
            await LoadTestAssets(testStage, """{ "name": "Sup", "playRule": ["lunchtime"], "reward": ["2 Apple"] }""");

        // The bad condition does not stop the reading of the asset: the effect after it is
        // reported too.
        Assert.Equal(2, faults.Count);
        Assert.Contains("\"Sup\", playRule[0]: \"lunchtime\" is no condition.", faults[0]);
        Assert.Contains("\"Sup\", reward[0]: there is no \"Apple\" in items. Did you mean \"Apel\"?", faults[1]);
    }

    /// <summary>Loads the game's content together with a <see cref="TestAsset"/>. Returns the faults.</summary>
    private static async Task<IReadOnlyList<string>> LoadTestAssets(TestStage testStage, string asset)
    {
        string folder = Directory.CreateDirectory(Path.Combine(testStage.Folder, "favours")).FullName;
        File.WriteAllText(Path.Combine(folder, "all.json"), $"[{asset}]");
        // The path leads from the game's content folder to the test's own folder, so the extra
        // asset loads next to the real content that it names.
        string relativeFolder = Path.GetRelativePath(TestStage.GameContentFolder, folder);
        return await testStage.Stage.Content.AddKinds().Kind<TestAsset>(relativeFolder).Load();
    }

    private void Apply(params string[] effects)
    {
        // Each effect is applied before the next one is parsed, so later effects build on the
        // results of earlier ones.
        foreach (string effect in effects) _game.Parse<Modifier>(effect).Apply();
    }

    private IActor Actor(string name) => SystemLocator.ActorSystem.FindActor(_game.Content.Get<ActorData>(name))!;

    /// <summary>Stands for any asset with conditions and effects, such as a quest.</summary>
    private sealed class TestAsset
    {
        public required string name { get; init; }
        public Rule[] playRule { get; init; } = [];
        public Modifier[] reward { get; init; } = [];
    }
}
