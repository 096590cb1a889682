using item;
using userInterface;

namespace minigame;

/// <summary>Paged list of the recipes that the player knows.</summary>
internal sealed class RecipeList : Panel
{
    private const int Columns = 4, Places = 12;

    private readonly Action<Recipe> _choose;
    private readonly RecipeSlot[] _cards;
    private readonly Column _pages;
    private readonly Label _pageText;
    private readonly Label _noneYet;
    private Recipe[] _recipes = [];
    private int _stationTier;
    private int _page;

    /// <param name="theme">The UI theme.</param>
    /// <param name="choose">Called with the tapped recipe.</param>
    public RecipeList(UITheme theme, Action<Recipe> choose) : base(theme, RecipeTexts.WhatToMake)
    {
        _choose = choose;
        _cards = [.. Enumerable.Range(0, Places).Select(_ => new RecipeSlot(theme))];
        _pageText = new Label("", theme.Text("name")) { Anchor = Anchor.Middle };
        _pages = new Column
        {
            Anchor = Anchor.Right,
            Spacing = 40,
            Align = Anchor.Middle,
            Children = [Turner(theme, "previousPage", "back", -1), _pageText, Turner(theme, "nextPage", "forward", 1)],
        };
        _noneYet = new Label(RecipeTexts.NoneYet, theme.Text("text")) { Anchor = Anchor.Middle };
        Children =
        [
            new Grid { Columns = Columns, Spacing = 28, Children = _cards },
            _pages,
            _noneYet,
            new CloseButton(theme, UISystem.Panels.Pop) { Name = "close" },
        ];
    }

    private int TotalPage => (_recipes.Length + Places - 1) / Places;

    public void Set(Recipe[] recipes, int stationTier)
    {
        (_recipes, _stationTier) = (recipes, stationTier);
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
            if (recipe is not null) _cards[i].Set(recipe, _stationTier, () => _choose(recipe));
        }
    }

    private void NextPage(int step)
    {
        int page = _page + step;
        if (page >= 0 && page < TotalPage) ShowPage(page);
    }

    private IconButton Turner(UITheme theme, string name, string icon, int step) =>
        new(theme, icon) { Name = name, Clicked = () => NextPage(step) };
}
