namespace userInterface;

/// <summary>A key of the keyboard, with what stands on it: she can press that instead of tapping.</summary>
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
