/*
 * Lists the pieces in one person's taste table, grouped by clothing type, with the points for
 * each. Set hands the filling to Serve, Fill builds one SectionCostumePoint per type that has
 * entries, and the window is then widened to hold them.
 */
using userInterface;

namespace outfit;

/// <summary>
/// What somebody likes to see her in, and what he does not, so that she can dress up for him. Hair is all the same to him.
/// </summary>
public sealed class PopUpCostumePoint : PopUpView
{
    private readonly Kit _kit;
    private readonly Row _sections = new() { Anchor = Anchor.TopLeft, X = 76, Y = 136, Spacing = 20 };

    public PopUpCostumePoint(Kit kit)
    {
        _kit = kit;
        Window = new Note(kit)
        {
            Height = 640,
            Padding = default,
            Children =
            [
                new Row
                {
                    Anchor = Anchor.Top,
                    Y = 48,
                    Spacing = 16,
                    Align = Anchor.Left,
                    Children = [new Image(kit.Icon("heart-full")), new Label(WardrobeTexts.HeLikes, kit.Text("name")) { Wraps = false }],
                },
                _sections,
                new CloseButton(kit, Hide) { Name = "close" },
            ],
        };
        Children = [kit.Shade(), Window];
    }

    /// <summary>
    /// Returns itself so that calls can be chained.
    /// </summary>
    public PopUpCostumePoint Set(CostumePoint table, Action? close = null)
    {
        Serve(() => Fill(table), close);
        return this;
    }

    private void Fill(CostumePoint table)
    {
        // Sections follow the order of the enum. A type without entries gets none, while an entry
        // worth 0 or less is still shown.
        _sections.Children =
        [
            .. from type in Enum.GetValues<CostumeType>()
               where type != CostumeType.Hair
               let liked = table.entry.Where(entry => entry.Key.type == type).ToArray()
               where liked.Length > 0
               select new SectionCostumePoint(_kit, type, liked),
        ];
        // Each section takes 192 plus a gap of 20; 132 is the margin of 76 on both sides less the
        // one gap too many. Three sections give 768, and none or one gives the width of two, 556.
        Window!.Width = 132 + 212 * Math.Max(_sections.Children.Count, 2);
    }
}

/// <summary>All of one kind that matters to somebody, with how much.</summary>
internal sealed class SectionCostumePoint : Card
{
    /// <summary>
    /// Pictures stand 156 apart: the first spans 84 to 212, the second 240 to 368, within the
    /// height of 400. A third would start at 396.
    /// </summary>
    public SectionCostumePoint(Kit kit, CostumeType type, IReadOnlyList<KeyValuePair<CostumeData, int>> liked) : base(kit)
    {
        Width = 192;
        Height = 400;
        Padding = default;
        Children =
        [
            new Image(type.CostumeTypeIcon()) { X = 22, Y = 20, Width = 56, Height = 56 },
            new Label($"{type}", kit.Text("small") with { Size = 28, Color = kit.Color("second") }) { X = 88, Y = 31, Wraps = false },
            .. liked.Select((entry, i) => PictureOf(kit, entry.Key, entry.Value, y: 84 + i * 156)),
        ];
    }

    /// <summary>
    /// The tag is added after the icon and starts at 104 of 128, so it overlaps the lower edge of
    /// the slot.
    /// </summary>
    private static CostumePicture PictureOf(Kit kit, CostumeData costume, int points, float y)
    {
        var picture = new CostumePicture(kit, size: 104) { Name = costume.name, X = 32, Y = y, Width = 128, Height = 128 };
        picture.Set(costume);
        picture.Add(new Image(kit.Piece("tag"))
        {
            Anchor = Anchor.Top,
            Y = 104,
            Width = 76,
            Padding = kit.Inside("tag"),
            Align = Anchor.Middle,
            Children = [new GainLabel(kit, size: 28) { Name = "points", Amount = points }],
        });
        return picture;
    }
}
