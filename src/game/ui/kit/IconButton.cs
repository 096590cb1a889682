namespace userInterface;

/// <summary>A button that is all picture: square, large and round for the village, or a coloured one of the phone.</summary>
public class IconButton : UIButton
{
    /// <summary>It stands on button-icon, button-round or, on the phone, on app-butter, app-mint, app-sky or app-rose.</summary>
    public IconButton(Kit kit, string icon, string piece = "button-icon")
    {
        Look = kit.Look(piece);
        Icon = kit.IconOn(piece, icon);
        Badge = new Badge(kit);
        Children = [Icon, Badge];
    }

    /// <summary>How many are new, on its upper right corner.</summary>
    public Badge Badge { get; }

    protected Image Icon { get; }

    protected override void OnEnabledChanged()
    {
        base.OnEnabledChanged();
        Icon.Opacity = IsEnabledOnCanvas ? 1 : Kit.OffOpacity;
    }
}
