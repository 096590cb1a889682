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
    /// <param name="way">The chosen variant of the recipe.</param>
    /// <param name="pieces">The items to use.</param>
    /// <param name="lesson">Set for a tutorial, otherwise null.</param>
    public static bool Begin(Recipe recipe, Recipe.AllEntry way, IReadOnlyList<IItem> pieces, MakingTutorial? lesson = null)
    {
        return GLOBAL.CookingRecipes.Contains(recipe)
            ? GLOBAL.App.LoadMiniGame<CookingExecutor>(GLOBAL.CookingScene, SetUp)
            : GLOBAL.App.LoadMiniGame<CraftingExecutor>(GLOBAL.CraftingScene, SetUp);

        void SetUp(MakingExecutor game)
        {
            game.Begun = UseUp;
            IRecipe begun = IRecipe.Of(recipe, way, pieces);
            if (lesson is null) game.SetRecipe(begun);
            else game.SetTutorial(begun, lesson);
        }

        void UseUp()
        {
            foreach (IItem piece in pieces.ToArray())
            {
                GameLog.Log($"release {piece.Data.name}");
                ItemDatabase.ReleaseItem(piece);
            }
        }
    }
}
