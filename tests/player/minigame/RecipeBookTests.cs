/*
 * Drives the cooking recipe book and its ingredient picker in a running game. xUnit builds a new
 * instance for every test case, so the constructor starts a fresh game each time, and Dispose
 * shuts the stage down and checks for errors. Tests first fill the inventory through AddItems and
 * AddRecipes, then open a panel, tap elements by name and ask the stage which names can be used.
 * Two tests skip the panel and call IngredientSelection directly on the bag. Items and recipes
 * have to be added before the panel opens.
 */
using System.Numerics;
using core;
using item;
using localization;
using userInterface;

namespace minigame.tests;

/// <summary>
/// The recipe book: which recipes it shows, and which items it picks from the bag. In lists of items, an exclamation mark stands for a
/// better quality.
/// </summary>
public sealed class RecipeBookTests : IDisposable
{
    // Until a panel has opened or turned a page.
    private const float SecondsToOpen = 0.5f;

    // Dishes for the first, the second and the third stove.
    private const string Omelette = "Telur Dadar", ChickenSoup = "Soto Ayam", ChickenInCoconutMilk = "Opor Ayam";

    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;

    /// <summary>
    /// The new game needs a started program, and the inventory is filled after the flow has ended
    /// and the village is reached.
    /// </summary>
    public RecipeBookTests()
    {
        _testStage.StartProgram();
        GLOBAL.App.PlayNewGame("Ayu");
        _testStage.StepUntil(() => _testStage.IsInVillage && !GLOBAL.App.IsInFlow);
        PlayerInventory.AddItem(Get<ItemData>("Tas Gunung"), ItemQuality.Biasa);
        _input = new InputSimulator(_testStage);
    }

    private static InventorySystem PlayerInventory => SystemLocator.InventorySystem;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// Picking takes what it can and reports separately whether that is enough. In the second row
    /// two of the three eggs are taken and the third is left, but the onion is missing, so the
    /// selection is incomplete. In the last row the chilli required by name comes before the Wader,
    /// although the Wader is first in the bag.
    /// </summary>
    [Theory]
    [InlineData("Telur Dadar", "Telur, Bawang, Telur!", "Telur, Telur!, Bawang", true)] // in bag order, from two stacks
    [InlineData("Telur Dadar", "Telur, Telur, Telur!", "Telur, Telur", false)]
    [InlineData("Sup Sayur", "Wortel, Kangkung, Tomat!, Kangkung", "Kangkung, Kangkung, Tomat!", true)] // lowest item ids first
    [InlineData("Ikan Bakar", "Wader, Cabai, Cabai, Mujair", "Cabai, Wader", false)]
    public void Recipe_book_uses_each_item_only_once(string recipe, string bag, string picked, bool isComplete)
    {
        AddItems(bag);

        // allEntry[0] is the first variant of the recipe; further variants aren't tried here.
        IngredientSelection selection = new IngredientSelection(Get<Recipe>(recipe).allEntry[0]).PickFrom(PlayerInventory.Bag);

        Assert.Equal(picked, string.Join(", ", selection.Items.Select(Name)));
        Assert.Equal(isComplete, selection.IsComplete);
    }

    [Fact]
    public void Ingredient_required_by_name_does_not_also_count_as_any_of_its_type()
    {
        // Needs one chilli by name and any two vegetables. With a chilli and a tomato, the chilli
        // is used up by name and one vegetable of two remains.
        var sambal = new Recipe.AllEntry { materials = { [Get<ItemData>("Cabai")] = 1 }, any = { [ItemType.Sayur] = 2 }, outputs = [] };
        AddItems("Cabai, Tomat");
        Assert.False(new IngredientSelection(sambal).PickFrom(PlayerInventory.Bag).IsComplete);

        // The bag still holds the first two items, so it now has two chillies and a tomato: one
        // chilli by name, and the other with the tomato as the two vegetables.
        AddItems("Cabai");
        Assert.True(new IngredientSelection(sambal).PickFrom(PlayerInventory.Bag).IsComplete);
    }

    [Fact]
    public void Recipe_for_a_better_stove_is_locked()
    {
        AddRecipes(Omelette, ChickenSoup, ChickenInCoconutMilk);
        OpenRecipeBook(stoveTier: 1);
        AssertCanUse(Omelette);
        AssertCannotUse(ChickenSoup, ChickenInCoconutMilk);

        // The tier is given when the book opens, so a better stove needs a new book. The recipes
        // stay known and aren't added again.
        UISystem.Panels.Pop();
        OpenRecipeBook(stoveTier: 2);
        AssertCanUse(Omelette, ChickenSoup);
        AssertCannotUse(ChickenInCoconutMilk);
    }

    [Fact]
    public void Easy_recipes_come_first()
    {
        // Learned in the opposite order, so that the order on the page can't come from the order
        // of learning.
        AddRecipes(ChickenSoup, Omelette);
        OpenRecipeBook(stoveTier: 1);
        Assert.True(LeftEdgeOf(Omelette) < LeftEdgeOf(ChickenSoup)); // side by side in the first row

        // Transforms the element's own origin into window coordinates, which makes elements
        // comparable whatever their parents are. The soup is locked on this stove, but still has a
        // place on the page.
        float LeftEdgeOf(string recipe) => Vector2.Transform(default, _testStage.Stage.Canvases.Find(recipe)!.ToWindow).X;
    }

    [Fact]
    public void Dish_can_be_made_only_with_all_ingredients()
    {
        AddRecipes(Omelette, ChickenSoup);
        AddItems("Ayam, Beras, Tomat, Bawang"); // enough for the soup
        OpenRecipeBook(stoveTier: 2);
        // The bag has no eggs for an omelette, and a soup that could be made doesn't count until
        // it is chosen.
        AssertCannotUse("make");

        Tap(ChickenSoup);
        AssertCanUse("make");
    }

    [Fact]
    public void Empty_recipe_book_tells_where_recipes_come_from()
    {
        // No recipe was added, so the hint is already on the first page and there is nothing to
        // turn to.
        OpenRecipeBook(stoveTier: 1);
        Assert.True(ShowsRecipeSourceHint());
        AssertCannotUse("make", "nextPage");
    }

    [Fact]
    public void Last_page_of_the_recipe_book_tells_where_recipes_come_from()
    {
        // With a known recipe the hint moves to a page of its own behind the recipes, which is why
        // nextPage works here even though one recipe doesn't fill a page.
        AddRecipes(Omelette);
        OpenRecipeBook(stoveTier: 1);
        Assert.False(ShowsRecipeSourceHint());

        Tap("nextPage");
        Assert.True(ShowsRecipeSourceHint());
        AssertCannotUse(Omelette, "nextPage");
    }

    [Theory]
    [InlineData("Tumis Kangkung", Locale.Indonesia)]
    [InlineData("Pepes Ikan", Locale.English)]
    public void Long_recipe_name_leaves_room_for_the_energy_gain(string dish, Locale language)
    {
        // Set before the book opens, so that its texts are laid out in this language from the
        // start.
        Localization.SetLocale(language);
        AddRecipes(dish);
        OpenRecipeBook(stoveTier: 3);

        Element gain = _testStage.Stage.Canvases.Find("energyGain")!, heading = _testStage.Stage.Canvases.Find("ingredients")!;
        // Size is the corner opposite the origin, so this compares the lower edge of the gain with
        // the upper edge of the heading. Y grows downwards; touching edges are allowed, an overlap
        // is not.
        Assert.True(Vector2.Transform(gain.Size, gain.ToWindow).Y <= Vector2.Transform(default, heading.ToWindow).Y);
    }

    [Fact]
    public void Recipe_book_pages_through_the_recipes()
    {
        Recipe[] recipes = [.. GLOBAL.CookingRecipes.Take(7)]; // one more than a page shows
        OpenRecipeBook(recipes);
        // Indices 0 and 6 must fall on different pages, and both recipes must suit a stove of tier
        // 1, because that is what this overload opens the book with.
        AssertCanUse(recipes[0].name, "nextPage");
        AssertCannotUse(recipes[^1].name, "previousPage");

        Tap("nextPage");
        AssertCanUse(recipes[^1].name, "previousPage");
        AssertCannotUse(recipes[0].name, "nextPage");
    }

    [Fact]
    public void Recipe_book_can_be_turned_back_to_the_first_page()
    {
        AddRecipes(Omelette);
        OpenRecipeBook(stoveTier: 1);

        Tap("nextPage");
        AssertCannotUse(Omelette);

        Tap("previousPage");
        AssertCanUse(Omelette);
    }

    [Fact]
    public void Recipe_book_pages_through_the_variants_of_a_recipe()
    {
        AddItems("Tomat"); // enough for the second variant
        OpenRecipeBook(CreateSambalOfChilliOrTomato());
        // The book opens at the chilli variant, for which the tomato is of no use.
        AssertCannotUse("make");

        Tap("nextVariant");
        AssertCanUse("make");
    }

    [Fact]
    public void Button_after_the_last_variant_is_pale_and_does_nothing()
    {
        AddItems("Tomat");
        OpenRecipeBook(CreateSambalOfChilliOrTomato());

        Tap("nextVariant");
        // The bound leaves the exact shade open, but a fully opaque button fails.
        Assert.InRange(_testStage.Stage.Canvases.Find("nextVariant")!.Opacity, 0, 0.9f);

        Tap("nextVariant");
        // Going round to the first variant would ask for a chilli, which the bag doesn't have, and
        // "make" would be blocked.
        AssertCanUse("make"); // still the second variant
    }

    [Fact]
    public void Player_chooses_ingredients_by_hand_where_any_of_a_type_will_do()
    {
        const string grilledFish = "Ikan Bakar"; // needs any two fish, and a chilli
        AddRecipes(grilledFish);
        AddItems("Wader, Wader, Sepat, Cabai, Telur");
        GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 1);
        _testStage.Play(SecondsToOpen);

        Tap(grilledFish);
        Tap("Telur"); // not a fish
        // One fish of two. The chilli is never tapped: it is required by name, so it counts
        // without being chosen.
        Tap("Wader");
        AssertCannotUse("make");

        Tap("Sepat");
        Tap("Wader"); // the recipe is complete already
        Element makeButton = _testStage.Stage.Canvases.Find("make")!;
        // Tapped through the simulator and not through Tap, which would let half a second pass
        // between the two taps.
        _input.Tap(makeButton).Tap(makeButton); // the second tap is ignored
        _testStage.StepUntil(() => _testStage.CanUse("play"));
        Tap("play");

        // One Wader, the Sepat and the chilli are used up. The Wader tapped too late and the egg
        // are still there, and so nothing was taken twice.
        Assert.Equal(["Wader", "Telur"], PlayerInventory.BagSlots.SelectMany(static slot => slot.Items).Select(Name));
    }

    /// <summary>
    /// Builds a recipe with two variants that differ in their single ingredient, for the
    /// OpenRecipeBook overload that takes recipes.
    /// </summary>
    private Recipe CreateSambalOfChilliOrTomato()
    {
        return new Recipe { name = "Sambal", id = 999, note = default, allEntry = [CreateVariant("Cabai"), CreateVariant("Tomat")] };

        Recipe.AllEntry CreateVariant(string itemName) =>
            new() { materials = { [Get<ItemData>(itemName)] = 1 }, outputs = new() { [Get<ItemData>(Omelette)] = 1 } };
    }

    /// <summary>
    /// Any quality above Biasa gets the same single mark, so a Bagus egg reads "Telur!".
    /// </summary>
    private static string Name(IItem item) => item.Data.name + (item.Quality > ItemQuality.Biasa ? "!" : "");

    private void AssertCanUse(params string[] names) => Assert.All(names, name => Assert.True(_testStage.CanUse(name), name));
    /// <summary>
    /// Holds for names that are locked or disabled as well as for those on another page.
    /// </summary>
    private void AssertCannotUse(params string[] names) => Assert.All(names, name => Assert.False(_testStage.CanUse(name), name));

    /// <summary>
    /// Searches the canvas that holds the close button, so the same text elsewhere on the stage
    /// wouldn't count.
    /// </summary>
    private bool ShowsRecipeSourceHint() =>
        _testStage.Stage.Canvases.Find("close")!.Canvas!.Root.ShowsText(new LocalizeString(3, "Recipe", "NoneYet"));

    /// <summary>Opens the book with the recipes that the player knows.</summary>
    private void OpenRecipeBook(int stoveTier)
    {
        RecipePanel.Open(GLOBAL.CookingRecipes, stoveTier);
        _testStage.Play(SecondsToOpen);
    }

    /// <summary>Opens a book with only these recipes, which the player learns before.</summary>
    private void OpenRecipeBook(params Recipe[] recipes)
    {
        foreach (Recipe recipe in recipes) PlayerInventory.AddRecipe(recipe);
        UISystem.Panels.Push<RecipePanel>(book => book.Set(new RecipeCollection { entries = [.. recipes] }, stationTier: 1));
        _testStage.Play(SecondsToOpen);
    }

    private void AddRecipes(params string[] names)
    {
        foreach (string name in names) PlayerInventory.AddRecipe(Get<Recipe>(name));
    }

    /// <summary>
    /// Reads the notation of the test data: "Telur, Telur!" adds an egg of quality Biasa and one of
    /// quality Bagus. The separator is a comma with a space.
    /// </summary>
    private void AddItems(string itemNames)
    {
        foreach (string name in itemNames.Split(", "))
        {
            PlayerInventory.AddItem(Get<ItemData>(name.TrimEnd('!')), name.EndsWith('!') ? ItemQuality.Bagus : ItemQuality.Biasa);
        }
    }

    /// <summary>
    /// The element must exist, but needn't be enabled, so a tap without effect can be tested too.
    /// The wait lets a page or panel settle before the next look-up.
    /// </summary>
    private void Tap(string name)
    {
        _input.Tap(_testStage.Stage.Canvases.Find(name)!);
        _testStage.Play(SecondsToOpen);
    }

    private T Get<T>(string name) where T : class => _testStage.Stage.Content.Get<T>(name);
}
