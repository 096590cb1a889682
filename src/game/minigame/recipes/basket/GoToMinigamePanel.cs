using actor;
using audio;
using core;
using item;
using userInterface;

namespace minigame;

/// <summary>
/// The basket beside a stove or workbench, an alternative to the recipe book: the player chooses a known recipe, and then the
/// ingredients in <see cref="DetailMaterial"/>.
/// </summary>
public sealed class GoToMinigamePanel : ContentView
{
    private readonly RecipeList _list;
    private readonly DetailMaterial _detail;
    private readonly BackButton _back;

    public GoToMinigamePanel(UITheme theme)
    {
        _list = new RecipeList(theme, SelectRecipe) { X = 72, Y = 72, Width = 1776, Height = 936 };
        _detail = new DetailMaterial(theme, StartMiniGame) { IsVisible = false };
        _back = new BackButton(theme, () => ChangeUI(toDetail: false)) { IsVisible = false };
        Children = [theme.CreateBackdrop(), new ScreenPage { Children = [_list, _detail, _back] }];
    }

    /// <summary>Opens the basket of a stove or workbench.</summary>
    /// <param name="collection">The recipes for it.</param>
    /// <param name="stationTier">Its level. Recipes of a higher tier are locked.</param>
    public static void Open(RecipeCollection collection, int stationTier)
    {
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        Recipe[] knownRecipes = [.. GLOBAL.Player.KnownRecipes.Where(collection.Contains)];
        UISystem.Panels.Push<GoToMinigamePanel>(panel => panel._list.Show(knownRecipes, stationTier));
    }

    private void SelectRecipe(Recipe recipe)
    {
        _detail.SetDetail(recipe);
        ChangeUI(toDetail: true);
    }

    /// <summary>Shows the ingredients of a recipe, or the list of recipes.</summary>
    private void ChangeUI(bool toDetail)
    {
        _list.IsVisible = !toDetail;
        _detail.IsVisible = toDetail;
        _back.IsVisible = toDetail;
    }

    private static void StartMiniGame(Recipe recipe, IngredientSelection selection)
    {
        if (Making.Begin(recipe, selection.Variant, selection.Items)) GLOBAL.SoundLibrary.enterCooking.PlaySound();
    }
}
