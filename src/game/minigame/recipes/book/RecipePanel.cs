using System.Numerics;
using actor;
using audio;
using core;
using item;
using userInterface;

namespace minigame;

/// <summary>
/// The recipe book of a stove or workbench, with all recipes that the player knows for it, the easiest first. The left page lists
/// them, <see cref="RecipeInfo"/> on the right page shows the selected one, and <see cref="Making"/> starts the mini-game.
/// </summary>
public sealed class RecipePanel : ContentView
{
    private const int Columns = 2, SlotCount = 6;

    private readonly UITheme _theme;
    private readonly RecipeSlot[] _slots;
    private readonly UIButton _next, _previous;
    private readonly CloseButton _closeButton;
    private readonly GuidePin _marker;
    private readonly PageTurn _pageTurn;
    private readonly HandwrittenLabel _emptyPage;
    private RecipeInfo _info = null!;
    private Recipe[] _recipes = [];
    private bool _isKitchen;
    private int _stationTier;
    private int _page;
    private bool _hasMarker;
    private RecipeSlot? _selected;
    private MakingTutorial? _tutorial;

    public RecipePanel(UITheme theme)
    {
        _theme = theme;
        _slots = [.. Enumerable.Range(0, SlotCount).Select(index => new RecipeSlot(theme)
        {
            X = 152 + index % Columns * 384,
            Y = 232 + index / Columns * 214,
        })];
        _next = CreateCornerButton("nextPage", 1676, NextRecipePage);
        _previous = CreateCornerButton("previousPage", 124, PreRecipePage);
        _previous.Scale = new Vector2(-1, 1);
        _closeButton = new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", Anchor = Anchor.TopLeft, X = 1764, Y = 12 };
        _marker = new GuidePin(theme) { Anchor = Anchor.TopLeft, IsVisible = false };
        _pageTurn = new PageTurn(theme);
        _emptyPage = CreateTitle(RecipeTexts.NoneYet, size: 48, lineY: 404);
        Children = [theme.CreateBackdrop()];
    }

    /// <summary>Whether the player knows a recipe for this stove or workbench.</summary>
    public bool HasRecipes => _recipes.Length > 0;

    /// <summary>Opens the book at a stove or workbench.</summary>
    /// <param name="collection">The recipes for it.</param>
    /// <param name="stationTier">Its level. Recipes of a higher tier are locked.</param>
    public static void Open(RecipeCollection collection, int stationTier) =>
        UISystem.Panels.Push<RecipePanel>(book => book.Set(collection, stationTier));

    /// <summary>
    /// Fills the book with the recipes that the player knows. Locks those whose tier is above the level of the stove or
    /// workbench.
    /// </summary>
    public void Set(RecipeCollection collection, int stationTier)
    {
        _stationTier = stationTier;
        _isKitchen = collection == GLOBAL.CookingRecipes;
        _page = 0;
        IReadOnlyList<Recipe> knownRecipes = GLOBAL.Player.KnownRecipes;
        _recipes = [.. collection.Where(knownRecipes.Contains).OrderBy(static recipe => recipe.tier)];
        CreateBook();
        RefreshPage();
        if (_recipes.Length > 0) _info.Set(_recipes[0], IsUnlocked(_recipes[0]));
    }

    /// <summary>Starts a tutorial: the player can't close the book before an item has been made.</summary>
    /// <param name="collection">The recipes for this stove or workbench.</param>
    /// <param name="onComplete">Called when the player has made an item and the mini-game has closed.</param>
    /// <param name="recipe">
    /// The only recipe to offer, with a marker that points at it. All recipes are offered if it is null, or if the player doesn't know it.
    /// </param>
    /// <param name="failureText">Message after a failure, or null for the default one.</param>
    public void SetTutorial(RecipeCollection collection, Action onComplete, Recipe? recipe = null, string? failureText = null)
    {
        Set(collection, stationTier: 1);
        _tutorial = new MakingTutorial(onComplete, failureText);
        _closeButton.IsVisible = false;
        if (recipe is null || !_recipes.Contains(recipe)) return;

        _recipes = [recipe];
        _marker.X = _slots[0].X + 180;
        _marker.Y = _slots[0].Y + 210;
        _hasMarker = true;
        RefreshPage();
        _info.Set(recipe, IsUnlocked(recipe));
    }

    protected override void OnUpdate() => _marker.Point(Vector2.UnitY, Stage.Now);

    private void CreateBook()
    {
        string makeLabel = _isKitchen ? RecipeTexts.Cook : RecipeTexts.Make;
        _info = new RecipeInfo(_theme, makeLabel, StartMiniGame) { IsVisible = _recipes.Length > 0 };
        Root.Add(new ScreenPage
        {
            Align = Anchor.TopLeft,
            Children =
            [
                new Image(_theme.Picture(_isKitchen ? "book-cooking" : "book-crafting")) { X = 80, Y = 28 },
                CreateTitle(_isKitchen ? RecipeTexts.MothersRecipes : RecipeTexts.MakeItYourself, size: 80, lineY: 192),
                _emptyPage,
                .. _slots,
                _marker,
                _info,
                _next,
                _previous,
                _pageTurn,
                _closeButton,
            ],
        });
    }

    private HandwrittenLabel CreateTitle(string text, float size, float lineY) =>
        new(_theme, size, x: 148, lineY, lineHeight: 52) { Text = text, Width = 760, TextAlign = TextAlign.Center };

    private UIButton CreateCornerButton(string name, float x, Action onClick) =>
        new() { Name = name, X = x, Y = 844, Look = _theme.Look("page-corner"), Clicked = onClick };

    private void NextRecipePage() => TurnTo(_page + 1);
    private void PreRecipePage() => TurnTo(_page - 1);

    private void TurnTo(int page)
    {
        bool isForward = page > _page;
        _page = page;
        _pageTurn.Turn(isForward, RefreshPage);
        ShowCorners();
    }

    private void ShowCorners()
    {
        _previous.IsVisible = _page > 0;
        // The second page can be opened even if it is empty: then it says where to find recipes.
        _next.IsVisible = _page == 0 ? _recipes.Length > 0 : (_page + 1) * SlotCount < _recipes.Length;
    }

    private void RefreshPage()
    {
        ShowCorners();
        _marker.IsVisible = _hasMarker && _page == 0;
        _emptyPage.IsVisible = _page * SlotCount >= _recipes.Length;
        for (int i = 0; i < SlotCount; i++)
        {
            RecipeSlot slot = _slots[i];
            Recipe? recipe = _recipes.ElementAtOrDefault(_page * SlotCount + i);
            slot.IsVisible = recipe is not null;
            if (recipe is not null) slot.Set(recipe, _stationTier, () => SelectRecipe(recipe, slot));
        }
    }

    private bool IsUnlocked(Recipe recipe) => recipe.tier <= _stationTier;

    private void SelectRecipe(Recipe recipe, RecipeSlot slot)
    {
        _selected?.IsSelected = false;
        _selected = slot;
        slot.IsSelected = true;
        _info.Set(recipe, IsUnlocked(recipe));
    }

    /// <summary>Starts the mini-game. If another flow is running, the book stays open.</summary>
    private void StartMiniGame(Recipe recipe, IngredientSelection selection)
    {
        if (!Making.Begin(recipe, selection.Variant, selection.Items, _tutorial)) return;

        GLOBAL.SoundLibrary.button.PlaySound();
        GLOBAL.SoundLibrary.enterCooking.PlaySound();
    }
}
