/*
 * Draws the icon of a recipe on two coloured bands inside a photo frame. The icon and count stay
 * empty until Show is called.
 */
using item;
using tovarine.util;
using userInterface;

namespace minigame;

/// <summary>Photo of the result of a recipe, taped into the book, with the number of items.</summary>
internal sealed class RecipePhoto : Image
{
    private const float IconSize = 200;

    /// <summary>
    /// Centred across the photo: 58 + 200 + 58 is its width of 316.
    /// </summary>
    private readonly Image _icon = new() { X = 58, Y = 32, Width = IconSize, Height = IconSize };
    private readonly Label _count;

    public RecipePhoto(UITheme theme) : base(theme.Picture("photo"))
    {
        _count = new Label("", theme.Style("name")) { Anchor = Anchor.BottomRight, X = -34, Y = -36 };
        Width = 316;
        Height = 292;
        // The lower band starts at 188, exactly where the upper one ends (26 + 162), so no gap
        // shows between them.
        Children =
        [
            new Fill(Color.Hex("#9BDCD4")) { X = 18, Y = 26, Width = 280, Height = 162 },
            new Fill(Color.Hex("#D9A871")) { X = 18, Y = 188, Width = 280, Height = 78 },
            _icon,
            _count,
            new Image(theme.Picture("photo-tape")) { Width = 316 },
        ];
    }

    public void Show(Recipe recipe, int count)
    {
        _icon.Source = recipe.Icon;
        _count.Text = TextFormat.Multiplier(count);
    }
}
