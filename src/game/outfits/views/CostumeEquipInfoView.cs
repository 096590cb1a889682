using core;
using userInterface;

namespace outfit;

/// <summary>
/// The five pieces that she wears, side by side with her mirror, and what there is to know of the one that she has chosen.
/// She can take that one off. It lies over the whole screen.
/// </summary>
public sealed class CostumeEquipInfoView : Element
{
    // From head to toe, and what she wears over it last.
    private static readonly CostumeType[] s_places =
        [CostumeType.Dress, CostumeType.Pants, CostumeType.Sock, CostumeType.Shoes, CostumeType.Outer];

    private readonly CostumePicture[] _pictures;
    private readonly Image[] _rings;
    private readonly Label _name;
    private readonly CostumePoints _points;
    private readonly TextButton _takeOff;
    private CostumeType _selected = CostumeType.Dress;

    public CostumeEquipInfoView(Kit kit)
    {
        _pictures = [.. s_places.Select(_ => new CostumePicture(kit))];
        _rings = [.. s_places.Select(_ => new Image(kit.Piece("slot-ring")) { Anchor = Anchor.Middle })];
        _name = new Label("", kit.Text("answer")) { Wraps = false };
        _points = new CostumePoints(kit);
        _takeOff = new TextButton(kit, WardrobeTexts.TakeOff)
        {
            Name = "takeOff",
            X = 1632,
            Y = 710,
            Width = 176,
            Height = 96,
            Padding = new Edges(16, 0, 16, 12),
            Style = kit.Text("answer") with { Size = 32 },
            Sound = ButtonSound.None,
            Clicked = UnEquip,
        };
        Children =
        [
            .. s_places.Select((type, i) => new UIButton
            {
                Name = $"worn {type}",
                X = 580,
                Y = 172 + i * 152,
                Width = 128,
                Height = 128,
                Look = new ButtonLook { HoverScale = 1.04f, PressedScale = 0.95f },
                Clicked = () => ShowSlot(type),
                Children = [_rings[i], _pictures[i]],
            }),
            new Row { X = 804, Y = 726, Height = 64, Spacing = 28, Align = Anchor.Left, Children = [_name, _points] },
            _takeOff,
        ];
        Set(null);
    }

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;

    /// <summary>Shows what she wears now.</summary>
    /// <param name="chosen">What she has just put on; otherwise the chosen one stays, as long as she wears it.</param>
    public void Set(CostumeType? chosen)
    {
        for (int i = 0; i < s_places.Length; i++)
        {
            if (Wardrobe.GetEquipped(s_places[i]) is { } worn) _pictures[i].Set(worn);
            else _pictures[i].SetEmpty(s_places[i]);
        }
        CostumeType[] wishes = [chosen ?? _selected, _selected, .. s_places];
        ShowSlot(wishes.FirstOrDefault(static type => Wardrobe.GetEquipped(type) is not null, _selected));
    }

    /// <summary>In a lesson nothing may be taken off.</summary>
    public void Sleep() => _takeOff.IsEnabled = IsEnabled = false;

    private void ShowSlot(CostumeType type)
    {
        CostumeData? worn = Wardrobe.GetEquipped(type);
        _selected = type;
        for (int i = 0; i < s_places.Length; i++) _rings[i].IsVisible = s_places[i] == type && worn is not null;
        _name.Text = worn?.costumeName ?? "";
        _points.Set(worn);
        _takeOff.IsVisible = worn is not null;
    }

    private void UnEquip() => Wardrobe.SetSlot(_selected, null);
}
