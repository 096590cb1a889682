using actor;
using audio;
using core;
using item;
using userInterface;

namespace minigame;

/// <summary>
/// The other way to a dish: over a basket of things she chooses one of the recipes that she knows, and then by hand what goes in,
/// see <see cref="DetailMaterial"/>.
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

    /// <param name="collection">What can be made there.</param>
    /// <param name="stationTier">How good the stove or the workbench beside it is.</param>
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
