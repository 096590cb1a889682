using item;
using player;
using tovarine.util;
using userInterface;

namespace minigame;

/// <summary>Line in the list of ingredients: an item or a type of item, and the number of them.</summary>
internal sealed class MaterialSlot : Element
{
    /// <summary>Height of two ruled lines.</summary>
    public const float FixedHeight = 104;

    private const float IconSize = 76, CheckSize = 44;
    private const float Line = 60;

    private MaterialSlot(UITheme theme, UIPicture icon, string words, bool isEnough)
    {
        TextStyle pen = theme.Text("handwriting") with { LineHeight = Line };
        if (!isEnough) pen = pen with { Color = theme.Color("refused") };
        Height = FixedHeight;
        Children =
        [
            new Image(icon) { Width = IconSize, Height = IconSize },
            new Image(theme.Icon("check")) { X = 44, Y = 34, Width = CheckSize, Height = CheckSize, IsVisible = isEnough },
            new HandwrittenLabel(theme, pen.Size, 86, Line, Line)
            {
                Text = words,
                Style = pen,
                LongStyle = pen with { Size = 38, LineHeight = 38 },
                MaxWidth = 290,
            },
        ];
    }

    /// <summary>Creates the line for a certain item. The number that the player has is shown only if it is too low.</summary>
    public static MaterialSlot Of(UITheme theme, ItemData thing, int have, int need)
    {
        string count = have < need ? $"{have}/{need}" : TextFormat.Multiplier(need);
        return new MaterialSlot(theme, thing.icon, $"{thing.Name} {count}", have >= need);
    }

    /// <summary>Creates the line for any items of a type. It has the icon of the first item found.</summary>
    public static MaterialSlot Of(UITheme theme, ItemType kind, int need, params IReadOnlyList<IItem> pieces)
    {
        UIPicture icon = pieces.Count > 0 ? pieces[0].Data.icon : theme.Picture("kind");
        return new MaterialSlot(theme, icon, $"{kind.GetKindLabel()} {pieces.Count}/{need}", pieces.Count >= need);
    }
}
