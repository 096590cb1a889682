namespace userInterface;

/// <summary>A button with an icon and no text: square, round for the HUD, or coloured for the phone.</summary>
public class IconButton : UIButton
{
    /// <summary>
    /// Creates a button with one of these backgrounds: button-icon, button-round or, on the phone, app-butter, app-mint, app-sky or
    /// app-rose.
    /// </summary>
    public IconButton(UITheme theme, string icon, string background = "button-icon")
    {
        Look = theme.Look(background);
        Icon = theme.CreateIconOn(background, icon);
        Badge = new Badge(theme);
        Children = [Icon, Badge];
    }

    /// <summary>Count on the upper right corner.</summary>
    public Badge Badge { get; }

    protected Image Icon { get; }

    protected override void OnEnabledChanged()
    {
        base.OnEnabledChanged();
        Icon.Opacity = IsEnabledOnCanvas ? 1 : UITheme.DisabledOpacity;
    }
}
