using core;
using item;
using userInterface;

namespace minigame;

/// <summary>
/// Right page of the recipe book: the result of a recipe, the available and missing ingredients, and a note by the player's
/// mother. The player can switch between the variants of the recipe, and start if no ingredient is missing.
/// </summary>
internal sealed class RecipeInfo : Element
{
    // For the button to a variant that doesn't exist.
    private const float PaleOpacity = 0.5f;

    private readonly UITheme _theme;
    private readonly HandwrittenLabel _name;
    private readonly Label _energy;
    private readonly Row _energyGain;
    private readonly RecipePhoto _photo;
    private readonly Column _materials = new() { X = 1056, Y = 446 };
    private readonly Label _note;
    private readonly IconButton _previousButton, _nextButton;
    private readonly TextButton _makeButton;
    private Recipe _recipe = null!;
    private IngredientSelection _selection = null!;
    private int _variantIndex;
    private bool _isUnlocked;

    public RecipeInfo(UITheme theme, string makeLabel, Action<Recipe, IngredientSelection> onMake)
    {
        _theme = theme;
        _name = new HandwrittenLabel(theme, size: 84, x: 0, lineY: 104, lineHeight: 104) { MaxWidth = 390 };
        _name.LongStyle = _name.Style with { Size = 64, LineHeight = 78 }; // two lines fit above the heading
        _energy = new Label("", theme.Style("answer") with { Size = 32 });
        _energyGain = CreateEnergyGain();
        _photo = new RecipePhoto(theme) { X = 1460, Y = 96 };
        TextStyle noteStyle = theme.Style("handwriting") with { Size = 42, LineHeight = 50 };
        _note = new Label("", noteStyle) { LongStyle = noteStyle with { Size = 36, LineHeight = 42 }, LinesBeforeShrink = 4 };
        _previousButton = CreateVariantButton("previousVariant", "back", 1232, PreResult);
        _nextButton = CreateVariantButton("nextVariant", "forward", 1328, NextResult);
        _makeButton = CreateMakeButton(makeLabel, () => onMake(_recipe, _selection));
        Children =
        [
            new Column { X = 1056, Y = 88, Spacing = -3, Children = [_name, _energyGain] },
            _photo,
            new HandwrittenLabel(theme, size: 60, x: 1056, lineY: 404, lineHeight: 60, style: "handwrittenHeading")
            {
                Name = "ingredients",
                Text = RecipeTexts.Ingredients,
            },
            _materials,
            CreateNote(),
            _previousButton,
            _nextButton,
            _makeButton,
        ];
    }

    /// <param name="recipe">The recipe to show.</param>
    /// <param name="isUnlocked">Whether the stove or workbench is good enough for it.</param>
    public void Set(Recipe recipe, bool isUnlocked)
    {
        _recipe = recipe;
        _isUnlocked = isUnlocked;
        _name.Text = recipe.Name;
        _note.Text = recipe.note;
        bool hasVariants = recipe.allEntry.Length > 1;
        _previousButton.IsVisible = hasVariants;
        _nextButton.IsVisible = hasVariants;
        ShowWay(0);
    }

    private void PreResult() => ChangeVariant(step: -1);
    private void NextResult() => ChangeVariant(step: 1);

    private void ChangeVariant(int step)
    {
        int index = _variantIndex + step;
        bool exists = index >= 0 && index < _recipe.allEntry.Length;
        (exists ? ButtonSound.Success : ButtonSound.Error).Play();
        if (exists) ShowWay(index);
    }

    /// <summary>Shows a variant of the recipe, with the ingredients that the player has for it.</summary>
    private void ShowWay(int index)
    {
        _variantIndex = index;
        _selection = new IngredientSelection(_recipe.allEntry[index]).PickFrom(SystemLocator.InventorySystem.Bag);
        (ItemData output, int count) = _selection.Variant.outputs.First();
        _energy.Text = RecipeTexts.EnergyGain.GetText($"{output.energyGain}");
        _energyGain.IsVisible = GLOBAL.CookingRecipes.Contains(_recipe);
        _photo.Show(_recipe, count);
        _materials.Children = [.. _selection.Ingredients.SelectMany(CreateLines)];
        _makeButton.IsVisible = _isUnlocked && _selection.IsComplete;
        _previousButton.Opacity = index > 0 ? 1 : PaleOpacity;
        _nextButton.Opacity = index < _recipe.allEntry.Length - 1 ? 1 : PaleOpacity;
    }

    private Row CreateEnergyGain() => new()
    {
        X = -4,
        Name = "energyGain",
        Spacing = 6,
        Align = Anchor.Left,
        Children = [new Image(_theme.Icon("energy")) { Width = 52, Height = 52 }, _energy],
    };

    private Image CreateNote() => new(_theme.Picture("note-butter"))
    {
        X = 1436,
        Y = 416,
        Width = 340,
        Height = 300,
        Padding = _theme.GetPadding("note-butter"),
        Children = [_note],
    };

    private IconButton CreateVariantButton(string name, string icon, float x, Action onClick) =>
        new(_theme, icon) { Name = name, X = x, Y = 336, Sound = ButtonSound.None, Clicked = onClick };

    private TextButton CreateMakeButton(string makeLabel, Action onMake) => new(_theme, makeLabel, isMain: true)
    {
        Name = "make",
        X = 1436,
        Y = 732,
        Width = 340,
        Height = 112,
        Sound = ButtonSound.None,
        Shortcut = Key.Space,
        Clicked = onMake,
    };

    /// <summary>
    /// Creates the lines for an ingredient. If any item of a type will do, each kind of item found has its own line, and so have
    /// the missing ones.
    /// </summary>
    private IEnumerable<MaterialSlot> CreateLines(NeededIngredient ingredient)
    {
        if (ingredient.ItemData is { } itemData) return [MaterialSlot.Of(_theme, itemData, ingredient.Items.Count, ingredient.Count)];

        IEnumerable<MaterialSlot> found = ingredient.Items.CountBy(static item => item.Data)
            .Select(kind => MaterialSlot.Of(_theme, kind.Key, kind.Value, kind.Value));
        return ingredient.Missing > 0 ? found.Append(MaterialSlot.Of(_theme, ingredient.ItemType, ingredient.Missing)) : found;
    }
}
