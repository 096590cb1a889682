/*
 * Builds a card once, in its constructor, from a single row: the icon, the name above the
 * description, and the caller's elements stacked in a column at the right.
 */
namespace userInterface;

/// <summary>Shows what a question is about: an item's icon, name and description, with further elements at the right.</summary>
public sealed class Subject : Card
{
    private const float IconSize = 112;

    public Subject(Kit kit, Piece icon, string name, string description, params Element[] right) : base(kit)
    {
        Width = Length.Fill;
        Children =
        [
            new Row
            {
                // Row and text column both fill, so the text gets the width that the icon of 112
                // and the right column leave.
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
                        Children = [new Label(name, kit.Text("name")), new Label(description, kit.Text("small"))],
                    },
                    new Column { Spacing = 12, Align = Anchor.TopRight, Children = right },
                ],
            },
        ];
    }
}
