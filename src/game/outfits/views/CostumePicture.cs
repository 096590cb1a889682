using userInterface;

namespace outfit;

/// <summary>A place with a piece of clothing in it. While it is empty, a pale sign may say what would be worn there.</summary>
public sealed class CostumePicture : Image
{
    // The rest of a place is its lower rim.
    private const float FaceHeight = 116;

    private const float HangerSize = 112;
    private const float SignSize = 64, SignOpacity = 0.3f;

    private readonly Kit _kit;
    private readonly float _size;
    private readonly Image _icon = new() { Anchor = Anchor.Top };

    /// <param name="kit">What it is made of.</param>
    /// <param name="size">How large the clothes are in it.</param>
    public CostumePicture(Kit kit, float size = 96) : base(kit.Piece("slot-empty"))
    {
        (_kit, _size) = (kit, size);
        Children = [_icon];
    }

    public void Set(CostumeData costume) => Show("slot-filled", costume.Icon(), _size, 1);
    public void SetEmpty(CostumeType type) => Show("slot-empty", type.CostumeTypeIcon(), SignSize, SignOpacity);

    /// <summary>She wears nothing there: an empty hanger.</summary>
    public void SetHanger() => Show("slot-empty", _kit.Stage.Pictures.Get("ui/hanger"), HangerSize, 1);

    private void Show(string place, Picture? icon, float size, float opacity)
    {
        Piece = _kit.Piece(place);
        (_icon.Piece, _icon.Opacity, _icon.Width, _icon.Height) = (icon, opacity, size, size);
        _icon.Y = (FaceHeight - size) / 2;
    }
}
