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
    public static IEnumerator Cook(GamePlayMode gamePlayMode) =>
        Make(gamePlayMode, PropertyInteraction.Cooking, GLOBAL.CookingRecipes, null);

    /// <param name="gamePlayMode">Has the text that is shown after a failed attempt.</param>
    /// <param name="recipe">Name of the recipe. The player may know others, but lack their materials.</param>
    public static IEnumerator Craft(GamePlayMode gamePlayMode, string recipe) =>
        Make(gamePlayMode, PropertyInteraction.Crafting, GLOBAL.CraftingRecipes, Stage.Current.Content.Get<Recipe>(recipe));

    private static IEnumerator Make(GamePlayMode gamePlayMode, PropertyInteraction use, RecipeCollection recipes, Recipe? recipe)
    {
        yield return TutorialMarker.AwaitUse(use);
        gamePlayMode.Banner = "";
        AddMissingMaterials(recipe ?? GLOBAL.Player.KnownRecipes.Last(recipes.Contains));
        string? failureText = gamePlayMode.Texts.Find("missed");
        yield return Wait.For(done => UISystem.Panels.Push<RecipePanel>(book => book.SetTutorial(recipes, done, recipe, failureText)));
    }

    /// <summary>Adds the materials if any are missing. Without them, the player couldn't finish the tutorial.</summary>
    private static void AddMissingMaterials(Recipe recipe)
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        if (inventory.CollectRecipeMaterials(recipe).Any(static selection => selection.isComplete)) return;

        foreach ((ItemData itemData, int count) in recipe.allEntry[0].materials) inventory.AddGift(itemData, count);
    }
}
