namespace userInterface;

/// <summary>Opens a page of the phone: a coloured button with its name below.</summary>
public class AppButton : Column
{
    /// <summary>The colour is butter, mint, sky or rose.</summary>
    public AppButton(Kit kit, string color, string icon, string name)
    {
        Button = new IconButton(kit, icon, $"app-{color}");
        Width = 192;
        Height = 228;
        Spacing = 9;
        Align = Anchor.Top;
        Children = [Button, new Label(name, kit.Text("small"))];
    }

    public IconButton Button { get; }
}
