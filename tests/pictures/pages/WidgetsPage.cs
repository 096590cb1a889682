/*
 * Lays out a gallery of the theme's widgets at fixed positions on one page, so that their looks
 * can be seen side by side. The constructor stores the theme and the name field, then builds the
 * list of children. Each Section call draws a panel and its title and adds the elements made by
 * Buttons, Fields or ItemSlots. These place their elements in page coordinates, so moving a panel
 * does not move its contents. InState gives a button the look of one state without a pointer, and
 * OnStart puts the focus on the name field.
 */
using System.Numerics;
using userInterface;

namespace pictures;

/// <summary>Every interactive widget, in each of its states.</summary>
internal sealed class WidgetsPage : Canvas
{
    /// <summary>
    /// The view box has the same 192 by 208 size as the rectangle passed to FromSvg in the
    /// constructor, so change both together.
    /// </summary>
    private const string BusyBackground =
        """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 192 208"><rect width="192" height="208" rx="36" fill="#B9785A"/></svg>""";

    private readonly UITheme _theme;
    /// <summary>
    /// Kept in a field because Fields places it on the page and OnStart needs the same object for
    /// the focus.
    /// </summary>
    private readonly InputField _name;

    public WidgetsPage(UITheme theme)
    {
        // Both fields are set before Children, because Section, Buttons, Fields and ItemSlots read
        // them while the list is being built.
        _theme = theme;
        _name = new InputField(theme) { X = 1508, Y = 128, Width = 324, Text = "Ayu" };
        Children =
        [
            new Fill(Color.Hex("#E9F1D6")),
            Section("Tombol", 32, 44, 1040, 620, Buttons()),
            Section("Isian", 1104, 44, 784, 620, Fields()),
            Section("Tempat barang", 32, 706, 1040, 350, ItemSlots()),
            new Banner(theme, theme.Icon("gift").Picture, "<b>Hadiah dari Bu Sari!</b>\nBuka di ponselmu.")
            {
                X = 1104,
                Y = 696,
                Width = 784,
            },
            InState(new Choice(theme, "Boleh, ayo!") { X = 1104, Y = 846, Width = 560 }, ButtonState.Hover),
            new Choice(theme, "Kubelikan jajan.") { X = 1104, Y = 958, Width = 560, Requirements = [new PriceTag(theme, 25)] },
            new Image(theme.Stage.Pictures.FromSvg("gallery/busy", new Rect(0, 0, 192, 208), () => BusyBackground))
            {
                X = 1696,
                Y = 850,
                Align = Anchor.Center,
                Children = [new Image(theme.Picture("busy"))],
            },
        ];
    }

    protected override void OnStart()
    {
        // The focus comes before the key press, so that the End key is meant for this field.
        Stage.Input.Focused = _name;
        Stage.Input.KeyDown(Key.End);
    }

    /// <summary>A panel with its title on the edge. The positions of its children are relative to the page.</summary>
    private Element Section(string title, float x, float y, float width, float height, Element[] children) => new()
    {
        Children =
        [
            new PaperWindow(_theme) { X = x, Y = y, Width = width, Height = height },
            new NamePlate(_theme, title) { X = x + 48, Y = y - 22, Style = _theme.Style("button") with { Color = _theme.Color("paper") } },
            .. children,
        ],
    };

    /// <summary>
    /// Each state gets a column 196 wide, and columns start 212 apart, which leaves gaps of 16. The
    /// last one starts at 202 + 3 * 212 = 838 and ends at 1034, inside the panel, whose right edge
    /// is at 1072.
    /// </summary>
    private Element[] Buttons()
    {
        // States and names are paired by index, so a new state needs a name at the same place. A
        // missing name would make names[i] fail.
        ButtonState[] states = [ButtonState.Normal, ButtonState.Hover, ButtonState.Pressed, ButtonState.Disabled];
        string[] names = ["Biasa", "Disentuh", "Ditekan", "Mati"];
        return
        [
            CenteredLabel("Utama", 88, 213),
            CenteredLabel("Kedua", 88, 333),
            CenteredLabel("Ikon", 88, 453),
            CenteredLabel("Tutup", 88, 573),
            .. states.SelectMany((state, i) => Column(names[i], 202 + 212 * i, state)),
        ];
    }

    /// <summary>
    /// The rows start at 166, 286, 406 and 526. The row labels in Buttons are centred 47 below
    /// these, at 213, 333, 453 and 573, so a row and its label must move together. The disabled
    /// column has no close button and is one element shorter.
    /// </summary>
    private Element[] Column(string name, float x, ButtonState state) =>
    [
        new Label(name, _theme.Style("small") with { Color = _theme.Color("second") })
        {
            X = x,
            Y = 119,
            Width = 196,
            TextAlign = TextAlign.Center,
        },
        InState(new TextButton(_theme, "Masak", isMain: true) { X = x, Y = 166, Width = 196 }, state),
        InState(new TextButton(_theme, "Nanti") { X = x, Y = 286, Width = 196 }, state),
        InState(new IconButton(_theme, "map") { X = x + 46, Y = 406 }, state),
        .. state == ButtonState.Disabled
            ? (Element[])[]
            : [InState(new CloseButton(_theme, () => { }) { Anchor = Anchor.TopLeft, X = x + 50, Y = 526 }, state)],
    ];

    /// <summary>
    /// The right-hand elements end at the same edge: 1508 + 324, 1304 + 528 and 1160 + 672 are all
    /// 1832. The labels are centred 39 below the top of the slider or toggle beside them.
    /// </summary>
    private Element[] Fields() =>
    [
        new InputField(_theme, "Nama desa") { X = 1160, Y = 128, Width = 324 },
        _name,
        CenteredLabel("Musik", 1160, 289),
        new KnobSlider(_theme) { X = 1304, Y = 250, Width = 528, Value = 0.667f },
        CenteredLabel("Suara", 1160, 385),
        new Toggle(_theme) { X = 1304, Y = 346, IsOn = true },
        CenteredLabel("Layar penuh", 1468, 385),
        new Toggle(_theme) { X = 1688, Y = 346 },
        new Card(_theme, isPage: true) { X = 1160, Y = 546, Width = 672, Height = 72 },
        new Row { X = 1196, Y = 562, Spacing = 48, Children = [TaskLine("Menyiram", "gardening", isDone: true), TaskLine("Mandi", null)] },
        new Tabs { X = 1196, Y = 458, Spacing = 12, Children = [Tab("Makanan"), Tab("Alat"), Tab("Hadiah")] },
    ];

    /// <summary>
    /// Without an icon name, Set receives null as the picture, so the page shows a line with an
    /// icon and one without.
    /// </summary>
    private PointText TaskLine(string name, string? icon, bool isDone = false)
    {
        var line = new PointText(_theme);
        line.Set(name, icon is null ? null : _theme.Icon(icon), isDone);
        return line;
    }

    private Tab Tab(string name) => new(_theme, name) { Width = 196 };

    private Element[] ItemSlots()
    {
        // The empty and the locked slot get no Show call and therefore stay without an item.
        var empty = new ItemSlot(_theme);
        var filled = new ItemSlot(_theme);
        var chosen = new ItemSlot(_theme) { IsHighlighted = true };
        var locked = new ItemSlot(_theme) { IsLocked = true };
        filled.Show(Item("054-kelapa"), count: 2);
        chosen.Show(Item("107-bandeng"), count: 3, quality: 3);
        return
        [
            LabeledSlot(empty, "Kosong", 84),
            LabeledSlot(filled, "Terisi", 232),
            LabeledSlot(chosen, "Terpilih", 380),
            LabeledSlot(locked, "Terkunci", 528),
            .. Gauge("energy", 78, 762),
            .. Gauge("energy", 18, 828),
            .. Gauge("experience", 57, 894),
            new Image(_theme.Picture("badge-quality-1")) { X = 696, Y = 960 },
            new Image(_theme.Picture("badge-quality-2")) { X = 756, Y = 960 },
            new Image(_theme.Picture("badge-quality-3")) { X = 816, Y = 960 },
            new Image(_theme.Picture("badge-dot")) { X = 898, Y = 964 },
            new Badge(_theme) { Anchor = Anchor.TopLeft, X = 958, Y = 956, Count = 7 },
        ];
    }

    /// <summary>
    /// The prefix is added here, so callers pass only the name below "items/".
    /// </summary>
    private UIPicture Item(string name) => _theme.Stage.Pictures.Get("items/" + name);

    /// <summary>
    /// The column starts 20 to the left of x and is 168 wide, so its centre is x + 64, for example
    /// 148 for x = 84. Callers place slots 148 apart, so neighbouring columns overlap by 20.
    /// </summary>
    private Column LabeledSlot(ItemSlot slot, string name, float x) => new Column
    {
        X = x - 20,
        Y = 792,
        Width = 168,
        Spacing = 15,
        Align = Anchor.Top,
        Children = [slot, new Label(name, _theme.Style("small"))],
    };

    /// <summary>
    /// The value is out of 100. The icon covers 680 to 744 and the gauge starts at 724, so the icon
    /// overlaps its first 20 units.
    /// </summary>
    private Element[] Gauge(string filling, int value, float y)
    {
        var gauge = new Gauge(_theme, filling) { X = 724, Y = y, Width = 300 };
        gauge.Show(value, 100);
        // Only "experience" gets its own text and the star. Another filling would get the energy
        // icon.
        if (filling == "experience") gauge.Text = "Tingkat 4";
        return [gauge, new Image(_theme.Icon(filling == "experience" ? "star" : "energy")) { X = 680, Y = y - 8, Width = 64, Height = 64 }];
    }

    /// <summary>
    /// Y is the top of the label, so half a line is subtracted: with a line height of 40, a centre
    /// of 213 gives 193. This holds for a single line of text.
    /// </summary>
    private Label CenteredLabel(string text, float x, float centerY)
    {
        TextStyle style = _theme.Style("text");
        return new Label(text, style) { X = x, Y = centerY - style.LineHeight / 2 };
    }

    /// <summary>Fixes the look of a button to this state.</summary>
    private static Button InState(Button button, ButtonState state)
    {
        button.IsEnabled = state != ButtonState.Disabled;
        // The new look is made from one part of the button's present look, which is read before it
        // is replaced. Normal and Disabled keep the look as it is, and the disabled state comes
        // from IsEnabled above.
        button.Look = state switch
        {
            ButtonState.Hover => new ButtonLook(button.Look.Hover),
            ButtonState.Pressed => new ButtonLook(button.Look.Pressed),
            _ => button.Look,
        };
        // A pressed button has its contents 8 lower. Only children that exist by now are shifted,
        // so the button must be complete before this call.
        foreach (Element child in button.Children) child.Shift = new Vector2(0, state == ButtonState.Pressed ? 8 : 0);
        return button;
    }
}
