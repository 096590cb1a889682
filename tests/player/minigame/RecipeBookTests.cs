using System.Numerics;
using core;
using engine.tests;
using flows;
using item;
using localization;
using userInterface;

namespace minigame.tests;

/// <summary>The recipe book: which recipes it shows, and which items it picks from the bag.</summary>
public sealed class RecipeBookTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public RecipeBookTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.CanUse("phone") && !GLOBAL.App.IsInFlow);
        PlayerInventory.AddItem(Get<ItemData>("Tas Gunung"), ItemQuality.Biasa);
    }

    private static InventorySystem PlayerInventory => SystemLocator.InventorySystem;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("Telur Dadar", "Telur, Bawang, Telur!", "Telur, Telur!, Bawang", true)] // in bag order, from two stacks
    [InlineData("Telur Dadar", "Telur, Telur, Telur!", "Telur, Telur", false)]
    [InlineData("Sup Sayur", "Wortel, Kangkung, Tomat!, Kangkung", "Kangkung, Kangkung, Tomat!", true)] // lowest item ids first
    [InlineData("Ikan Bakar", "Wader, Cabai, Cabai, Mujair", "Cabai, Wader", false)]
    public void Recipe_book_uses_each_item_only_once(string recipe, string bag, string picked, bool isComplete)
    {
        AddItems(bag);

        IngredientSelection selection = new IngredientSelection(Get<Recipe>(recipe).allEntry[0]).PickFrom(PlayerInventory.Bag);

        Assert.Equal((picked, isComplete), (string.Join(", ", selection.Items.Select(Name)), selection.IsComplete));
    }

    [Fact]
    public void Ingredient_required_by_name_does_not_also_count_as_any_of_its_type()
    {
        var sambal = new Recipe.AllEntry { materials = { [Get<ItemData>("Cabai")] = 1 }, any = { [ItemType.Sayur] = 2 }, outputs = [] };
        AddItems("Cabai, Tomat");
        Assert.False(new IngredientSelection(sambal).PickFrom(PlayerInventory.Bag).IsComplete);

        AddItems("Cabai");
        Assert.True(new IngredientSelection(sambal).PickFrom(PlayerInventory.Bag).IsComplete);
    }

    [Fact]
    public void Easy_recipes_come_first_and_those_for_a_better_stove_are_locked()
    {
        foreach (string recipe in (string[])["Soto Ayam", "Opor Ayam", "Telur Dadar"]) PlayerInventory.AddRecipe(Get<Recipe>(recipe));
        AddItems("Ayam, Beras, Tomat, Bawang");
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _testStage.Play(seconds: 0.5f);
        Assert.Equal((true, false, false), (_testStage.CanUse("Telur Dadar"), _testStage.CanUse("Soto Ayam"), _testStage.CanUse("make")));

        UISystem.Panels.Pop();
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 2);
        _testStage.Play(seconds: 0.5f);
        Click("nextPage"); // an empty page
        Assert.Equal((false, false), (_testStage.CanUse("Soto Ayam"), _testStage.CanUse("nextPage")));
        Click("previousPage");
        Click("Soto Ayam");
        Assert.Equal((true, false, true), (_testStage.CanUse("Soto Ayam"), _testStage.CanUse("Opor Ayam"), _testStage.CanUse("make")));
    }

    [Fact]
    public void Empty_recipe_book_and_its_last_page_tell_where_recipes_come_from()
    {
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _testStage.Play(seconds: 0.5f);
        Assert.Equal((true, false, false), (ShowsRecipeSourceHint(), _testStage.CanUse("make"), _testStage.CanUse("nextPage")));

        UISystem.Panels.Pop();
        PlayerInventory.AddRecipe(Get<Recipe>("Telur Dadar"));
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _testStage.Play(seconds: 0.5f);
        Assert.Equal((false, true), (ShowsRecipeSourceHint(), _testStage.CanUse("nextPage")));
        Click("nextPage");
        Assert.True(ShowsRecipeSourceHint());

        bool ShowsRecipeSourceHint() =>
            _testStage.Stage.Canvases.Find("close")!.Canvas!.Root.ShowsText(new LocalizeString(3, "Recipe", "NoneYet"));
    }

    [Theory]
    [InlineData("Tumis Kangkung", Locale.Indonesia)]
    [InlineData("Pepes Ikan", Locale.English)]
    public void Long_recipe_name_leaves_room_for_the_energy_gain(string dish, Locale language)
    {
        Localization.SetLocale(language);
        PlayerInventory.AddRecipe(Get<Recipe>(dish));
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 3);
        _testStage.Play(seconds: 0.5f);

        Element gain = _testStage.Stage.Canvases.Find("energyGain")!, heading = _testStage.Stage.Canvases.Find("ingredients")!;
        Assert.True(Vector2.Transform(gain.Size, gain.ToWindow).Y <= Vector2.Transform(default, heading.ToWindow).Y);
    }

    [Fact]
    public void Recipe_book_pages_through_recipes_and_their_variants()
    {
        Recipe withVariants = new()
        {
            name = "Sambal",
            id = 999,
            note = default,
            allEntry = [CreateVariant("Cabai"), CreateVariant("Tomat")],
        };
        AddItems("Tomat");
        Recipe[] others = [.. GLOBAL.CookingRecipes.Take(6)];
        foreach (Recipe recipe in (Recipe[])[withVariants, .. others]) PlayerInventory.AddRecipe(recipe);
        UISystem.Panels.Push<RecipePanel>(book => book.Set(new RecipeCollection { entries = [withVariants, .. others] }, stationTier: 1));
        _testStage.Play(seconds: 0.5f);
        Assert.Equal((false, false, true), (_testStage.CanUse("make"), _testStage.CanUse("previousPage"), _testStage.CanUse("nextPage")));

        Click("nextVariant");
        Assert.InRange(_testStage.Stage.Canvases.Find("nextVariant")!.Opacity, 0, 0.9f);
        Click("nextVariant"); // there is no third variant
        Assert.True(_testStage.CanUse("make"));

        Click("nextPage");
        Assert.Equal((false, true, true),
            (_testStage.CanUse("nextPage"), _testStage.CanUse("previousPage"), _testStage.CanUse(others[^1].name)));
        Assert.False(_testStage.CanUse("Sambal"));

        Recipe.AllEntry CreateVariant(string itemName) =>
            new() { materials = { [Get<ItemData>(itemName)] = 1 }, outputs = new() { [Get<ItemData>("Telur Dadar")] = 1 } };
    }

    [Fact]
    public void Player_chooses_ingredients_by_hand_where_any_of_a_type_will_do()
    {
        PlayerInventory.AddRecipe(Get<Recipe>("Ikan Bakar"));
        AddItems("Wader, Wader, Sepat, Cabai, Telur");
        GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _testStage.Play(seconds: 0.5f);

        Click("Ikan Bakar");
        Click("Telur"); // not a fish
        Click("Wader");
        Assert.False(_testStage.CanUse("make"));
        Click("Sepat");
        Click("Wader"); // the recipe is complete already
        Button make = (Button)_testStage.Stage.Canvases.Find("make")!;
        make.Clicked!();
        make.Clicked!();
        _testStage.StepUntil(() => _testStage.CanUse("play"));
        Click("play");

        Assert.Equal(["Wader", "Telur"], PlayerInventory.BagSlots.SelectMany(static slot => slot.Items).Select(Name));
    }

    private static string Name(IItem item) => item.Data.name + (item.Quality > ItemQuality.Biasa ? "!" : "");

    private void AddItems(string itemNames)
    {
        foreach (string name in itemNames.Split(", "))
        {
            PlayerInventory.AddItem(Get<ItemData>(name.TrimEnd('!')), name.EndsWith('!') ? ItemQuality.Bagus : ItemQuality.Biasa);
        }
    }

    private void Click(string name)
    {
        ((Button)_testStage.Stage.Canvases.Find(name)!).Clicked!();
        _testStage.Play(seconds: 0.5f);
    }

    private T Get<T>(string name) where T : class => _testStage.Stage.Content.Get<T>(name);
}
