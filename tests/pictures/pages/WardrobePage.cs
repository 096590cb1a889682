using actor;
using userInterface;

namespace pictures;

/// <summary>The player in six outfits, and what else hangs in the wardrobe.</summary>
internal sealed class WardrobePage : Canvas
{
    private static readonly (string Outfit, int Hair, Expression Face, string Ground)[] Looks =
    [
        ("Baju Pulang", 1, Expression.Normal, "#F8CFC8"),
        ("Seragam Kafe", 2, Expression.Senang, "#F9D2B8"),
        ("Baju Kebun", 3, Expression.Normal, "#CFE3B8"),
        ("Setelan Kantor", 4, Expression.Marah, "#C9D2EC"),
        ("Kebaya Melati", 6, Expression.Malu, "#F9CFD3"),
        ("Gaun Putih", 5, Expression.Senang, "#C3E6E3"),
    ];

    public WardrobePage(Kit kit, People people) =>
        Children = [new Fill(Color.Hex("#F3DFBD")), .. Looks.Select((look, i) => Look(kit, people, i))];

    private static Element Look(Kit kit, People people, int place)
    {
        (string outfit, int hair, Expression face, string ground) = Looks[place];
        int[] costumes = [hair, .. people.Table.Outfits[outfit]];
        return new Element
        {
            X = 12 + place * 318,
            Y = 14,
            Width = 308,
            Height = 1052,
            Children =
            [
                new Card(kit, isPage: true) { Width = 308, Height = 1052 },
                new Mask
                {
                    Shape = kit.Piece("card"),
                    X = 8,
                    Y = 8,
                    Width = 292,
                    Height = 962,
                    Children = [new Fill(Color.Hex(ground)), .. people.Dressed("player", face, costumes).Select(layer => new Image(layer) { X = -56, Y = 52, Width = 368, Height = 890 })],
                },
                new Label(outfit, kit.Text("button")) { X = 10, Y = 990, Width = 288, TextAlign = TextAlign.Middle },
            ],
        };
    }
}
