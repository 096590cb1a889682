using engine.tests;

namespace outfit.tests;

public sealed class CostumeLoadoutTests : IDisposable
{
    private static readonly CostumeData[] Pieces =
    [
        Piece(1, "shirt", CostumeSocket.Baju),
        Piece(2, "gown", CostumeSocket.Terusan),
        Piece(3, "jeans", CostumeSocket.Celana),
        Piece(4, "skirt", CostumeSocket.Rok),
        Piece(5, "boots", CostumeSocket.Sepatu),
        Piece(6, "sandals", CostumeSocket.Sepatu),
        Piece(6, "sandals from another crate", CostumeSocket.Sepatu),
    ];

    private readonly QuietStage _quiet = new();
    private readonly CostumeLoadout _loadout = new();
    private readonly List<string> _told = [];

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData("shirt, jeans", "gown", "Pants: nothing, Pants off, Dress: nothing, Dress off, Dress: gown, Dress on")]
    [InlineData("gown", "skirt", "Dress: nothing, Dress off, Pants: skirt, Pants on")]
    [InlineData("shirt", "jeans", "Pants: jeans, Pants on")]
    [InlineData("boots", "sandals", "Shoes: nothing, Shoes off, Shoes: sandals, Shoes on")]
    [InlineData("sandals", "sandals from another crate", "")]
    [InlineData("gown", "", "Dress: nothing, Dress off")]
    [InlineData("boots", "", "")]
    public void Clothes_that_conflict_with_a_new_piece_are_taken_off_first(string worn, string next, string told)
    {
        foreach (string name in worn.Split(", ")) _loadout.Equip(Find(name));
        _loadout.CostumeEquipped += (type, costume) => _told.Add($"{type}: {costume?.name ?? "nothing"}");
        _loadout.TypeEquipped += type => _told.Add($"{type} on");
        _loadout.TypeUnequipped += type => _told.Add($"{type} off");

        _loadout.SetSlot(CostumeType.Dress, Find(next)); // the costume's own socket decides
        Assert.Equal(told, string.Join(", ", _told));

        _told.Clear();
        _loadout.Clear();
        Assert.Empty(_loadout.Equipped);
        _loadout.Equip(Find("boots"));
        Assert.Empty(_told);
    }

    private static CostumeData? Find(string name) => Array.Find(Pieces, piece => piece.name == name);
    private static CostumeData Piece(int id, string name, CostumeSocket socket) =>
        new() { id = id, name = name, costumeName = default, socket = socket };
}
