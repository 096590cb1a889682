/*
 * Shows the recipes twelve at a time in slots that are created once and refilled for each page.
 * Show stores the recipes and the station's level and opens the first page; the page buttons go
 * through MovePage to ShowPage. A tap on a slot passes its recipe to the callback from the
 * constructor.
 */
using item;
using userInterface;

namespace minigame;

/// <summary>Paged list of the recipes that the player knows.</summary>
internal sealed class RecipeList : PaperWindow
{
    private const int Columns = 4, SlotCount = 12;

    private readonly Action<Recipe> _onSelect;
    private readonly RecipeSlot[] _slots;
    private readonly Column _pages;
    private readonly Label _pageText;
    private readonly Label _emptyLabel;
    private Recipe[] _recipes = [];
    private int _stationTier;
    private int _page;

    public RecipeList(UITheme theme, Action<Recipe> onSelect) : base(theme, RecipeTexts.WhatToMake)
    {
        _onSelect = onSelect;
        _slots = [.. Enumerable.Range(0, SlotCount).Select(_ => new RecipeSlot(theme))];
        _pageText = new Label("", theme.Style("name")) { Anchor = Anchor.Center };
        _pages = new Column
        {
            Anchor = Anchor.Right,
            Spacing = 40,
            Align = Anchor.Center,
            Children =
            [
                CreatePageButton(theme, "previousPage", "back", step: -1),
                _pageText,
                CreatePageButton(theme, "nextPage", "forward", step: 1),
            ],
        };
        _emptyLabel = new Label(RecipeTexts.NoneYet, theme.Style("text")) { Anchor = Anchor.Center };
        Children =
        [
            new Grid { Columns = Columns, Spacing = 28, Children = _slots },
            _pages,
            _emptyLabel,
            new CloseButton(theme, UISystem.Panels.Pop) { Name = "close" },
        ];
    }

    /// <summary>
    /// Rounds up: 12 recipes make one page, 13 make two, and none make zero, which is how Show
    /// knows when to display the empty text.
    /// </summary>
    private int PageCount => (_recipes.Length + SlotCount - 1) / SlotCount;

    public void Show(Recipe[] recipes, int stationTier)
    {
        _recipes = recipes;
        _stationTier = stationTier;
        _pages.IsVisible = PageCount > 1;
        _emptyLabel.IsVisible = PageCount == 0;
        ShowPage(0);
    }

    private void ShowPage(int page)
    {
        _page = page;
        // Pages count from 0 in the code and from 1 for the player.
        _pageText.Text = RecipeTexts.PageOf.GetText($"{page + 1}", $"{PageCount}");
        for (int i = 0; i < SlotCount; i++)
        {
            // Yields null beyond the end, which hides the slot. With 13 recipes, the second page
            // fills its first slot from index 12 and hides the other eleven.
            Recipe? recipe = _recipes.ElementAtOrDefault(page * SlotCount + i);
            _slots[i].IsVisible = recipe is not null;
            // The variable belongs to one pass of the loop, so each slot's callback keeps its own
            // recipe.
            if (recipe is not null) _slots[i].Set(recipe, _stationTier, () => _onSelect(recipe));
        }
    }

    private void MovePage(int step)
    {
        // A step before the first page or past the last one is ignored; the list doesn't wrap
        // around.
        int page = _page + step;
        if (page >= 0 && page < PageCount) ShowPage(page);
    }

    private IconButton CreatePageButton(UITheme theme, string name, string icon, int step) =>
        new(theme, icon) { Name = name, Clicked = () => MovePage(step) };
}
