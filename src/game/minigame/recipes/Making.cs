using core;
using item;

namespace minigame;

/// <summary>
/// Starts the game of cooking or crafting for a recipe. <see cref="MakingExecutor"/> is the base class of both games.
/// </summary>
public static class Making
{
    /// <summary>
    /// Loads the mini-game. The ingredients are used up when the player makes the first move. Returns false if another flow is
    /// running.
    /// </summary>
    /// <param name="recipe">A recipe for cooking or crafting.</param>
    /// <param name="variant">The chosen variant of the recipe.</param>
    /// <param name="items">The items to use up as ingredients.</param>
    /// <param name="tutorial">Set for a tutorial, otherwise null.</param>
    public static bool Begin(Recipe recipe, Recipe.AllEntry variant, IReadOnlyList<IItem> items, MakingTutorial? tutorial = null)
    {
        return GLOBAL.CookingRecipes.Contains(recipe)
            ? GLOBAL.App.LoadMiniGame<CookingExecutor>(GLOBAL.CookingScene, SetUp)
            : GLOBAL.App.LoadMiniGame<CraftingExecutor>(GLOBAL.CraftingScene, SetUp);

        void SetUp(MakingExecutor game)
        {
            game.Begun = UseIngredients;
            IRecipe gameRecipe = IRecipe.Of(recipe, variant, items);
            if (tutorial is null) game.SetRecipe(gameRecipe);
            else game.SetTutorial(gameRecipe, tutorial);
        }

        void UseIngredients()
        {
            foreach (IItem item in items.ToArray())
            {
                GameLog.Log($"release {item.Data.name}");
                ItemDatabase.ReleaseItem(item);
            }
        }
    }
}
