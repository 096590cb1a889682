using System.Numerics;
using core;
using outfit;
using player;
using userInterface;

namespace screens;

/// <summary>Lists the garments that the player character wears, with their effect on a training.</summary>
internal sealed class HelpfulClothes : Column
{
    private const float PictureSize = 84;

    public HelpfulClothes(UITheme theme, StatType stat)
    {
        CostumeData[] worn = [.. CostumeSystem.WardrobeSlots.Select(SystemLocator.CostumeSystem.GetEquipped).OfType<CostumeData>()];
        // Five garments need smaller rows.
        float height = worn.Length == CostumeSystem.WardrobeSlots.Count ? 76 : 90;
        (X, Y) = (472, 14);
        Children =
        [
            new Label(TrainingTexts.ClothesHelp, theme.Style("answer") with { Size = 30, Color = theme.Color("second") }) { Height = 50 },
            .. worn.Select(costume => CreateRow(theme, costume, costume[stat], height)),
        ];
    }

    private static Element CreateRow(UITheme theme, CostumeData costume, int points, float height)
    {
        float size = MathF.Min(PictureSize, height - 4);
        var picture = new CostumePicture(theme) { Scale = new Vector2(size / 128), Pivot = Anchor.TopLeft };
        picture.Show(costume);
        return new Element
        {
            Width = 540,
            Height = height,
            Children =
            [
                picture,
                new Label(costume.costumeName, theme.Style("small")) { X = 104, Y = size / 2 - 19, Wraps = false },
                new GainLabel(theme, size: 34) { Anchor = Anchor.TopRight, Y = size / 2 - 21, Amount = points, IsVisible = points != 0 },
            ],
        };
    }
}
