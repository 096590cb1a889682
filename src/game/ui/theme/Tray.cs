namespace userInterface;

/// <summary>Background and layout of the item bar's slots.</summary>
public class Tray : Image
{
    public Tray(Kit kit, IReadOnlyList<ItemSlot> slots) : base(kit.Piece("tray"))
    {
        Padding = kit.Inside("tray");
        Children = [new Row { Spacing = 16, Children = slots }];
    }
}
