using actor;
using core;
using economy;
using engine.tests;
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
        eni.Encounter = -7;

        Apply(effect);

        Assert.Equal(value, eni.Encounter);
    }

    [Fact]
    public void Modifiers_give_coins_stats_skills_items_and_recipes()
    {
        Apply("+30 coins", "-50 coins", "+100 beauty", "+300 cooking", "3 Apel", "0 Pisang", "recipe Nasi Goreng", "recipe Nasi Goreng");

        Assert.Equal(-20, SystemLocator.EconomySystem.GetCurrency(Currency.Money)); // the caller checks the price
        Assert.Equal((1, 2),
            (SystemLocator.StatSystem.GetLevel(StatType.Beauty).level, SystemLocator.SkillSystem.GetLevel(SkillType.Cooking).level));
        Assert.Equal(["Apel", "Apel", "Apel"], Bag.Slots.SelectMany(static slot => slot.Items).Select(static item => item.Data.name));
        Assert.Single(SystemLocator.InventorySystem.KnownRecipes, static recipe => recipe.name == "Nasi Goreng");
    }

    [Theory]
    [InlineData(4000, 1000)]
    [InlineData(500, 0)]   // less than the full price
    [InlineData(-20, -20)]
    public void Payment_up_to_an_amount_never_causes_debt(int coins, int remainingCoins)
    {
        GLOBAL.Player.SetCurrency(Currency.Money, coins);
        Apply("pay up to 3000 coins");

        Assert.Equal(remainingCoins, GLOBAL.Player.GetCurrency(Currency.Money));
    }

    [Fact]
    public void Random_items_from_a_collection_are_all_of_one_kind()
    {
        Apply("4 of Makanan Awal");

        Assert.Single(Bag.Slots.SelectMany(static slot => slot.Items).GroupBy(static item => item.Data),
            static group => group.Count() == 4);
    }

    [Fact]
    public void Modifiers_change_relation_points_and_let_villagers_leave()
    {
        Apply("+10 points Bu Nina", "+5 points every villager", "-20 points Sekar",
            "+7 points every bachelor", "+1 points best bachelor", "Olivia leaves", "Olivia leaves");

        Assert.Equal([15, 0, 5, 7, 8],
            from name in (string[])["Bu Nina", "Sekar", "Dinda", "Angga", "Indra"] select Actor(name).GetLevel().totalExp);
        Assert.True(SystemLocator.ActorSystem.IsBanned(Actor("Olivia")));
    }

    [Fact]
    public void Range_of_amounts_gives_a_random_value_each_time()
    {
        var amount = _game.Parse<MinMaxInt>("2-4");

        Assert.Equal([2, 3, 4], Enumerable.Range(0, 50).Select(_ => amount.Get()).Distinct().Order());
        Assert.Equal(("2 - 4", "-3"), ($"{amount}", $"{_game.Parse<MinMaxInt>("-3")}"));
        Assert.All((string[])["", "many", "4-2", "99999999999"],
            static invalidText => Assert.Throws<FormatException>(() => MinMaxInt.Parse(invalidText)));
    }

    /// <summary><c>TestAsset</c> stands for any asset with conditions and effects, such as a quest.</summary>
    [Fact]
    public async Task Content_of_any_kind_can_have_conditions_and_effects()
    {
        using var testStage = new TestStage();
        string folder = Directory.CreateDirectory(Path.Combine(testStage.Folder, "favours")).FullName;
        File.WriteAllText(Path.Combine(folder, "all.json"), """
            [
              { "name": "Soup", "playRule": ["noon", "hearts Bu Nina 1+"], "reward": ["+30 coins", "2-4 Apel"] },
              { "name": "Sup", "playRule": ["lunchtime"], "reward": ["2 Apple"] }
            ]
            """);
        string relativeFolder = Path.GetRelativePath(TestStage.GameContentFolder, folder);

        IReadOnlyList<string> faults = await testStage.Stage.Content.AddKinds().Kind<TestAsset>(relativeFolder).Load();

        Assert.Equal(2, faults.Count);
        Assert.Contains("\"Sup\", playRule[0]: \"lunchtime\" is no condition.", faults[0]);
        Assert.Contains("\"Sup\", reward[0]: there is no \"Apple\" in items. Did you mean \"Apel\"?", faults[1]);
        TestAsset soup = testStage.Stage.Content.Get<TestAsset>("Soup");
        var nina = new ActorSearcher(ActorSearcherType.OneActor, testStage.Stage.Content.Get<ActorData>("Bu Nina"));
        Assert.Equal([new TimeRule(time.DayPhase.Noon), new ActorRelationRule(nina, 1)], soup.playRule);
        var apples = new ItemModifier(new ItemSearcher(testStage.Stage.Content.Get<ItemData>("Apel")), new MinMaxInt(2, 4));
        Assert.Equal([new CurrencyModifier(30), apples], soup.reward);
    }

    private void Apply(params string[] effects)
    {
        foreach (string effect in effects) _game.Parse<Modifier>(effect).Apply();
    }

    private IActor Actor(string name) => SystemLocator.ActorSystem.FindActor(_game.Content.Get<ActorData>(name))!;

    private sealed class TestAsset
    {
        public required string name { get; init; }
        public Rule[] playRule { get; init; } = [];
        public Modifier[] reward { get; init; } = [];
    }
}
