/*
 * Tests CostumeLoadout with a handful of costumes made here, without starting the program. A test
 * puts on some clothes, calls RecordEvents and then changes the loadout; the three events write
 * into one shared list, whose order is compared. Recording starts late on purpose, so that the
 * first clothes leave no entries.
 */
namespace outfit.tests;

/// <summary>Which clothes can be worn together, and which events report a change.</summary>
public sealed class CostumeLoadoutTests : IDisposable
{
    /// <summary>
    /// Shirt and gown both report as Dress, jeans and skirt as Pants. The two sandals are different
    /// objects with the same id, and changing between them counts as no change.
    /// </summary>
    private static readonly CostumeData[] s_costumes =
    [
        CreateCostume(1, "shirt", CostumeSocket.Baju),
        CreateCostume(2, "gown", CostumeSocket.Terusan),
        CreateCostume(3, "jeans", CostumeSocket.Celana),
        CreateCostume(4, "skirt", CostumeSocket.Rok),
        CreateCostume(5, "boots", CostumeSocket.Sepatu),
        CreateCostume(6, "sandals", CostumeSocket.Sepatu),
        CreateCostume(6, "sandals from another crate", CostumeSocket.Sepatu),
    ];

    private readonly TestStage _testStage = new();
    private readonly CostumeLoadout _loadout = new();
    private readonly List<string> _events = [];

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("shirt, jeans", "gown", "Pants: nothing, Pants off, Dress: nothing, Dress off, Dress: gown, Dress on")]
    [InlineData("gown", "skirt", "Dress: nothing, Dress off, Pants: skirt, Pants on")]
    [InlineData("shirt", "jeans", "Pants: jeans, Pants on")]
    [InlineData("boots", "sandals", "Shoes: nothing, Shoes off, Shoes: sandals, Shoes on")]
    [InlineData("sandals", "sandals from another crate", "")]
    [InlineData("gown", "", "Dress: nothing, Dress off")]
    [InlineData("boots", "", "")]
    public void Clothes_that_conflict_with_a_new_costume_are_taken_off_first(string worn, string next, string expected)
    {
        foreach (string name in worn.Split(", ")) _loadout.Equip(Find(name));
        RecordEvents();
        // Without a costume the given type does decide: an empty name clears Dress, which takes
        // off a gown but leaves boots alone.
        _loadout.SetSlot(CostumeType.Dress, Find(next)); // the costume's own socket decides
        Assert.Equal(expected, string.Join(", ", _events));
    }

    [Fact]
    public void Cleared_loadout_has_no_clothes_and_no_listeners()
    {
        _loadout.Equip(Find("shirt"));
        RecordEvents();
        // Drops the listeners without telling them about the shirt, so the list stays empty both
        // now and after the boots.
        _loadout.Clear();
        Assert.Empty(_loadout.Equipped);

        _loadout.Equip(Find("boots"));
        Assert.Empty(_events);
    }

    private void RecordEvents()
    {
        _loadout.CostumeEquipped += (type, costume) => _events.Add($"{type}: {costume?.name ?? "nothing"}");
        _loadout.TypeEquipped += type => _events.Add($"{type} on");
        _loadout.TypeUnequipped += type => _events.Add($"{type} off");
    }

    /// <summary>
    /// Gives null for an unknown name, which the rows with an empty name use to take clothes off.
    /// </summary>
    private static CostumeData? Find(string name) => Array.Find(s_costumes, costume => costume.name == name);
    private static CostumeData CreateCostume(int id, string name, CostumeSocket socket) =>
        new() { id = id, name = name, costumeName = default, socket = socket };
}
