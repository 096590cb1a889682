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

    public GoToMinigamePanel(Kit kit)
    {
        _list = new RecipeList(kit, Choose) { X = 72, Y = 72, Width = 1776, Height = 936 };
        _detail = new DetailMaterial(kit, Make) { IsVisible = false };
        _back = new BackButton(kit, () => ChangeUI(toDetail: false)) { IsVisible = false };
        Children = [kit.Shade(), new ScreenPage { Children = [_list, _detail, _back] }];
    }

    /// <param name="collection">The recipes for this stove or workbench.</param>
    /// <param name="stationTier">Its level.</param>
    public static void Open(RecipeCollection collection, int stationTier)
    {
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        Recipe[] known = [.. GLOBAL.Player.KnownRecipes.Where(collection.Contains)];
        UISystem.Panels.Push<GoToMinigamePanel>(panel => panel._list.Set(known, stationTier));
    }

    private void Choose(Recipe recipe)
    {
        _detail.SetDetail(recipe);
        ChangeUI(toDetail: true);
    }

    private void ChangeUI(bool toDetail) => (_list.IsVisible, _detail.IsVisible, _back.IsVisible) = (!toDetail, toDetail, toDetail);

    private static void Make(Recipe recipe, Picking picking)
    {
        if (Making.Begin(recipe, picking.Way, picking.Pieces)) GLOBAL.SoundLibrary.enterCooking.PlaySound();
    }
}
