using audio;
using core;
using item;
using userInterface;

namespace minigame;

/// <summary>
/// Button for a recipe. It is pale if ingredients are missing, and locked if the stove or workbench isn't good enough.
/// </summary>
internal sealed class RecipeSlot : UIButton
{
    private const int Tiers = 3;
    private const float SignSize = 36, SignGap = 2;
    private const float PaleDish = 0.5f, PaleName = 0.6f;

    private readonly UITheme _theme;
    private readonly Image _dish = new() { X = 22, Y = 36, Width = 128, Height = 128 };
    private readonly HandwrittenLabel _name;
    private readonly Row _tier = new() { X = 166, Y = 132, Spacing = SignGap };
    private readonly Image _lock;
    private readonly Label _reason;
    private readonly Image _ring;

    public RecipeSlot(UITheme theme)
    {
        _theme = theme;
        _name = new HandwrittenLabel(theme, 44, 168, 66, 42) { MaxWidth = 176 };
        _name.LongStyle = _name.Style with { Size = 38, LineHeight = 36 };
        _lock = new Image(theme.Icon("lock")) { X = 56, Y = 70 };
        _reason = new Label("", theme.Text("small") with { Size = 28, LineHeight = 32, Color = theme.Color("locked") })
        {
            X = 168,
            Y = 116,
            MaxWidth = 184,
        };
        _ring = new Image(theme.Picture("recipe-ring")) { X = -12, Y = -12, IsTouchable = false };
        Look = theme.Look("recipe");
        Width = Look.Normal!.Size.X;
        Height = Look.Normal.Size.Y;
        Align = Anchor.TopLeft;
        Sound = ButtonSound.None;
        Children = [_dish, _name, _tier, _lock, _reason, _ring];
    }

    /// <summary>Whether a red ring is drawn around the recipe.</summary>
    public bool IsSelected { set => _ring.IsVisible = value; }

    /// <param name="recipe">The recipe to show.</param>
    /// <param name="stationTier">Level of the stove or workbench.</param>
    /// <param name="select">Called when the recipe is tapped.</param>
    public void Set(Recipe recipe, int stationTier, Action select)
    {
        bool isDish = GLOBAL.CookingRecipes.Contains(recipe);
        bool canMake = SystemLocator.InventorySystem.CollectRecipeMaterials(recipe).Any(static way => way.isComplete);
        string sign = isDish ? "flame" : "hammer", station = isDish ? RecipeTexts.Kompor : RecipeTexts.MejaKerajinan;
        (Name, _name.Text, _dish.Source) = (recipe.name, recipe.Name, recipe.Icon);
        (_dish.Opacity, _name.Opacity) = canMake ? (1, 1) : (PaleDish, PaleName);
        _tier.Children =
        [
            .. Enumerable.Range(0, Tiers).Select(step =>
                new Image(_theme.Icon(step < recipe.tier ? sign : $"{sign}-off")) { Width = SignSize, Height = SignSize }),
        ];
        _reason.Text = RecipeTexts.OpensAt.GetText(station, $"{recipe.tier}");
        IsEnabled = _tier.IsVisible = recipe.tier <= stationTier;
        _lock.IsVisible = _reason.IsVisible = !IsEnabled;
        IsSelected = false;
        Clicked = () =>
        {
            (canMake ? GLOBAL.SoundLibrary.button : GLOBAL.SoundLibrary.buttonError).PlaySound();
            select();
        };
    }
}
