using System.Numerics;
using userInterface;

namespace outfit;

/// <summary>Shows which clothes a villager likes and dislikes. Hair doesn't matter.</summary>
public sealed class PopUpCostumePoint : PopUpView
{
    // Margin on the left and right, and gap between two types of clothes.
    private const float SideMargin = 76, Gap = 20;

    // Leaves room for the heading.
    private const float MinWidth = 580;

    private readonly UITheme _theme;
    private readonly Row _sections = new() { Anchor = Anchor.TopLeft, X = SideMargin, Y = 136, Spacing = Gap };

    public PopUpCostumePoint(UITheme theme)
    {
        _theme = theme;
        Window = new PopUpWindow(theme)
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
                        new Label(WardrobeTexts.TasteTitle, theme.Style("name")) { Wraps = false }],
                },
                _sections,
                new CloseButton(theme, Hide) { Name = "close" },
            ],
        };
        Children = [theme.CreateBackdrop(), Window];
    }

    /// <summary>Opens the pop-up with the taste of this villager, or waits for its turn.</summary>
    public PopUpCostumePoint Set(CostumePoint taste, Action? onClosed = null)
    {
        OpenOrEnqueue(() => Fill(taste), onClosed);
        return this;
    }

    private void Fill(CostumePoint taste)
    {
        _sections.Children =
        [
            .. from type in Enum.GetValues<CostumeType>()
               where type != CostumeType.Hair
               let costumes = taste.entry.Where(entry => entry.Key.type == type).ToArray()
               where costumes.Length > 0
               select new SectionCostumePoint(_theme, type, costumes),
        ];
        float sectionsWidth = _sections.Children.Cast<SectionCostumePoint>().Sum(static section => section.FixedWidth + Gap) - Gap;
        Window!.Width = MathF.Max(MinWidth, sectionsWidth + 2 * SideMargin);
    }
}

/// <summary>The clothes of one type that a villager has an opinion on, with their points, in two rows.</summary>
internal sealed class SectionCostumePoint : Card
{
    private const int Rows = 2;
    private const float ColumnWidth = 152, RowHeight = 156, PictureSize = 128;

    // Margin on the left and right. Leaves room for the name of the type, which is a little wider than a picture.
    private const float SideMargin = 36;

    public SectionCostumePoint(UITheme theme, CostumeType type, IReadOnlyList<KeyValuePair<CostumeData, int>> costumes) : base(theme)
    {
        int columns = (costumes.Count + Rows - 1) / Rows;
        Width = FixedWidth = 2 * SideMargin + columns * ColumnWidth;
        Height = 412;
        Padding = default;
        string name = WardrobeTexts.NameOf(type.ToTab());
        Children =
        [
            new Image(type.CostumeTypeIcon()) { X = 16, Y = 22, Width = 52, Height = 52 },
            new Label(name, theme.Style("small") with { Size = 28, Color = theme.Color("second") }) { X = 72, Y = 31, Wraps = false },
            .. costumes.Select((entry, i) => NewPicture(theme, entry.Key, entry.Value, GetPosition(i))),
        ];
    }

    public float FixedWidth { get; }

    private static Vector2 GetPosition(int i) =>
        new(SideMargin + (ColumnWidth - PictureSize) / 2 + i / Rows * ColumnWidth, 84 + i % Rows * RowHeight);

    private static CostumePicture NewPicture(UITheme theme, CostumeData costume, int points, Vector2 position)
    {
        var picture = new CostumePicture(theme, costumeSize: 104)
        {
            Name = costume.name,
            X = position.X,
            Y = position.Y,
            Width = PictureSize,
            Height = PictureSize,
        };
        picture.Show(costume);
        picture.Add(new Image(theme.Picture("tag"))
        {
            Anchor = Anchor.Top,
            Y = 104,
            Width = 76,
            Padding = theme.GetPadding("tag"),
            Align = Anchor.Center,
            Children = [new GainLabel(theme, size: 28) { Name = "points", Amount = points }],
        });
        return picture;
    }
}
