/*
 * Shows a card for every person in the table, seven to a row. The constructor sorts the people and
 * computes column and row from the index; Card turns these into a position and builds the frame,
 * the masked portrait, the icon and the name.
 */
using actor;
using userInterface;

namespace pictures;

/// <summary>Portrait, icon and name of everyone in the village.</summary>
internal sealed class PeoplePage : Canvas
{
    private const int Columns = 7;

    public PeoplePage(UITheme theme, PersonPictures personPictures)
    {
        // OrderBy is stable, so the player moves to the front and the others keep the order of the
        // table.
        Person[] people = [.. personPictures.Table.People.OrderBy(person => person.Id == "player" ? 0 : 1)];
        Children =
        [
            new Fill(Color.Hex("#F3DFBD")),
            .. people.Select((person, i) => Card(theme, personPictures, person, i % Columns, i / Columns)),
        ];
    }

    /// <summary>
    /// Index 9 is column 2, row 1, which puts the card at x = 557, y = 367. The Icon text of a
    /// person is read as a hex color for the ground behind the portrait.
    /// </summary>
    private static Element Card(UITheme theme, PersonPictures personPictures, Person person, int column, int row)
    {
        // The steps of 271.5 and 353 leave gaps of 7.5 and 9 between cards. The portrait is larger
        // than its mask, which cuts it off at the sides and the bottom.
        const float width = 264, height = 344;
        return new Element
        {
            X = 14 + column * 271.5f,
            Y = 14 + row * 353,
            Width = width,
            Height = height,
            Children =
            [
                new Card(theme, isPage: true) { Width = width, Height = height },
                new Mask
                {
                    Shape = theme.Picture("card"),
                    X = 8,
                    Y = 8,
                    Width = width - 16,
                    Height = 272,
                    Children =
                    [
                        new Fill(Color.Hex(person.Icon)),
                        new Image(personPictures.Portrait(person.Id, Expression.Normal)) { X = -24, Y = 12, Width = 260, Height = 361 },
                    ],
                },
                new Image(personPictures.Icon(person.Id)) { X = 10, Y = 276, Width = 60, Height = 60 },
                new Label(person.ShownName ?? person.Name, theme.Style("small") with { Size = 27 })
                {
                    // Starts beside the icon and ends at 262, just inside the card's width of 264.
                    X = 68,
                    Y = 289,
                    Width = 194,
                    TextAlign = TextAlign.Center,
                },
            ],
        };
    }
}
