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
    private const float PaleOpacity = 0.5f;

    private readonly UITheme _theme;
    private readonly HandwrittenLabel _name;
    private readonly Label _energy;
    private readonly Row _energyGain;
    private readonly RecipePhoto _photo;
    private readonly Column _materials = new() { X = 1056, Y = 446 };
    private readonly Label _note;
    private readonly IconButton _previousWay, _nextWay;
    private readonly TextButton _make;
    private Recipe _recipe = null!;
    private IngredientSelection _selection = null!;
    private int _wayIndex;
    private bool _isOpen;

    /// <param name="theme">The UI theme.</param>
    /// <param name="verb">Label of the start button.</param>
    /// <param name="make">Called to make the recipe from these items.</param>
    public RecipeInfo(UITheme theme, string verb, Action<Recipe, IngredientSelection> make)
    {
        _theme = theme;
        _name = new HandwrittenLabel(theme, 84, 0, 104, 104) { MaxWidth = 390 };
        _name.LongStyle = _name.Style with { Size = 64, LineHeight = 78 }; // two lines fit above the heading
        _energy = new Label("", theme.Text("answer") with { Size = 32 });
        _energyGain = EnergyGain();
        _photo = new RecipePhoto(theme) { X = 1460, Y = 96 };
        TextStyle pen = theme.Text("handwriting") with { Size = 42, LineHeight = 50 };
        _note = new Label("", pen) { LongStyle = pen with { Size = 36, LineHeight = 42 }, LinesBeforeShrink = 4 };
        _previousWay = WayButton("previousWay", "back", 1232, PreResult);
        _nextWay = WayButton("nextWay", "forward", 1328, NextResult);
        _make = MakeButton(verb, () => make(_recipe, _selection));
        Children =
        [
            new Column { X = 1056, Y = 88, Spacing = -3, Children = [_name, _energyGain] },
            _photo,
            new HandwrittenLabel(theme, 60, 1056, 404, 60, "handwrittenHeading") { Name = "needs", Text = RecipeTexts.Bahan },
            _materials,
            NotePaper(),
            _previousWay,
            _nextWay,
            _make,
        ];
    }

    /// <param name="recipe">The recipe to show.</param>
    /// <param name="isOpen">Whether the stove or workbench is good enough for it.</param>
    public void Set(Recipe recipe, bool isOpen)
    {
        (_recipe, _isOpen, _name.Text, _note.Text) = (recipe, isOpen, recipe.Name, recipe.note);
        _previousWay.IsVisible = _nextWay.IsVisible = recipe.allEntry.Length > 1;
        ShowWay(0);
    }

    private void PreResult() => Turn(-1);
    private void NextResult() => Turn(1);

    private void Turn(int step)
    {
        int way = _wayIndex + step;
        bool isThere = way >= 0 && way < _recipe.allEntry.Length;
        (isThere ? ButtonSound.Success : ButtonSound.Error).Play();
        if (isThere) ShowWay(way);
    }

    private void ShowWay(int index)
    {
        _wayIndex = index;
        _selection = new IngredientSelection(_recipe.allEntry[index]).PickFrom(SystemLocator.InventorySystem.Bag);
        (ItemData output, int count) = _selection.Way.outputs.First();
        _energy.Text = RecipeTexts.Tenaga.GetText($"{output.energyGain}");
        _energyGain.IsVisible = GLOBAL.CookingRecipes.Contains(_recipe);
        _photo.Show(_recipe, count);
        _materials.Children = [.. _selection.Materials.SelectMany(LinesFor)];
        _make.IsVisible = _isOpen && _selection.IsComplete;
        _previousWay.Opacity = index > 0 ? 1 : PaleOpacity;
        _nextWay.Opacity = index < _recipe.allEntry.Length - 1 ? 1 : PaleOpacity;
    }

    private Row EnergyGain() => new()
    {
        X = -4,
        Name = "energyGain",
        Spacing = 6,
        Align = Anchor.Left,
        Children = [new Image(_theme.Icon("energy")) { Width = 52, Height = 52 }, _energy],
    };

    private Image NotePaper() => new(_theme.Picture("note-butter"))
    {
        X = 1436,
        Y = 416,
        Width = 340,
        Height = 300,
        Padding = _theme.Inside("note-butter"),
        Children = [_note],
    };

    private IconButton WayButton(string name, string icon, float x, Action turn) =>
        new(_theme, icon) { Name = name, X = x, Y = 336, Sound = ButtonSound.None, Clicked = turn };

    private TextButton MakeButton(string verb, Action make) => new(_theme, verb, isMain: true)
    {
        Name = "make",
        X = 1436,
        Y = 732,
        Width = 340,
        Height = 112,
        Sound = ButtonSound.None,
        Shortcut = Key.Space,
        Clicked = make,
    };

    /// <summary>
    /// Creates the lines for an ingredient. If any item of a type will do, each kind of item found has its own line, and so have
    /// the missing ones.
    /// </summary>
    private IEnumerable<MaterialSlot> LinesFor(Material material)
    {
        if (material.Thing is { } thing) return [MaterialSlot.Of(_theme, thing, material.Pieces.Count, material.Count)];

        IEnumerable<MaterialSlot> found = material.Pieces.CountBy(static piece => piece.Data)
            .Select(kind => MaterialSlot.Of(_theme, kind.Key, kind.Value, kind.Value));
        return material.Missing > 0 ? found.Append(MaterialSlot.Of(_theme, material.Kind, material.Missing)) : found;
    }
}
