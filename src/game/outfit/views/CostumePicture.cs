using userInterface;

namespace outfit;

/// <summary>A slot with a piece of clothing. While it is empty, it can show a pale icon of what belongs there.</summary>
public sealed class CostumePicture : Image
{
    // Height of the slot without its lower edge.
    private const float FaceHeight = 116;

    private const float HangerSize = 112;
    private const float TypeIconSize = 64, TypeIconOpacity = 0.3f;

    private readonly UITheme _theme;
    private readonly float _costumeSize;
    private readonly Image _icon = new() { Anchor = Anchor.Top };

    public CostumePicture(UITheme theme, float costumeSize = 96) : base(theme.Picture("slot-empty"))
    {
        _theme = theme;
        _costumeSize = costumeSize;
        Children = [_icon];
    }

    public void Show(CostumeData costume) => Show("slot-filled", costume.Icon(), _costumeSize, opacity: 1);
    public void ShowEmpty(CostumeType type) => Show("slot-empty", type.CostumeTypeIcon(), TypeIconSize, TypeIconOpacity);

    /// <summary>Shows an empty hanger, which stands for wearing nothing.</summary>
    public void ShowHanger() => Show("slot-empty", _theme.Stage.Pictures.Get("ui/hanger"), HangerSize, opacity: 1);

    private void Show(string background, Picture? icon, float size, float opacity)
    {
        Source = _theme.Picture(background);
        _icon.Source = icon;
        _icon.Opacity = opacity;
        _icon.Width = _icon.Height = size;
        _icon.Y = (FaceHeight - size) / 2;
    }
}
