using System.Numerics;
using environment;
using item;
using userInterface;

namespace screens;

/// <summary>Shows what a piece of furniture is for, by the icon that it has at home. Hidden for other items.</summary>
internal sealed class UseSign : Image
{
    private readonly Kit _kit;
    private readonly Image _icon;

    public UseSign(Kit kit) : base(kit.Piece("button-round"))
    {
        _kit = kit;
        _icon = kit.IconOn("button-round", "chest");
        Name = "use";
        Scale = new Vector2(0.5f);
        Pivot = Anchor.TopLeft;
        Children = [_icon];
    }

    public void Show(ItemData? thing)
    {
        string? icon = (thing as PropertyData)?.UseIcon;
        IsVisible = icon is not null;
        if (icon is not null) _icon.Piece = _kit.Icon(icon);
    }
}
