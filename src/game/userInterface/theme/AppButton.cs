namespace userInterface;

/// <summary>App icon on the phone's home screen: a coloured button with its name below.</summary>
public class AppButton : Column
{
    public AppButton(UITheme theme, IconButton button, string name)
    {
        Button = button;
        Width = 192;
        Height = 228;
        Spacing = 9;
        Align = Anchor.Top;
        Children = [button, new Label(name, theme.Style("small"))];
    }

    public IconButton Button { get; }
}
