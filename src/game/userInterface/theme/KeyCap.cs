namespace userInterface;

/// <summary>Picture of a key on the keyboard, shown beside what the key does.</summary>
public sealed class KeyCap : Image
{
    public KeyCap(UITheme theme, string keyName) : base(theme.Picture("key"))
    {
        Align = Anchor.Center;
        Padding = theme.GetPadding("key");
        IsTouchable = false;
        Children = [new Label(keyName, theme.Style("gauge"))];
    }
}
