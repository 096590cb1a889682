/*
 * Tests what the wardrobe owns, wears, reports and saves. Every test begins with the starting
 * outfit, changes the wardrobe by adding, equipping or loading, and then reads the owned and worn
 * lists. These lists are compared with their order: owned costumes stand in the order they were
 * added, worn ones in the order of their slots. The ids 1, 11, 41 and 61 in the expectations are
 * the starting clothes.
 */
using System.Text.Json;
using core;
using player;

namespace outfit.tests;

/// <summary>The wardrobe of a new game, which holds only the starting outfit.</summary>
public sealed class CostumeSystemTests : IDisposable
{
    // The first one is worn at the beginning: ponytail (id 1), T-shirt (11), jeans (41) and flip-flops (61).
    private const string StartingOutfit = "Baju Pulang", GardenOutfit = "Baju Kebun", CafeUniform = "Seragam Kafe";

    private readonly TestStage _testStage = new();

    public CostumeSystemTests()
    {
        _testStage.StartProgram();
        SystemRegistry.Load();
    }

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Outfit_is_owned_as_soon_as_all_its_costumes_are()
    {
        List<string> addedOutfits = RecordAddedOutfits();
        // The third piece completes the café uniform and raises the event. The fourth is a
        // duplicate and must not raise it again.
        foreach (string name in (string[])["Kemeja Kafe", "Celana Kain", "Sepatu Kanvas", "Sepatu Kanvas"])
        {
            Wardrobe.AddCostume(FindCostume(name));
        }
        Assert.Equal([CafeUniform], addedOutfits);
        Assert.Equal([StartingOutfit, CafeUniform], Wardrobe.OwnedOutfits.Select(outfit => outfit.name));
    }

    [Fact]
    public void Outfit_received_as_a_whole_is_reported_twice_but_owned_once()
    {
        // Listening has to begin before the outfit is added, because both events are raised during
        // that call.
        List<string> addedOutfits = RecordAddedOutfits();
        Wardrobe.AddOutfit(FindOutfit(GardenOutfit));
        Assert.Equal([GardenOutfit, GardenOutfit], addedOutfits); // once with its last costume, and once as an outfit
        Assert.Equal([StartingOutfit, GardenOutfit], Wardrobe.OwnedOutfits.Select(outfit => outfit.name));
    }

    [Fact]
    public void New_hair_style_replaces_the_old_one_among_owned_costumes()
    {
        // The ponytail is no longer owned after this, although it is still on the player's head.
        Wardrobe.AddCostume(FindCostume("Pashmina"));

        Assert.Equal(["Pashmina"],
            Wardrobe.OwnedCostumes.Where(costume => costume.type == CostumeType.Hair).Select(costume => costume.name));
        Assert.Equal("Kuncir Kuda", Wardrobe.GetEquipped(CostumeType.Hair)?.name); // still worn until changed
    }

    [Theory]
    [InlineData(StartingOutfit, 125)]
    [InlineData(GardenOutfit, 280)]
    [InlineData("Setelan Kantor", 650)]
    public void Outfit_costs_as_much_as_its_costumes(string outfit, int coins) => Assert.Equal(coins, FindOutfit(outfit).Price.Money);

    [Theory]
    [InlineData(StartingOutfit, "Fitness -1, Gardening 1")]
    [InlineData(GardenOutfit, "Beauty -1, Gardening 7, Crafting 1")]
    [InlineData("Setelan Kantor", "Beauty 1, Communication 2, Intelligence 7")]
    public void Bonuses_of_worn_clothes_add_up(string outfit, string expected)
    {
        Wardrobe.Loadout.Equip(FindOutfit(outfit));
        // Stats come before skills, each in the order of its enum, and this gives the order of the
        // expected text. Zero bonuses are dropped, negative ones stay.
        IEnumerable<(string Name, int Points)> bonuses =
        [
            .. Enum.GetValues<StatType>().Select(stat => (stat.ToString(), Wardrobe.GetBonus(stat))),
            .. Enum.GetValues<SkillType>().Select(skill => (skill.ToString(), Wardrobe.GetBonus(skill))),
        ];
        IEnumerable<string> descriptions = from bonus in bonuses where bonus.Points != 0 select $"{bonus.Name} {bonus.Points}";
        Assert.Equal(expected, string.Join(", ", descriptions));
    }

    [Fact]
    public void Save_restores_owned_and_worn_clothes()
    {
        // Bought since: tracksuit trousers (43) and a short bob (2), both worn.
        Wardrobe.Load("""
            {
              "costumes": [11, 41, 61, 43, 2], "outfit": ["Baju Pulang"],
              "Hair": 2, "Dress": 11, "Outer": -1, "Pants": 43, "Sock": -1, "Shoes": -1
            }
            """);
        // Each slot follows the save, and -1 empties Shoes although the flip-flops (61) are still
        // owned.
        Assert.Equal([2, 11, 43], Wardrobe.Loadout.Equipped.Select(IdOf));
        // The save is added to the starting clothes: 43 and 2 go to the end, and the new hair
        // style 2 pushes out 1.
        Assert.Equal([11, 41, 61, 43, 2], Wardrobe.OwnedCostumes.Select(IdOf));
        Assert.Equal([StartingOutfit], Wardrobe.OwnedOutfits.Select(outfit => outfit.name));
    }

    [Fact]
    public void Clothes_in_a_save_that_no_longer_exist_are_left_out()
    {
        const int duckSocks = 53; // the only piece in this save that exists
        Wardrobe.Load("""{ "costumes": [999, 53], "outfit": ["Baju Angkasa"], "Hair": -1, "Dress": 999, "Sock": 53 }""");
        // Hair keeps 1 in spite of the -1, and the unknown dress 999 leaves the T-shirt on. Slots
        // that the save doesn't mention keep their clothes.
        Assert.Equal([1, 11, 41, duckSocks, 61], Wardrobe.Loadout.Equipped.Select(IdOf));
        // The starting clothes stay owned even though the save doesn't list them; the socks are
        // added behind them.
        Assert.Equal([1, 11, 41, 61, duckSocks], Wardrobe.OwnedCostumes.Select(IdOf));
        Assert.Equal([StartingOutfit], Wardrobe.OwnedOutfits.Select(outfit => outfit.name));
    }

    [Fact]
    public void Save_without_clothes_keeps_those_of_a_new_game()
    {
        Wardrobe.Load("{}");
        Assert.Equal([1, 11, 41, 61], Wardrobe.Loadout.Equipped.Select(IdOf));
        Assert.Equal([1, 11, 41, 61], Wardrobe.OwnedCostumes.Select(IdOf));
        Assert.Equal([StartingOutfit], Wardrobe.OwnedOutfits.Select(outfit => outfit.name));
    }

    [Fact]
    public void Wardrobe_is_saved_by_costume_ids_and_outfit_names()
    {
        // The shoes are then saved as -1, while 61 remains among the owned costumes.
        Wardrobe.Loadout.Unequip(CostumeType.Shoes);

        // Compared as text, so the names and the order of the keys are fixed too.
        Assert.Equal(
            """{"costumes":[1,11,41,61],"outfit":["Baju Pulang"],"Hair":1,"Dress":11,"Outer":-1,"Pants":41,"Sock":-1,"Shoes":-1}""",
            JsonSerializer.Serialize(Wardrobe.Save()));
    }

    /// <summary>
    /// The returned list goes on filling as outfits are added, so call this before the change under
    /// test.
    /// </summary>
    private static List<string> RecordAddedOutfits()
    {
        List<string> addedOutfits = [];
        Wardrobe.OutfitAdded += outfit => addedOutfits.Add(outfit.name);
        return addedOutfits;
    }

    private static int IdOf(CostumeData costume) => costume.id;
    private CostumeData FindCostume(string name) => _testStage.Stage.Content.Get<CostumeData>(name);
    private Outfit FindOutfit(string name) => _testStage.Stage.Content.Get<Outfit>(name);
}
