using System.Numerics;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>Shows what a piece of furniture is for, by the icon that it has at home. Hidden for other items.</summary>
internal sealed class UseSign : Image
{
    private readonly UITheme _theme;
    private readonly Image _icon;

    public UseSign(UITheme theme) : base(theme.Picture("button-round"))
    {
        _theme = theme;
        _icon = theme.IconOn("button-round", "chest");
        Name = "use";
        Scale = new Vector2(0.5f);
        Pivot = Anchor.TopLeft;
        Children = [_icon];
    }

    public void Show(ItemData? thing)
    {
        string? icon = (thing as PropertyData)?.UseIcon;
        IsVisible = icon is not null;
        if (icon is not null) _icon.Source = _theme.Icon(icon);
    }
}
