using System.Collections;
using actor;
using core;
using environment;
using item;
using minigame;
using userInterface;

namespace cutscene;

/// <summary>She makes something for the first time: a dish at her mother's stove, or a mat at the craft table.</summary>
internal static class FirstMaking
{
    public static IEnumerator Cook(GamePlayMode hands) => Make(hands, PropertyInteraction.Cooking, GLOBAL.CookingRecipes, null);

    /// <param name="hands">Who says something when she has to begin anew.</param>
    /// <param name="recipe">She knows more of them than she has things for.</param>
    public static IEnumerator Craft(GamePlayMode hands, string recipe) =>
        Make(hands, PropertyInteraction.Crafting, GLOBAL.CraftingRecipes, Stage.Current.Content.Get<Recipe>(recipe));

    private static IEnumerator Make(GamePlayMode hands, PropertyInteraction use, RecipeCollection recipes, Recipe? recipe)
    {
        yield return LessonSign.AwaitUse(use);
        hands.Banner = "";
        Provide(recipe ?? GLOBAL.Player.KnownRecipes.Last(recipes.Contains));
        string? missed = hands.Words.Find("missed");
        yield return Wait.For(done => UISystem.Panels.Push<RecipePanel>(book => book.SetTutorial(recipes, done, recipe, missed)));
    }

    /// <summary>Whatever has become of what she was given for it, there is more: she could not leave without having made it.</summary>
    private static void Provide(Recipe recipe)
    {
        InventorySystem hers = SystemLocator.InventorySystem;
        if (hers.CollectRecipeMaterials(recipe).Any(static way => way.isComplete)) return;

        foreach ((ItemData thing, int count) in recipe.allEntry[0].materials) hers.AddGift(thing, count);
    }
}
