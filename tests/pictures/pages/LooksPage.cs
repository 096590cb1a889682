/*
 * Fills a grid of 13 columns, row by row, with the normal portrait of every look in the look
 * table, using the key made from person and look name.
 */
using actor;

namespace pictures;

/// <summary>Portraits of all people in each of their other looks.</summary>
internal sealed class LooksPage : Canvas
{
    private const int Columns = 13;
    /// <summary>
    /// Thirteen columns fill a width of 1920, so a portrait is about 147.7 wide and, at the ratio
    /// 860 to 620, about 204.9 high.
    /// </summary>
    private const float Width = 1920f / Columns, Height = Width * 860 / 620;

    public LooksPage(PersonPictures personPictures)
    {
        string[] looks = [.. personPictures.Table.Looks.All.Select(static look => LookTable.KeyOf(look.Person, look.Name))];
        Children =
        [
            new Fill(Color.Hex("#F8CFC8")),
            .. looks.Select((look, i) => new Image(personPictures.Portrait(look, Expression.Normal))
            {
                X = i % Columns * Width,
                Y = i / Columns * Height,
                Width = Width,
                Height = Height,
            }),
        ];
    }
}
