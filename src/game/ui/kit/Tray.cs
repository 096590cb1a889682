namespace userInterface;

/// <summary>The things that she has at hand, on the lower edge of the screen.</summary>
public class Tray : Image
{
    public Tray(Kit kit, IReadOnlyList<ItemSlot> slots) : base(kit.Piece("tray"))
    {
        Padding = kit.Inside("tray");
        Children = [new Row { Spacing = 16, Children = slots }];
    }
}
