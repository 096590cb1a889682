/*
 * Draws six cards side by side, one for each entry of s_looks. OutfitCard equips the hair in the
 * shared costume loadout, draws the avatar with the outfit and face, and frames it with a coloured
 * ground and a label. The cards are built one after the other while Children is filled, so each
 * avatar is drawn before the next hair is equipped.
 */
using actor;
using core;
using outfit;
using userInterface;

namespace pictures;

/// <summary>The player character in six outfits.</summary>
internal sealed class WardrobePage : Canvas
{
    private static readonly (string Outfit, string Hair, Expression Face, string Ground)[] s_looks =
    [
        ("Baju Pulang", "Kuncir Kuda", Expression.Normal, "#F8CFC8"),
        ("Seragam Kafe", "Bob Pendek", Expression.Senang, "#F9D2B8"),
        ("Baju Kebun", "Kepang Dua", Expression.Normal, "#CFE3B8"),
        ("Setelan Kantor", "Poni Tipis", Expression.Marah, "#C9D2EC"),
        ("Kebaya Melati", "Cepol Rapi", Expression.Malu, "#F9CFD3"),
        ("Gaun Putih", "Ikal Panjang", Expression.Senang, "#C3E6E3"),
    ];

    private readonly UITheme _theme;

    public WardrobePage(UITheme theme)
    {
        // Needed before Children is filled, because OutfitCard reads the theme and its content
        // from this field.
        _theme = theme;
        Children =
        [
            new Fill(Color.Hex("#F3DFBD")),
            .. s_looks.Select((look, i) => OutfitCard(look.Outfit, look.Hair, look.Face, look.Ground, i)),
        ];
    }

    private Element OutfitCard(string outfit, string hair, Expression face, string ground, int index)
    {
        ContentStore content = _theme.Stage.Content;
        // Hair comes from the loadout, while outfit and face are passed to Draw. Equipping must
        // therefore come first, or the card would show the hair of the one before it. The last
        // hair stays equipped afterwards.
        SystemLocator.CostumeSystem.Loadout.Equip(content.Get<CostumeData>(hair));
        var player = new PlayerAvatarView { X = -56, Y = 52, Width = 368, Height = 890 };
        player.Draw(content.Get<Outfit>(outfit), face);
        return new Element
        {
            X = 12 + index * 318,
            Y = 14,
            Width = 308,
            Height = 1052,
            Children =
            [
                new Card(_theme, isPage: true) { Width = 308, Height = 1052 },
                new Mask
                {
                    Shape = _theme.Picture("card"),
                    X = 8,
                    Y = 8,
                    Width = 292,
                    Height = 962,
                    Children = [new Fill(Color.Hex(ground)), player],
                },
                new Label(outfit, _theme.Style("button")) { X = 10, Y = 990, Width = 288, TextAlign = TextAlign.Center },
            ],
        };
    }
}
