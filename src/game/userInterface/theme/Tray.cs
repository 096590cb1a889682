namespace userInterface;

/// <summary>Background and layout of the item bar's slots.</summary>
public class Tray : Image
{
    public Tray(UITheme theme, IReadOnlyList<ItemSlot> slots) : base(theme.Picture("tray"))
    {
        Padding = theme.GetPadding("tray");
        Children = [new Row { Spacing = 16, Children = slots }];
    }
}
