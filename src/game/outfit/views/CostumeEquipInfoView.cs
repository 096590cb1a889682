using core;
using userInterface;

namespace outfit;

/// <summary>
/// The worn clothes beside the mirror, with details of the selected piece, and a button that takes off that piece. The panel calls
/// <see cref="Set"/> after each change of clothes.
/// </summary>
public sealed class CostumeEquipInfoView : Element
{
    private readonly WornSlot[] _wornSlots;
    private readonly Label _name;
    private readonly CostumeBonusRow _bonuses;
    private readonly TextButton _takeOff;
    private CostumeType _selected = CostumeType.Dress;

    public CostumeEquipInfoView(UITheme theme)
    {
        _wornSlots =
        [
            .. CostumeSystem.WardrobeSlots.Select((type, i) =>
                new WornSlot(theme, type, () => ShowSlot(type)) { X = 580, Y = 172 + i * 152 }),
        ];
        _name = new Label("", theme.Style("answer")) { Wraps = false };
        _bonuses = new CostumeBonusRow(theme);
        _takeOff = NewTakeOffButton(theme);
        Children =
        [
            .. _wornSlots,
            new Row { X = 804, Y = 726, Height = 64, Spacing = 28, Align = Anchor.Left, Children = [_name, _bonuses] },
            _takeOff,
        ];
        Set(null);
    }

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;

    /// <summary>Shows the current clothes.</summary>
    /// <param name="selection">The slot to select, or null to keep the selection. If that slot is empty, another one is selected.</param>
    public void Set(CostumeType? selection)
    {
        foreach (WornSlot slot in _wornSlots) slot.Show(Wardrobe.GetEquipped(slot.SlotType));
        CostumeType[] candidates = [selection ?? _selected, _selected, .. CostumeSystem.WardrobeSlots];
        ShowSlot(candidates.FirstOrDefault(static type => Wardrobe.GetEquipped(type) is not null, _selected));
    }

    /// <summary>Selects a slot and shows the details of its piece. An empty slot gets no ring, and there are no details.</summary>
    public void ShowSlot(CostumeType type)
    {
        CostumeData? worn = Wardrobe.GetEquipped(type);
        _selected = type;
        foreach (WornSlot slot in _wornSlots) slot.IsSelected = slot.SlotType == type && worn is not null;
        _name.Text = worn?.costumeName ?? "";
        _bonuses.Show(worn);
        _takeOff.IsVisible = worn is not null;
    }

    /// <summary>Disables the view for a tutorial, in which nothing may be taken off.</summary>
    public void DisableForTutorial() => _takeOff.IsEnabled = IsEnabled = false;

    private TextButton NewTakeOffButton(UITheme theme) => new(theme, WardrobeTexts.TakeOff)
    {
        Name = "takeOff",
        X = 1600,
        Y = 710,
        Width = 208,
        Height = 96,
        Padding = new Edges(16, 0, 16, 12),
        Style = theme.Style("answer") with { Size = 32 },
        Sound = ButtonSound.None,
        Clicked = UnEquip,
    };

    private void UnEquip()
    {
        // After the first click, the next piece is selected. The second click of a double click would take that off, too.
        if (Stage.Current.Input.IsDoubleClick) return;

        Wardrobe.SetSlot(_selected, null);
    }

    /// <summary>Button for a slot, with the worn piece.</summary>
    private sealed class WornSlot : UIButton
    {
        private readonly CostumePicture _picture;
        private readonly Image _ring;

        public WornSlot(UITheme theme, CostumeType type, Action onSelected)
        {
            SlotType = type;
            _picture = new CostumePicture(theme);
            _ring = new Image(theme.Picture("slot-ring")) { Anchor = Anchor.Center };
            Name = $"worn {type}";
            Width = Height = 128;
            Look = UITheme.BareLook;
            Clicked = onSelected;
            Children = [_ring, _picture];
        }

        public CostumeType SlotType { get; }
        public bool IsSelected { set => _ring.IsVisible = value; }

        public void Show(CostumeData? worn)
        {
            if (worn is not null) _picture.Show(worn);
            else _picture.ShowEmpty(SlotType);
        }
    }
}
