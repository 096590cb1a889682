/*
 * Displays one recipe at a time and is reused for others, so Set assigns everything that depends
 * on the recipe, including the click handler. Two separate conditions shape the look: missing
 * ingredients make icon and name pale but leave the button usable, while a tier above the
 * station's level disables it and swaps the tier icons for a lock and its reason. The state is
 * worked out only in Set, so a later change of the bag shows after the next call.
 */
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
    /// <summary>
    /// Number of tier icons drawn; a recipe of a higher tier would simply have all of them lit.
    /// </summary>
    private const int MaxTier = 3;
    private const float TierIconSize = 36, TierIconGap = 2;
    private const float PaleIconOpacity = 0.5f, PaleNameOpacity = 0.6f;

    private readonly UITheme _theme;
    private readonly Image _icon = new() { X = 22, Y = 36, Width = 128, Height = 128 };
    private readonly HandwrittenLabel _name;
    private readonly Row _tierIcons = new() { X = 166, Y = 132, Spacing = TierIconGap };
    private readonly Image _lock;
    private readonly Label _lockReason;
    private readonly Image _selectionRing;

    public RecipeSlot(UITheme theme)
    {
        _theme = theme;
        _name = new HandwrittenLabel(theme, size: 44, x: 168, lineY: 66, lineHeight: 42) { MaxWidth = 176 };
        // Derived from the normal style, so the name label must exist first.
        _name.LongStyle = _name.Style with { Size = 38, LineHeight = 36 };
        _lock = new Image(theme.Icon("lock")) { X = 56, Y = 70 };
        _lockReason = new Label("", theme.Style("small") with { Size = 28, LineHeight = 32, Color = theme.Color("locked") })
        {
            X = 168,
            Y = 116,
            MaxWidth = 184,
        };
        _selectionRing = new Image(theme.Picture("recipe-ring")) { X = -12, Y = -12, IsTouchable = false };
        Look = theme.Look("recipe");
        Width = Look.Normal!.Size.X;
        Height = Look.Normal.Size.Y;
        Align = Anchor.TopLeft;
        // The click handler plays a sound that depends on the ingredients, so the button's own
        // sound is turned off.
        Sound = ButtonSound.None;
        Children = [_icon, _name, _tierIcons, _lock, _lockReason, _selectionRing];
    }

    /// <summary>Whether a red ring is drawn around the recipe.</summary>
    public bool IsSelected { set => _selectionRing.IsVisible = value; }

    /// <summary>
    /// Shows a recipe. It is locked if its tier is above <paramref name="stationTier"/>, the level of the stove or workbench.
    /// </summary>
    public void Set(Recipe recipe, int stationTier, Action onSelect)
    {
        bool isDish = GLOBAL.CookingRecipes.Contains(recipe);
        // One complete variant is enough, even if the others lack ingredients.
        bool canMake = SystemLocator.InventorySystem.CollectRecipeMaterials(recipe).Any(static variant => variant.isComplete);
        string tierIcon = isDish ? "flame" : "hammer";
        string stationName = isDish ? RecipeTexts.Stove : RecipeTexts.Workbench;
        Name = recipe.name;
        _name.Text = recipe.Name;
        _name.Opacity = canMake ? 1 : PaleNameOpacity;
        _icon.Source = recipe.Icon;
        _icon.Opacity = canMake ? 1 : PaleIconOpacity;
        // Lights as many icons as the tier: a dish of tier 2 gets two flames and one in the "-off"
        // version.
        _tierIcons.Children =
        [
            .. Enumerable.Range(0, MaxTier).Select(tier =>
                new Image(_theme.Icon(tier < recipe.tier ? tierIcon : $"{tierIcon}-off")) { Width = TierIconSize, Height = TierIconSize }),
        ];
        _lockReason.Text = RecipeTexts.OpensAt.GetText(stationName, $"{recipe.tier}");
        // A tier equal to the level is still open: tier 2 is locked at level 1, but not at level
        // 2.
        bool isLocked = recipe.tier > stationTier;
        IsEnabled = !isLocked;
        _tierIcons.IsVisible = !isLocked;
        _lock.IsVisible = isLocked;
        _lockReason.IsVisible = isLocked;
        // Removes the ring that the slot may still have from the recipe it showed before.
        IsSelected = false;
        // Selects the recipe even if ingredients are missing, so that the player can look at what
        // it needs; only the sound differs.
        Clicked = () =>
        {
            (canMake ? GLOBAL.SoundLibrary.button : GLOBAL.SoundLibrary.buttonError).PlaySound();
            onSelect();
        };
    }
}
