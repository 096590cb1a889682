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
    public static IEnumerator Cook(PlayerTask task) =>
        Make(task, PropertyInteraction.Cooking, GLOBAL.CookingRecipes, null);

    /// <param name="task">Has the text that is shown after a failed attempt.</param>
    /// <param name="recipe">Name of the only recipe that is offered.</param>
    public static IEnumerator Craft(PlayerTask task, string recipe) =>
        Make(task, PropertyInteraction.Crafting, GLOBAL.CraftingRecipes, Stage.Current.Content.Get<Recipe>(recipe));

    private static IEnumerator Make(PlayerTask task, PropertyInteraction use, RecipeCollection recipes, Recipe? recipe)
    {
        yield return TutorialMarker.AwaitUse(use);
        task.Banner = "";
        // Without a given recipe, it is the one learned last, which the cutscene has just taught.
        AddMissingMaterials(recipe ?? GLOBAL.Player.KnownRecipes.Last(recipes.Contains));
        string? failureText = task.Texts.Find("missed");
        yield return Wait.For(done => UISystem.Panels.Push<RecipePanel>(book => book.SetTutorial(recipes, done, recipe, failureText)));
    }

    /// <summary>
    /// Adds the materials of the recipe's first variant if the player can't make any. Otherwise, the tutorial would never end.
    /// </summary>
    private static void AddMissingMaterials(Recipe recipe)
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        if (inventory.CollectRecipeMaterials(recipe).Any(static selection => selection.isComplete)) return;

        foreach ((ItemData itemData, int count) in recipe.allEntry[0].materials) inventory.AddGift(itemData, count);
    }
}
