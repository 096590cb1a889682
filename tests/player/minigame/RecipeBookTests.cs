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
    private readonly QuietStage _quiet = new();

    public RecipeBookTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        GLOBAL.App.PlayNewGame("Ayu");
        _quiet.StepUntil(() => _quiet.Has("phone") && !GLOBAL.App.IsInFlow);
        PlayerInventory.AddItem(Get<ItemData>("Tas Gunung"), ItemQuality.Biasa);
    }

    private static InventorySystem PlayerInventory => SystemLocator.InventorySystem;

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData("Telur Dadar", "Telur, Bawang, Telur!", "Telur, Telur!, Bawang", true)] // in bag order, from two stacks
    [InlineData("Telur Dadar", "Telur, Telur, Telur!", "Telur, Telur", false)]
    [InlineData("Sup Sayur", "Wortel, Kangkung, Tomat!, Kangkung", "Kangkung, Kangkung, Tomat!", true)] // lowest item ids first
    [InlineData("Ikan Bakar", "Wader, Cabai, Cabai, Mujair", "Cabai, Wader", false)]
    public void Recipe_book_uses_each_item_only_once(string recipe, string bag, string picked, bool isComplete)
    {
        Give(bag);

        IngredientSelection selection = new IngredientSelection(Get<Recipe>(recipe).allEntry[0]).PickFrom(PlayerInventory.Bag);

        Assert.Equal((picked, isComplete), (string.Join(", ", selection.Pieces.Select(Name)), selection.IsComplete));
    }

    [Fact]
    public void Ingredient_required_by_name_does_not_also_count_as_any_of_its_type()
    {
        var sambal = new Recipe.AllEntry { materials = { [Get<ItemData>("Cabai")] = 1 }, any = { [ItemType.Sayur] = 2 }, outputs = [] };
        Give("Cabai, Tomat");
        Assert.False(new IngredientSelection(sambal).PickFrom(PlayerInventory.Bag).IsComplete);

        Give("Cabai");
        Assert.True(new IngredientSelection(sambal).PickFrom(PlayerInventory.Bag).IsComplete);
    }

    [Fact]
    public void Easy_recipes_come_first_and_those_for_a_better_stove_are_locked()
    {
        foreach (string recipe in (string[])["Soto Ayam", "Opor Ayam", "Telur Dadar"]) PlayerInventory.AddRecipe(Get<Recipe>(recipe));
        Give("Ayam, Beras, Tomat, Bawang");
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _quiet.Play(seconds: 0.5f);
        Assert.Equal((true, false, false), (_quiet.Has("Telur Dadar"), _quiet.Has("Soto Ayam"), _quiet.Has("make")));

        UISystem.Panels.Pop();
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 2);
        _quiet.Play(seconds: 0.5f);
        Click("nextPage"); // an empty page
        Assert.Equal((false, false), (_quiet.Has("Soto Ayam"), _quiet.Has("nextPage")));
        Click("previousPage");
        Click("Soto Ayam");
        Assert.Equal((true, false, true), (_quiet.Has("Soto Ayam"), _quiet.Has("Opor Ayam"), _quiet.Has("make")));
    }

    [Fact]
    public void Empty_recipe_book_and_its_last_page_tell_where_recipes_come_from()
    {
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _quiet.Play(seconds: 0.5f);
        Assert.Equal((true, false, false), (SaysWhere(), _quiet.Has("make"), _quiet.Has("nextPage")));

        UISystem.Panels.Pop();
        PlayerInventory.AddRecipe(Get<Recipe>("Telur Dadar"));
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _quiet.Play(seconds: 0.5f);
        Assert.Equal((false, true), (SaysWhere(), _quiet.Has("nextPage")));
        Click("nextPage");
        Assert.True(SaysWhere());

        bool SaysWhere() => _quiet.Stage.Canvases.Find("close")!.Canvas!.Root.Says(new LocalizeString(3, "Recipe", "NoneYet"));
    }

    [Theory]
    [InlineData("Tumis Kangkung", Locale.Indonesia)]
    [InlineData("Pepes Ikan", Locale.English)]
    public void Long_recipe_name_leaves_room_for_the_energy_gain(string dish, Locale language)
    {
        Localization.SetLocale(language);
        PlayerInventory.AddRecipe(Get<Recipe>(dish));
        RecipePanel.Open(GLOBAL.CookingRecipes, stationTier: 3);
        _quiet.Play(seconds: 0.5f);

        Element gain = _quiet.Stage.Canvases.Find("energyGain")!, heading = _quiet.Stage.Canvases.Find("needs")!;
        Assert.True(Vector2.Transform(gain.Size, gain.ToWindow).Y <= Vector2.Transform(default, heading.ToWindow).Y);
    }

    [Fact]
    public void Recipe_book_pages_through_recipes_and_their_variants()
    {
        Recipe rich = new()
        {
            name = "Sambal",
            id = 999,
            note = default,
            allEntry = [Way("Cabai"), Way("Tomat")],
        };
        Give("Tomat");
        Recipe[] others = [.. GLOBAL.CookingRecipes.Take(6)];
        foreach (Recipe recipe in (Recipe[])[rich, .. others]) PlayerInventory.AddRecipe(recipe);
        UISystem.Panels.Push<RecipePanel>(book => book.Set(new RecipeCollection { entries = [rich, .. others] }, stationTier: 1));
        _quiet.Play(seconds: 0.5f);
        Assert.Equal((false, false, true), (_quiet.Has("make"), _quiet.Has("previousPage"), _quiet.Has("nextPage")));

        Click("nextWay");
        Assert.InRange(_quiet.Stage.Canvases.Find("nextWay")!.Opacity, 0, 0.9f);
        Click("nextWay"); // there is no third variant
        Assert.True(_quiet.Has("make"));

        Click("nextPage");
        Assert.Equal((false, true, true), (_quiet.Has("nextPage"), _quiet.Has("previousPage"), _quiet.Has(others[^1].name)));
        Assert.False(_quiet.Has("Sambal"));

        Recipe.AllEntry Way(string thing) =>
            new() { materials = { [Get<ItemData>(thing)] = 1 }, outputs = new() { [Get<ItemData>("Telur Dadar")] = 1 } };
    }

    [Fact]
    public void Player_chooses_ingredients_by_hand_where_any_of_a_type_will_do()
    {
        PlayerInventory.AddRecipe(Get<Recipe>("Ikan Bakar"));
        Give("Wader, Wader, Sepat, Cabai, Telur");
        GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _quiet.Play(seconds: 0.5f);

        Click("Ikan Bakar");
        Click("Telur"); // not a fish
        Click("Wader");
        Assert.False(_quiet.Has("make"));
        Click("Sepat");
        Click("Wader"); // the recipe is complete already
        Button make = (Button)_quiet.Stage.Canvases.Find("make")!;
        make.Clicked!();
        make.Clicked!();
        _quiet.StepUntil(() => _quiet.Has("play"));
        Click("play");

        Assert.Equal(["Wader", "Telur"], PlayerInventory.BagSlots.SelectMany(static slot => slot.Items).Select(Name));
    }

    private static string Name(IItem piece) => piece.Data.name + (piece.Quality > ItemQuality.Biasa ? "!" : "");

    private void Give(string things)
    {
        foreach (string name in things.Split(", "))
        {
            PlayerInventory.AddItem(Get<ItemData>(name.TrimEnd('!')), name.EndsWith('!') ? ItemQuality.Bagus : ItemQuality.Biasa);
        }
    }

    private void Click(string name)
    {
        ((Button)_quiet.Stage.Canvases.Find(name)!).Clicked!();
        _quiet.Play(seconds: 0.5f);
    }

    private T Get<T>(string name) where T : class => _quiet.Stage.Content.Get<T>(name);
}
