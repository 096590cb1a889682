/*
 * Keeps one recipe, one of its variants and an IngredientSelection with the items picked so far,
 * and draws the note and the bag from them. SetDetail has to run before the page is used, since
 * recipe and selection are null until then. It goes to ShowPage, which starts a fresh selection,
 * and on to Refresh, which rebuilds the lines and tiles. A tap on a tile reaches UseItem, which
 * picks an item and refreshes again. The make button hands the current recipe and selection to the
 * callback given to the constructor.
 */
using core;
using item;
using userInterface;

namespace minigame;

/// <summary>
/// Lets the player choose the ingredients for a recipe. The note on the left lists what is needed; ingredients that require a
/// certain item are filled in already. Tapping a stack in the bag adds one of its items to the first line that needs it.
/// </summary>
internal sealed class DetailMaterial : ScreenPage
{
    private const float PaleOpacity = 0.5f;

    // Layout of the note: the list starts below the name, and ends above the comment and the button. The bag is as high as the
    // note, and needs the least height.
    private const float ListY = 270, SpaceBelowList = 220, MinPaperHeight = 640;

    private readonly UITheme _theme;
    private readonly Image _paper;
    private readonly PaperWindow _bag;
    private readonly HandwrittenLabel _name;
    private readonly Image _icon = new() { X = 560, Y = 40, Width = 240, Height = 240 };
    private readonly HandwrittenLabel _note;
    private readonly Column _materials = new() { X = 60, Y = ListY };
    private readonly Grid _stacks = new() { X = 24, Columns = 5, Spacing = 16 };
    private readonly TextButton _makeButton;
    private readonly IconButton _nextVariantButton;
    private Recipe _recipe = null!;
    private IngredientSelection _selection = null!;
    private int _variantIndex;

    public DetailMaterial(UITheme theme, Action<Recipe, IngredientSelection> onMake)
    {
        // Has to be set before CreateMakeButton is called, because that method reads the field.
        _theme = theme;
        _name = new HandwrittenLabel(theme, size: 84, x: 60, lineY: 150, lineHeight: 96) { MaxWidth = 480 };
        _note = new HandwrittenLabel(theme, size: 42, x: 60, lineY: 0, lineHeight: 50) { MaxWidth = 380 };
        // The lambda reads both fields at the time of the click, so it passes the recipe and
        // selection shown then, although both are still null here.
        _makeButton = CreateMakeButton(() => onMake(_recipe, _selection));
        _nextVariantButton = new IconButton(theme, "forward")
        {
            Name = "nextVariant",
            X = 700,
            Y = 300,
            Clicked = () => ShowPage(_variantIndex + 1),
        };
        _paper = new Image(theme.Picture("note-butter"))
        {
            Anchor = Anchor.Left,
            X = 72,
            Width = 864,
            Children = [_name, _icon, _note, _materials, _nextVariantButton, _makeButton],
        };
        _bag = new PaperWindow(theme, RecipeTexts.ChooseMaterials, "bag")
        {
            Anchor = Anchor.Right,
            X = -72,
            Width = 864,
            Children = [_stacks],
        };
        Children = [_paper, _bag];
    }

    public void SetDetail(Recipe recipe)
    {
        _recipe = recipe;
        _name.Text = recipe.Name;
        _icon.Source = recipe.Icon;
        _note.Text = recipe.note;
        _makeButton.Text = GLOBAL.CookingRecipes.Contains(recipe) ? RecipeTexts.Cook : RecipeTexts.Make;
        _nextVariantButton.IsVisible = recipe.allEntry.Length > 1;
        ShowPage(0);
    }

    /// <summary>Shows a variant of the recipe, and resets the choice of items.</summary>
    private void ShowPage(int index)
    {
        // Wraps around, so that one forward button reaches all variants: with three of them, index
        // 3 becomes 0 again. A recipe without variants would fail here with a division by zero.
        _variantIndex = index % _recipe.allEntry.Length;
        _selection = new IngredientSelection(_recipe.allEntry[_variantIndex]).PickSpecificItemsFrom(SystemLocator.InventorySystem.Bag);
        Refresh();
    }

    private void Refresh()
    {
        _materials.Children = [.. _selection.Ingredients.Select(CreateLine)];
        _stacks.Children = [.. SystemLocator.InventorySystem.Bag.Stacks.Select(CreateTile)];
        _makeButton.IsEnabled = _selection.IsComplete;
        // Both heights follow the number of lines, each 104 high. Three lines end at 270 + 312 =
        // 582 and give a height of 802; a single line would give 594, so the minimum of 640
        // applies.
        float listEnd = ListY + _materials.Children.Count * MaterialSlot.FixedHeight;
        _note.Y = listEnd + 16;
        float height = MathF.Max(MinPaperHeight, listEnd + SpaceBelowList);
        _paper.Height = height;
        _bag.Height = height;
    }

    private TextButton CreateMakeButton(Action onMake) => new(_theme, "", isMain: true)
    {
        Name = "make",
        Anchor = Anchor.BottomRight,
        X = -60,
        Y = -60,
        Width = 320,
        Height = 112,
        Shortcut = Key.Space,
        Sound = ButtonSound.None,
        Clicked = onMake,
    };

    /// <summary>
    /// A line for a certain item counts the items picked so far against the number needed. A line
    /// for a type also passes the picked items, because the first of them supplies the icon.
    /// </summary>
    private MaterialSlot CreateLine(NeededIngredient ingredient) => ingredient.ItemData is { } itemData
        ? MaterialSlot.Of(_theme, itemData, ingredient.Items.Count, ingredient.Count)
        : MaterialSlot.Of(_theme, ingredient.ItemType, ingredient.Count, ingredient.Items);

    private ItemSlot CreateTile(InventorySlot stack)
    {
        // Leaves out what the selection already holds, so a stack of five with two picked shows
        // three and offers one of those three next.
        IItem[] unusedItems = [.. stack.Items.Where(item => !_selection.Has(item))];
        // The first unused item decides for the whole stack. The length is checked first, since a
        // stack that is used up has no element 0.
        bool isNeeded = unusedItems.Length > 0 && _selection.Accepts(unusedItems[0]);
        var tile = new ItemSlot(_theme)
        {
            Name = stack.Items[0].Data.name,
            IsRemovable = false,
            Opacity = isNeeded ? 1 : PaleOpacity,
            Clicked = () => UseItem(unusedItems, isNeeded),
        };
        tile.Show(stack.Icon, stack.MaxStack > 1 ? unusedItems.Length : 0, (int)stack.Quality);
        return tile;
    }

    /// <summary>
    /// A pale tile still reacts to a tap, but only with the error sound; the selection stays as it
    /// is.
    /// </summary>
    private void UseItem(IItem[] unusedItems, bool isNeeded)
    {
        (isNeeded ? ButtonSound.Success : ButtonSound.Error).Play();
        if (!isNeeded) return;

        // The refresh has to follow, because the array and flag captured by each tile describe the
        // selection before this pick. It replaces all tiles with ones that have current values.
        _selection.Pick(unusedItems[0]);
        Refresh();
    }
}
