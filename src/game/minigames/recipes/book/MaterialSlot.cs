using item;
using player;
using tovarine.util;
using userInterface;

namespace minigame;

/// <summary>A line of the recipe: something that goes in, and how much of it she has.</summary>
internal sealed class MaterialSlot : Element
{
    /// <summary>It takes two lines of the page.</summary>
    public const float High = 104;

    private const float IconSize = 76, CheckSize = 44;
    private const float Line = 66;

    private MaterialSlot(Kit kit, Piece icon, string words, bool isEnough)
    {
        TextStyle pen = kit.Text("handwriting");
        if (!isEnough) pen = pen with { Color = kit.Color("refused") };
        Height = High;
        Children =
        [
            new Image(icon) { Width = IconSize, Height = IconSize },
            new Image(kit.Icon("check")) { X = 44, Y = 34, Width = CheckSize, Height = CheckSize, IsVisible = isEnough },
            new Label(words, pen)
            {
                X = 86,
                Y = Line - 6 - 46,
                MaxWidth = 290,
                LongStyle = pen with { Size = 38, LineHeight = 38 },
            },
        ];
    }

    /// <summary>A certain thing, of which she may have too few.</summary>
    public static MaterialSlot Of(Kit kit, ItemData thing, int have, int need) =>
        new(kit, thing.icon, $"{thing.Name} {(have < need ? $"{have}/{need}" : TextFormat.Multiplier(need))}", have >= need);

    /// <summary>Any things of a kind. They look like the first of them that she has.</summary>
    public static MaterialSlot Of(Kit kit, ItemType kind, int need, params IReadOnlyList<IItem> pieces) =>
        new(kit, pieces.Count > 0 ? pieces[0].Data.icon : kit.Piece("kind"), $"{kind.GetKindLabel()} {pieces.Count}/{need}", pieces.Count >= need);
}
