/*
 * Draws twelve gestures in a grid of six columns, each on a figure in its own clothes. The figures
 * take their clothes from the one loadout of the costume system, so OnCreate changes that loadout
 * before it makes each figure. After the last one it puts on a fixed outfit, because the loadout
 * outlives the page.
 */
using core;
using minigame;
using outfit;

namespace pictures;

/// <summary>Gestures of the player character, each in other clothes.</summary>
internal sealed class GesturesPage : Canvas
{
    private const int Columns = 6;
    private const float Scale = 0.5f;

    private static readonly (string Gesture, string[] Costumes)[] s_gestures =
    [
        ("work-cuci-piring-1", ["Kuncir Kuda", "Kaos Polos", "Celemek Dapur", "Jins Lama"]),
        ("work-barista-2", ["Bob Pendek", "Kemeja Kafe", "Celana Kain"]),
        ("work-staf-balai-1", ["Kerudung Segi Empat", "Kemeja Putih", "Blazer Kantor", "Rok Panjang"]),
        ("work-rest", ["Kepang Dua", "Blus Batik", "Rok Lipit"]),
        ("work-tired", ["Pashmina", "Gamis Lembut"]),
        ("cheer", ["Poni Tipis", "Daster Bunga"]),
        ("fishing-wait", ["Ikal Panjang", "Kaos Garis", "Rompi Pancing", "Jins Lama"]),
        ("fishing-pull", ["Cepol Rapi", "Terusan Denim"]),
        ("fishing-catch", ["Kerudung Segi Empat", "Tunik Panjang", "Kain Batik"]),
        ("fishing-lost", ["Kuncir Kuda", "Atasan Kebaya", "Rok Lipit"]),
        ("hammer-1", ["Bob Pendek", "Kemeja Flanel", "Celana Kebun"]),
        ("cook-1", ["Kepang Dua", "Gamis Mutiara"]),
    ];

    protected override void OnCreate()
    {
        Fill ground = Root.Add(new Fill(Color.Hex("#F3DFBD")));
        for (int i = 0; i < s_gestures.Length; i++)
        {
            (string gesture, string[] costumes) = s_gestures[i];
            // Has to come before the character is created and drawn, or it would show the clothes
            // of the previous entry.
            Dress(costumes);
            // Index 7 is column 1, row 1, so it stands at x = 510, y = 550. The last column,
            // indexes 5 and 11, is mirrored.
            var character = new MiniGameCharacter(200 + i % Columns * 310, 10 + i / Columns * 540, Scale, isMirrored: i % Columns == 5);
            // The four fishing gestures have indexes 6 to 9 and so get rods 2, 3, 0 and 1. The
            // others get null.
            character.Gesture = character.Draw(gesture, rod: gesture.StartsWith("fishing", StringComparison.Ordinal) ? i % 4 : null);
            ground.Add(character.Body);
            ground.Add(character.Arms);
        }
        Dress(["Kuncir Kuda", "Kaos Polos", "Jins Lama", "Sandal Jepit"]);
    }

    private void Dress(string[] costumes)
    {
        CostumeLoadout loadout = SystemLocator.CostumeSystem.Loadout;
        // A costume list covers just some of the types, so every type is emptied first. Otherwise
        // a piece from the previous figure would stay on.
        foreach (CostumeType type in Enum.GetValues<CostumeType>()) loadout.Unequip(type);
        foreach (string costume in costumes) loadout.Equip(Stage.Content.Get<CostumeData>(costume));
    }
}
