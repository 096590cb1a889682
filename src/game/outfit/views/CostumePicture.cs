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
    private readonly float _size;
    private readonly Image _icon = new() { Anchor = Anchor.Top };

    /// <param name="theme">The UI theme.</param>
    /// <param name="size">Size of the picture in the slot.</param>
    public CostumePicture(UITheme theme, float size = 96) : base(theme.Picture("slot-empty"))
    {
        (_theme, _size) = (theme, size);
        Children = [_icon];
    }

    public void Set(CostumeData costume) => Show("slot-filled", costume.Icon(), _size, 1);
    public void SetEmpty(CostumeType type) => Show("slot-empty", type.CostumeTypeIcon(), TypeIconSize, TypeIconOpacity);

    /// <summary>Shows an empty hanger, which stands for wearing nothing.</summary>
    public void SetHanger() => Show("slot-empty", _theme.Stage.Pictures.Get("ui/hanger"), HangerSize, 1);

    private void Show(string background, Picture? icon, float size, float opacity)
    {
        Source = _theme.Picture(background);
        (_icon.Source, _icon.Opacity, _icon.Width, _icon.Height) = (icon, opacity, size, size);
        _icon.Y = (FaceHeight - size) / 2;
    }
}
