using economy;
using userInterface;

namespace screens;

/// <summary>Base class of the windows that show a shop's goods: adds an awning and a title.</summary>
internal abstract class ShopFront : PaperWindow
{
    private readonly UITheme _theme;

    protected ShopFront(UITheme theme) : base(theme)
    {
        _theme = theme;
        Padding = default;
    }

    /// <summary>Fills the window. The awning is drawn over the upper edge of the goods.</summary>
    protected void SetContents(Awning awning, string title, CloseButton close, params ReadOnlySpan<Element> goods)
    {
        string awningPicture = awning == Awning.Red ? "awning" : $"awning-{awning.ToString().ToLowerInvariant()}";
        Children =
        [
            .. goods,
            new Image(_theme.Picture(awningPicture)) { X = -24, Y = -8, Width = 1168 },
            new Image(_theme.Picture("title-sign"))
            {
                Anchor = Anchor.Top,
                Y = -16,
                Padding = _theme.GetPadding("title-sign"),
                Align = Anchor.Center,
                Children = [new Label(title, _theme.Style("titleIndigo"))],
            },
            close,
        ];
    }
}
