using item;
using player;
using tovarine.util;
using userInterface;

namespace minigame;

/// <summary>Line in the list of ingredients: an item or a type of item, and the number of them.</summary>
internal sealed class MaterialSlot : Element
{
    /// <summary>Height of the slot: two ruled lines of the recipe book.</summary>
    public const float FixedHeight = 2 * RuledLineHeight;

    private const float RuledLineHeight = 52;

    private const float IconSize = 76, CheckSize = 44;

    // Distance from the upper edge of the slot down to the line on which the text stands, and between two lines of the text.
    private const float TextLineY = 60, TextLineHeight = 60;

    private MaterialSlot(UITheme theme, UIPicture icon, string text, bool isEnough)
    {
        TextStyle textStyle = theme.Style("handwriting") with { LineHeight = TextLineHeight };
        if (!isEnough) textStyle = textStyle with { Color = theme.Color("refused") };
        Height = FixedHeight;
        Children =
        [
            new Image(icon) { Width = IconSize, Height = IconSize },
            new Image(theme.Icon("check")) { X = 44, Y = 34, Width = CheckSize, Height = CheckSize, IsVisible = isEnough },
            new HandwrittenLabel(theme, textStyle.Size, x: 86, TextLineY, TextLineHeight)
            {
                Text = text,
                Style = textStyle,
                LongStyle = textStyle with { Size = 38, LineHeight = 38 },
                MaxWidth = 290,
            },
        ];
    }

    /// <summary>Creates the line for a certain item. The number that the player has is shown only if it is too low.</summary>
    public static MaterialSlot Of(UITheme theme, ItemData itemData, int ownedCount, int neededCount)
    {
        string count = ownedCount < neededCount ? $"{ownedCount}/{neededCount}" : TextFormat.Multiplier(neededCount);
        return new MaterialSlot(theme, itemData.icon, $"{itemData.Name} {count}", ownedCount >= neededCount);
    }

    /// <summary>Creates the line for any items of a type. It has the icon of the first of these items, if there is one.</summary>
    public static MaterialSlot Of(UITheme theme, ItemType itemType, int neededCount, params IReadOnlyList<IItem> items)
    {
        UIPicture icon = items.Count > 0 ? items[0].Data.icon : theme.Picture("kind");
        return new MaterialSlot(theme, icon, $"{itemType.GetKindLabel()} {items.Count}/{neededCount}", items.Count >= neededCount);
    }
}
