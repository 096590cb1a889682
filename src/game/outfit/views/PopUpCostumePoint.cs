using System.Numerics;
using userInterface;

namespace outfit;

/// <summary>Shows which clothes a villager likes and dislikes. Hair doesn't matter.</summary>
public sealed class PopUpCostumePoint : PopUpView
{
    // Margin on the left and right, and gap between two types of clothes.
    private const float Rim = 76, Gap = 20;

    // Leaves room for the heading.
    private const float LeastWidth = 580;

    private readonly UITheme _theme;
    private readonly Row _sections = new() { Anchor = Anchor.TopLeft, X = Rim, Y = 136, Spacing = Gap };

    public PopUpCostumePoint(UITheme theme)
    {
        _theme = theme;
        Window = new PopUpPaper(theme)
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
                    Children = [new Image(theme.Icon("heart-full")),
                        new Label(WardrobeTexts.HeLikes, theme.Text("name")) { Wraps = false }],
                },
                _sections,
                new CloseButton(theme, Hide) { Name = "close" },
            ],
        };
        Children = [theme.Shade(), Window];
    }

    public PopUpCostumePoint Set(CostumePoint table, Action? close = null)
    {
        Serve(() => Fill(table), close);
        return this;
    }

    private void Fill(CostumePoint table)
    {
        _sections.Children =
        [
            .. from type in Enum.GetValues<CostumeType>()
               where type != CostumeType.Hair
               let liked = table.entry.Where(entry => entry.Key.type == type).ToArray()
               where liked.Length > 0
               select new SectionCostumePoint(_theme, type, liked),
        ];
        float clothes = _sections.Children.Cast<SectionCostumePoint>().Sum(static section => section.FixedWidth + Gap) - Gap;
        Window!.Width = MathF.Max(LeastWidth, clothes + 2 * Rim);
    }
}

/// <summary>The clothes of one type that a villager has an opinion on, with their points, in two rows.</summary>
internal sealed class SectionCostumePoint : Card
{
    private const int Rows = 2;
    private const float ColumnWidth = 152, RowHeight = 156, PictureSize = 128;

    // Margin on the left and right. The name of the type is a little wider than a picture.
    private const float Rim = 36;

    public SectionCostumePoint(UITheme theme, CostumeType type, IReadOnlyList<KeyValuePair<CostumeData, int>> liked) : base(theme)
    {
        int columns = (liked.Count + Rows - 1) / Rows;
        Width = FixedWidth = 2 * Rim + columns * ColumnWidth;
        Height = 412;
        Padding = default;
        string name = WardrobeTexts.NameOf((CostumeCategory)type);
        Children =
        [
            new Image(type.CostumeTypeIcon()) { X = 16, Y = 22, Width = 52, Height = 52 },
            new Label(name, theme.Text("small") with { Size = 28, Color = theme.Color("second") }) { X = 72, Y = 31, Wraps = false },
            .. liked.Select((entry, i) => PictureOf(theme, entry.Key, entry.Value, PlaceOf(i))),
        ];
    }

    public float FixedWidth { get; }

    private static Vector2 PlaceOf(int i) =>
        new(Rim + (ColumnWidth - PictureSize) / 2 + i / Rows * ColumnWidth, 84 + i % Rows * RowHeight);

    private static CostumePicture PictureOf(UITheme theme, CostumeData costume, int points, Vector2 at)
    {
        var picture = new CostumePicture(theme, size: 104)
        {
            Name = costume.name,
            X = at.X,
            Y = at.Y,
            Width = PictureSize,
            Height = PictureSize,
        };
        picture.Set(costume);
        picture.Add(new Image(theme.Picture("tag"))
        {
            Anchor = Anchor.Top,
            Y = 104,
            Width = 76,
            Padding = theme.Inside("tag"),
            Align = Anchor.Middle,
            Children = [new GainLabel(theme, size: 28) { Name = "points", Amount = points }],
        });
        return picture;
    }
}
