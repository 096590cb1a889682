/*
 * Lays out icon, texts and the caller's elements in one row, built once in the constructor. No
 * field keeps the labels or the icon, so the card has no setter for showing another item.
 */
namespace userInterface;

/// <summary>Shows what a question is about: an item's icon, name and description, with further elements at the right.</summary>
public sealed class ItemSummaryCard : Card
{
    private const float IconSize = 112;

    public ItemSummaryCard(UITheme theme, UIPicture icon, string name, string description, params Element[] right) : base(theme)
    {
        Width = Length.Fill;
        Children =
        [
            new Row
            {
                // The row fills the card so that the text column, which also fills, can take the
                // width beside the icon and the right column.
                Width = Length.Fill,
                Spacing = 24,
                Align = Anchor.Left,
                Children =
                [
                    new Image(icon) { Width = IconSize, Height = IconSize },
                    new Column
                    {
                        Width = Length.Fill,
                        Spacing = 8,
                        Children = [new Label(name, theme.Style("name")), new Label(description, theme.Style("small"))],
                    },
                    new Column { Spacing = 12, Align = Anchor.TopRight, Children = right },
                ],
            },
        ];
    }
}
