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
    private const float Line = 60;

    private MaterialSlot(Kit kit, Piece icon, string words, bool isEnough)
    {
        TextStyle pen = kit.Text("handwriting") with { LineHeight = Line };
        if (!isEnough) pen = pen with { Color = kit.Color("refused") };
        Height = High;
        Children =
        [
            new Image(icon) { Width = IconSize, Height = IconSize },
            new Image(kit.Icon("check")) { X = 44, Y = 34, Width = CheckSize, Height = CheckSize, IsVisible = isEnough },
            new Written(kit, pen.Size, 86, Line, Line)
            {
                Text = words,
                Style = pen,
                LongStyle = pen with { Size = 38, LineHeight = 38 },
                MaxWidth = 290,
            },
        ];
    }

    /// <summary>A certain thing, of which she may have too few.</summary>
    public static MaterialSlot Of(Kit kit, ItemData thing, int have, int need)
    {
        string count = have < need ? $"{have}/{need}" : TextFormat.Multiplier(need);
        return new MaterialSlot(kit, thing.icon, $"{thing.Name} {count}", have >= need);
    }

    /// <summary>Any things of a kind. They look like the first of them that she has.</summary>
    public static MaterialSlot Of(Kit kit, ItemType kind, int need, params IReadOnlyList<IItem> pieces)
    {
        Piece icon = pieces.Count > 0 ? pieces[0].Data.icon : kit.Piece("kind");
        return new MaterialSlot(kit, icon, $"{kind.GetKindLabel()} {pieces.Count}/{need}", pieces.Count >= need);
    }
}
