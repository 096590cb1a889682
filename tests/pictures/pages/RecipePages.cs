/*
 * Drives the recipe book and the basket through the real panels and buttons. All page callbacks
 * end up in Open, which resets language, place and inventory before adding recipes and items. Cook
 * and OpenBasket add the panel on top, and Click then presses buttons by name to reach the wanted
 * state. Since language and inventory are shared with other pages, nothing may be added before
 * Open has run.
 */
using core;
using item;
using localization;
using minigame;
using userInterface;

namespace pictures;

/// <summary>Recipe books and the basket, with the content of the reference pictures.</summary>
internal sealed class RecipePages(Stage stage, Action<string, string> startAt)
{
    /// <summary>
    /// The names are keys of recipes in the content store, as are the names of dishes on the pages
    /// below; Click also uses them to find the button of a recipe.
    /// </summary>
    private static readonly string[] s_firstRecipes =
        ["Telur Dadar", "Tempe Orek", "Tumis Kangkung", "Ikan Bakar", "Nasi Goreng", "Soto Ayam"];

    private string[] AllDishes => [.. stage.Content.Get<RecipeCollection>("Cooking").Select(static recipe => recipe.name)];
    private static InventorySystem Inventory => SystemLocator.InventorySystem;

    public ScreenshotPage[] All =>
    [
        new("recipe-book", _ => Cook("Rumah Ibu", 1, s_firstRecipes, chosen: "Telur Dadar",
            [("Telur", 2), ("Bawang", 1), ("Tempe", 2), ("Cabai", 1)])),
        new("recipe-book-missing", _ => Cook("Warteg", 2, ["Sup Sayur", "Jus Buah", "Gado-Gado", "Bakwan Jagung", "Opor Ayam"],
            chosen: "Sup Sayur", [("Kangkung", 2), ("Pisang", 2), ("Gula Merah", 1)])),
        new("recipe-book-turning", _ => TurnPage(), Seconds: 0.08f),
        new("recipe-book-empty", _ =>
        {
            // A null choice skips the click on a recipe in Cook, so turning the page is the only
            // input.
            Cook("Warteg", 2, ["Telur Dadar"], chosen: null, []);
            Click("nextPage");
        }),
        new("recipe-book-crafting", _ =>
        {
            Open("Rumah Ibu", [], [("Sandal Sebelah", 2), ("Kaleng Penyok", 2), ("Dompet Bolong", 1)]);
            RecipePanel.Open(GLOBAL.CraftingRecipes, stationTier: 1);
            Click("Keset Sandal");
        }),
        new("recipe-book-english", _ =>
        {
            Open("Rumah Ibu", [], [("Sandal Sebelah", 2), ("Kaleng Penyok", 2), ("Dompet Bolong", 1)]);
            // Must follow Open, which sets Indonesian, and precede the panel, so that the book is
            // opened in English. Recipe names for Click stay the same in both languages.
            Localization.SetLocale(Locale.English);
            RecipePanel.Open(GLOBAL.CraftingRecipes, stationTier: 1);
            Click("Dompet Tambal");
        }),
        new("basket", _ => OpenBasket()),
        new("basket-materials", _ =>
        {
            OpenBasket();
            Click("Sup Sayur");
            Click("Tomat");
            Click("Kangkung");
        }),
        new("recipe-book-tutorial", _ =>
        {
            Open("Rumah Ibu", [], [("Sandal Sebelah", 2)]);
            // Uses Push with a setup callback instead of RecipePanel.Open, because the tutorial
            // needs its recipe and an action for its end, here an empty one.
            UISystem.Panels.Push<RecipePanel>(book =>
                book.SetTutorial(GLOBAL.CraftingRecipes, static () => { }, stage.Content.Get<Recipe>("Keset Sandal")));
        }),
    ];

    private void Open(string place, string[] recipes, (string Name, int Count)[] items)
    {
        // Set on each call because the English page changes the language for the whole game.
        Localization.SetLocale(Locale.Indonesia);
        startAt(place, "12:00");
        while (GLOBAL.App.IsInFlow) stage.StepFrames();
        // Done only once the app has left its flow. It drops what earlier pages or the start have
        // put into the inventory, so that only the recipes and items given here remain.
        Inventory.NewGame();
        foreach (string recipe in recipes) Inventory.AddRecipe(stage.Content.Get<Recipe>(recipe));
        foreach ((string name, int count) in items) Inventory.AddItem(stage.Content.Get<ItemData>(name), ItemQuality.Biasa, count);
    }

    /// <summary>
    /// The tier is passed on to the panel as the tier of the cooking station; items are the stock
    /// that decides which ingredients are at hand.
    /// </summary>
    private void Cook(string place, int tier, string[] recipes, string? chosen, (string, int)[] items)
    {
        Open(place, recipes, items);
        RecipePanel.Open(GLOBAL.CookingRecipes, tier);
        if (chosen is not null) Click(chosen);
    }

    private void OpenBasket()
    {
        // All dishes are known here, so the stock alone sets what the basket can offer.
        Open("Warteg", AllDishes,
            [("Tas Gunung", 1), ("Kangkung", 2), ("Tomat", 3), ("Cabai", 1), ("Telur", 4), ("Bawang", 2), ("Wader", 2)]);
        GoToMinigamePanel.Open(GLOBAL.CookingRecipes, stationTier: 2);
    }

    private void TurnPage()
    {
        Cook("Rumah Ibu", 3, AllDishes, chosen: null, [("Kaleng Penyok", 2)]);
        Click("nextPage");
    }

    private void Click(string name)
    {
        // Gives the panel or the previous click a frame to take effect before the button is looked
        // up. A name that is not on screen makes the lookup null and the page fails.
        stage.StepFrames();
        ((Button)stage.Canvases.Find(name)!).Clicked!.Invoke();
    }
}
