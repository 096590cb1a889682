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
    private const int Columns = 4, Places = 12;

    private readonly Kit _kit;
    private readonly Panel _list;
    private readonly Column _pages;
    private readonly Label _noneYet;
    private readonly RecipeSlot[] _cards;
    private readonly Label _pageText;
    private readonly DetailMaterial _detail;
    private readonly IconButton _back;
    private Recipe[] _recipes = [];
    private int _stationTier;
    private int _page;

    public GoToMinigamePanel(Kit kit)
    {
        _kit = kit;
        _cards = [.. Enumerable.Range(0, Places).Select(_ => new RecipeSlot(kit))];
        _pageText = new Label("", kit.Text("name")) { Anchor = Anchor.Middle };
        _pages = new Column
        {
            Anchor = Anchor.Right,
            Spacing = 40,
            Align = Anchor.Middle,
            Children = [Turner("previousPage", "back", -1), _pageText, Turner("nextPage", "forward", 1)],
        };
        _noneYet = new Label(RecipeTexts.NoneYet, kit.Text("text")) { Anchor = Anchor.Middle };
        _list = new Panel(kit, RecipeTexts.WhatToMake)
        {
            X = 72,
            Y = 72,
            Width = 1776,
            Height = 936,
            Children =
            [
                new Grid { Columns = Columns, Spacing = 28, Children = _cards },
                _pages,
                _noneYet,
                new CloseButton(kit, UISystem.Panels.Pop) { Name = "close" },
            ],
        };
        _detail = new DetailMaterial(kit, Make) { IsVisible = false };
        _back = new IconButton(kit, "back")
        {
            Name = "back",
            X = 28,
            Y = 28,
            Shortcut = Key.Escape,
            Clicked = () => ChangeUI(toDetail: false),
            IsVisible = false,
        };
        Children = [kit.Shade(), new ScreenPage { Children = [_list, _detail, _back] }];
    }

    /// <param name="collection">What can be made there.</param>
    /// <param name="stationTier">How good the stove or the workbench beside it is.</param>
    public static void Open(RecipeCollection collection, int stationTier)
    {
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        UISystem.Panels.Push<GoToMinigamePanel>(panel => panel.Set(collection, stationTier));
    }

    private int TotalPage => (_recipes.Length + Places - 1) / Places;

    private void Set(RecipeCollection collection, int stationTier)
    {
        _stationTier = stationTier;
        _recipes = [.. SystemLocator.InventorySystem.KnownRecipes.Where(collection.Contains)];
        (_pages.IsVisible, _noneYet.IsVisible) = (TotalPage > 1, TotalPage == 0);
        ShowPage(0);
    }

    private void ShowPage(int page)
    {
        _page = page;
        _pageText.Text = RecipeTexts.PageOf.GetText($"{page + 1}", $"{TotalPage}");
        for (int i = 0; i < Places; i++)
        {
            Recipe? recipe = _recipes.ElementAtOrDefault(page * Places + i);
            _cards[i].IsVisible = recipe is not null;
            if (recipe is not null) _cards[i].Set(recipe, _stationTier, () => Choose(recipe));
        }
    }

    private void NextPage(int step)
    {
        int page = _page + step;
        if (page >= 0 && page < TotalPage) ShowPage(page);
    }

    private void Choose(Recipe recipe)
    {
        _detail.SetDetail(recipe);
        ChangeUI(toDetail: true);
    }

    private void ChangeUI(bool toDetail) => (_list.IsVisible, _detail.IsVisible, _back.IsVisible) = (!toDetail, toDetail, toDetail);

    private IconButton Turner(string name, string icon, int step) => new(_kit, icon) { Name = name, Clicked = () => NextPage(step) };

    private static void Make(Recipe recipe, Picking picking)
    {
        if (Making.Begin(recipe, picking.Way, picking.Pieces)) GLOBAL.SoundLibrary.enterCooking.PlaySound();
    }
}
