namespace userInterface;

/// <summary>A button that is all picture: square, large and round for the village, or a coloured one of the phone.</summary>
public class IconButton : UIButton
{
    private readonly Image _icon;

    /// <summary>It stands on button-icon, button-round or, on the phone, on app-butter, app-mint, app-sky or app-rose.</summary>
    public IconButton(Kit kit, string icon, string piece = "button-icon")
    {
        Look = kit.Look(piece);
        _icon = kit.IconOn(piece, icon);
        Badge = new Badge(kit);
        Children = [_icon, Badge];
    }

    /// <summary>How many are new, on its upper right corner.</summary>
    public Badge Badge { get; }

    protected override void OnEnabledChanged()
    {
        base.OnEnabledChanged();
        _icon.Opacity = IsEnabledOnCanvas ? 1 : Kit.OffOpacity;
    }
}
