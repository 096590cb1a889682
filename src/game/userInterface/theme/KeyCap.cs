namespace userInterface;

/// <summary>Picture of a key on the keyboard, shown beside what the key does.</summary>
public sealed class KeyCap : Image
{
    public KeyCap(UITheme theme, string letter) : base(theme.Picture("key"))
    {
        Align = Anchor.Middle;
        Padding = theme.Inside("key");
        IsTouchable = false;
        Children = [new Label(letter, theme.Text("gauge"))];
    }
}
