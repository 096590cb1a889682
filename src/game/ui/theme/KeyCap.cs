namespace userInterface;

/// <summary>Picture of a key on the keyboard, shown beside what the key does.</summary>
public sealed class KeyCap : Image
{
    public KeyCap(Kit kit, string letter) : base(kit.Piece("key"))
    {
        Align = Anchor.Middle;
        Padding = kit.Inside("key");
        IsTouchable = false;
        Children = [new Label(letter, kit.Text("gauge"))];
    }
}
