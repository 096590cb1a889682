using System.Collections;
using actor;
using core;
using environment;
using item;
using minigame;
using userInterface;

namespace cutscene;

/// <summary>Tutorial for recipes: the player cooks at the stove, or makes something at the craft table.</summary>
internal static class RecipeTutorial
{
    public static IEnumerator Cook(GamePlayMode hands) => Make(hands, PropertyInteraction.Cooking, GLOBAL.CookingRecipes, null);

    /// <param name="hands">Has the text that is shown after a failed attempt.</param>
    /// <param name="recipe">Name of the recipe. The player may know others, but lack their materials.</param>
    public static IEnumerator Craft(GamePlayMode hands, string recipe) =>
        Make(hands, PropertyInteraction.Crafting, GLOBAL.CraftingRecipes, Stage.Current.Content.Get<Recipe>(recipe));

    private static IEnumerator Make(GamePlayMode hands, PropertyInteraction use, RecipeCollection recipes, Recipe? recipe)
    {
        yield return TutorialMarker.AwaitUse(use);
        hands.Banner = "";
        Provide(recipe ?? GLOBAL.Player.KnownRecipes.Last(recipes.Contains));
        string? missed = hands.Words.Find("missed");
        yield return Wait.For(done => UISystem.Panels.Push<RecipePanel>(book => book.SetTutorial(recipes, done, recipe, missed)));
    }

    /// <summary>Adds the materials if any are missing. Without them, the player couldn't finish the tutorial.</summary>
    private static void Provide(Recipe recipe)
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        if (hers.CollectRecipeMaterials(recipe).Any(static way => way.isComplete)) return;

        foreach ((ItemData thing, int count) in recipe.allEntry[0].materials) hers.AddGift(thing, count);
    }
}
