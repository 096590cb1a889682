namespace userInterface;

/// <summary>What a question is about: a thing, what there is to know of it, and at its right what goes with it.</summary>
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
