/*
 * Fills a canvas with two rows of three portraits, one outfit to a row, each drawn once with its
 * own expression.
 */
using actor;
using outfit;
using userInterface;

namespace pictures;

/// <summary>Portraits of the player character as in dialogues: two outfits with three faces each.</summary>
internal sealed class FacesPage : Canvas
{
    public FacesPage(UITheme theme)
    {
        ContentStore content = theme.Stage.Content;
        Children =
        [
            new Fill(Color.Hex("#F8CFC8")),
            .. Faces(content.Get<Outfit>("Baju Pulang"), y: 0, Expression.Normal, Expression.Kaget, Expression.Sedih),
            .. Faces(content.Get<Outfit>("Setelan Kantor"), y: 540, Expression.Senang, Expression.Malu, Expression.Marah),
        ];
    }

    /// <summary>
    /// The lambda runs while the spread in the constructor fills Children, so the views are created
    /// there. The third face stands at x = 60 + 2 * 630 = 1320.
    /// </summary>
    private static IEnumerable<Element> Faces(Outfit outfit, float y, params Expression[] faces) => faces.Select((face, i) =>
    {
        var player = new PlayerAvatarView { IsPortrait = true, X = 60 + i * 630, Y = y, Width = 540, Height = 540 };
        player.Draw(outfit, face);
        return player;
    });
}
