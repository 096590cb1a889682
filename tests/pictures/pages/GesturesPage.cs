using core;
using minigame;
using outfit;

namespace pictures;

/// <summary>Gestures of the player character, each in other clothes.</summary>
internal sealed class GesturesPage : Canvas
{
    private const int Columns = 6;
    private const float Scale = 0.5f;

    private static readonly (string Gesture, int[] Costumes)[] s_gestures =
    [
        ("work-cuci-piring-1", [1, 11, 31, 41]), ("work-barista-2", [2, 18, 42]), ("work-staf-balai-1", [7, 14, 34, 46]),
        ("work-rest", [3, 15, 47]), ("work-tired", [8, 23]), ("cheer", [4, 21]),
        ("fishing-wait", [5, 12, 32, 41]), ("fishing-pull", [6, 22]), ("fishing-catch", [7, 17, 48]),
        ("fishing-lost", [1, 19, 47]), ("hammer-1", [2, 13, 44]), ("cook-1", [3, 25]),
    ];

    protected override void OnCreate()
    {
        Fill ground = Root.Add(new Fill(Color.Hex("#F3DFBD")));
        for (int i = 0; i < s_gestures.Length; i++)
        {
            (string gesture, int[] costumes) = s_gestures[i];
            Dress(costumes);
            var character = new MiniGameCharacter(200 + i % Columns * 310, 10 + i / Columns * 540, Scale, isMirrored: i % Columns == 5);
            character.Gesture = character.Draw(gesture, rod: gesture.StartsWith("fishing", StringComparison.Ordinal) ? i % 4 : null);
            ground.Add(character.Body);
            ground.Add(character.Arms);
        }
        Dress([1, 11, 41, 61]);
    }

    private void Dress(int[] costumes)
    {
        CostumeLoadout loadout = SystemLocator.CostumeSystem.Loadout;
        foreach (CostumeType type in Enum.GetValues<CostumeType>()) loadout.Unequip(type);
        foreach (CostumeData costume in Stage.Content.All<CostumeData>()
            .Where(costume => costumes.Contains(costume.id))) loadout.Equip(costume);
    }
}
