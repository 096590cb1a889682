using System.Numerics;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>Shows what a piece of furniture is for, by the icon that it has at home. Hidden for other items.</summary>
internal sealed class FurnitureUseIcon : Image
{
    private readonly UITheme _theme;
    private readonly Image _icon;

    public FurnitureUseIcon(UITheme theme) : base(theme.Picture("button-round"))
    {
        _theme = theme;
        _icon = theme.CreateIconOn("button-round", "chest");
        Name = "use";
        Scale = new Vector2(0.5f);
        Pivot = Anchor.TopLeft;
        Children = [_icon];
    }

    public void Show(ItemData? itemData)
    {
        string? icon = (itemData as PropertyData)?.UseIcon;
        IsVisible = icon is not null;
        if (icon is not null) _icon.Source = _theme.Icon(icon);
    }
}
