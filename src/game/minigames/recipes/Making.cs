using core;
using item;

namespace minigame;

/// <summary>
/// The way from a recipe to the game in which she makes it. The front door of this folder: read <see cref="MakingExecutor"/> next.
/// </summary>
public static class Making
{
    /// <summary>
    /// She goes to make it. What goes in is used up when she begins. While something else is under way nothing happens: then the
    /// answer is false.
    /// </summary>
    /// <param name="recipe">What she makes: a dish, or something for which she needs a workbench.</param>
    /// <param name="way">How.</param>
    /// <param name="pieces">What she puts in.</param>
    /// <param name="lesson">If it is one.</param>
    public static bool Begin(Recipe recipe, Recipe.AllEntry way, IReadOnlyList<IItem> pieces, MakingLesson? lesson = null)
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
