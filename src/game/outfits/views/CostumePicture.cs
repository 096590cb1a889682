using userInterface;

namespace outfit;

/// <summary>A slot with a piece of clothing. While it is empty, it can show a pale icon of what belongs there.</summary>
public sealed class CostumePicture : Image
{
    // Height of the slot without its lower edge.
    private const float FaceHeight = 116;

    private const float HangerSize = 112;
    private const float SignSize = 64, SignOpacity = 0.3f;

    private readonly Kit _kit;
    private readonly float _size;
    private readonly Image _icon = new() { Anchor = Anchor.Top };

    /// <param name="kit">The UI theme.</param>
    /// <param name="size">Size of the picture in the slot.</param>
    public CostumePicture(Kit kit, float size = 96) : base(kit.Piece("slot-empty"))
    {
        (_kit, _size) = (kit, size);
        Children = [_icon];
    }

    public void Set(CostumeData costume) => Show("slot-filled", costume.Icon(), _size, 1);
    public void SetEmpty(CostumeType type) => Show("slot-empty", type.CostumeTypeIcon(), SignSize, SignOpacity);

    /// <summary>Shows an empty hanger, which stands for wearing nothing.</summary>
    public void SetHanger() => Show("slot-empty", _kit.Stage.Pictures.Get("ui/hanger"), HangerSize, 1);

    private void Show(string place, Picture? icon, float size, float opacity)
    {
        Piece = _kit.Piece(place);
        (_icon.Piece, _icon.Opacity, _icon.Width, _icon.Height) = (icon, opacity, size, size);
        _icon.Y = (FaceHeight - size) / 2;
    }
}
