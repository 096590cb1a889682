/*
 * Tests the inventory system without its panel: adding and overflow, eating, cutscenes, gifts,
 * recipes, saving and loading. The constructor resets the systems before each test, since the game
 * fixture is shared, and counts the BagFull events. Items arrive through ObtainItems, which raises
 * the event for obtained items, or directly through AddItem and AddGift. Stacks then turns an
 * inventory into short texts in slot order, which are compared with the expected ones.
 */
using System.Text.Json;
using actor;
using core;

namespace item.tests;

/// <summary>
/// The player's bag, chests and recipes. Most items here are food, which stacks up to ten: Apel apple, Ayam chicken, Bawang onion,
/// Beras rice, Cabai chilli, Kelapa coconut, Mangga mango, Pisang banana, Telur egg, Tepung flour, Tomat tomato. In descriptions, an
/// exclamation mark stands for a better quality.
/// </summary>
public sealed class InventorySystemTests : IClassFixture<GameFixture>, IDisposable
{
    // A tool, which fills a slot by itself, and two larger bags.
    private const string WateringCan = "Gembor", Basket = "Tas Anyam", Backpack = "Tas Gunung";

    /// <summary>
    /// xUnit creates one fixture for all tests of this class, so the loaded content is shared
    /// between them.
    /// </summary>
    private readonly GameFixture _game;
    private readonly InventorySystem _inventory;
    /// <summary>
    /// Starts at 0 for each test, because xUnit creates a new instance of the class each time.
    /// </summary>
    private int _timesFull;

    public InventorySystemTests(GameFixture game)
    {
        _game = game;
        // The reset comes before the system is fetched and the handler is added, so that both
        // concern the system this test uses.
        GameFixture.ResetSystems();
        _inventory = SystemLocator.InventorySystem;
        _inventory.BagFull += OnBagFull;
    }

    /// <summary>
    /// The handler is a named method, so the same one can be removed here and does not stay on the
    /// system after the test.
    /// </summary>
    public void Dispose() => _inventory.BagFull -= OnBagFull;

    [Fact]
    public void First_bag_holds_five_stacks_and_the_rest_goes_to_the_overflow()
    {
        ObtainItems("Apel", "Pisang", "Beras", "Telur", "Ayam");
        Assert.Equal(0, _timesFull);

        // The second Apel joins its stack in the full bag. The two Tepung find no slot, and each
        // of them raises BagFull, hence the count of 2.
        ObtainItems("Apel", "Tepung", "Tepung");

        Assert.Equal(["2 Apel", "Pisang", "Beras", "Telur", "Ayam"], Stacks(_inventory.Bag));
        Assert.Equal(["2 Tepung"], Stacks(_inventory.Overflow));
        Assert.Equal(2, _timesFull);
    }

    [Fact]
    public void Overflow_keeps_any_number_of_items_until_a_larger_bag_has_room()
    {
        // Each tool needs its own slot, so 5 of the 18 fit and 13 go to the overflow.
        _inventory.AddItem(Item(WateringCan), ItemQuality.Biasa, 18);
        Assert.Equal((5, 13), (Stacks(_inventory.Bag).Length, Stacks(_inventory.Overflow).Length));

        // The larger bag has ten slots. Five tools move over from the overflow at once, without
        // another call, and 8 stay.
        ObtainItems(Basket);
        Assert.Equal((10, 8), (Stacks(_inventory.Bag).Length, Stacks(_inventory.Overflow).Length));
    }

    [Theory]
    [InlineData(Basket, 10)]
    [InlineData(Backpack, 15)]
    public void Better_bag_has_more_slots(string bag, int slots)
    {
        // The same bag is obtained twice, and the second one must not add further slots.
        ObtainItems("Apel", bag, bag);

        // BagSlots contains locked slots too, so only the open ones are counted.
        Assert.Equal(slots, _inventory.BagSlots.Count(slot => !slot.Locked));
        Assert.Equal(["Apel"], Stacks(_inventory.Bag)); // the bag itself takes no slot
    }

    [Theory]
    [InlineData("Apel", ItemQuality.Biasa, 1)]
    [InlineData("Jamu Kunyit", ItemQuality.Bagus, 1.2f)]
    [InlineData("Stroberi", ItemQuality.Superior, 1.6f)]
    [InlineData("Opor Ayam", ItemQuality.Premium, 2)] // more than the energy limit allows
    public void Eating_gives_energy_by_quality(string itemName, ItemQuality quality, float qualityFactor)
    {
        const int energyBefore = 20, maxEnergy = 80;
        _inventory.AddItem(Item(itemName), quality);
        GLOBAL.Player.Energy = energyBefore;

        ((IConsumable)_inventory.BagSlots[0].Items[0]).Consume();

        // The cast drops the fraction: a gain of 7 with a factor of 1.2 would give 8.4 and count
        // as 8. Above 80 the energy is cut off.
        int expectedEnergy = Math.Min(maxEnergy, energyBefore + (int)(Item(itemName).energyGain * qualityFactor));
        Assert.Equal(expectedEnergy, GLOBAL.Player.Energy);
        Assert.True(_inventory.Bag.IsEmpty);
    }

    /// <summary>
    /// Both items can be cast to IConsumable, so it is Consume itself that must leave the energy
    /// and the bag unchanged.
    /// </summary>
    [Theory]
    [InlineData("Cabai")]
    [InlineData("Sabun Colek")]
    public void Inedible_item_stays_in_the_bag(string itemName)
    {
        _inventory.AddItem(Item(itemName), ItemQuality.Biasa);
        GLOBAL.Player.Energy = 20;

        ((IConsumable)_inventory.BagSlots[0].Items[0]).Consume();

        Assert.Equal(20, GLOBAL.Player.Energy);
        Assert.False(_inventory.Bag.IsEmpty);
    }

    [Fact]
    public void Bag_contents_return_after_a_cutscene_followed_by_items_received_in_it()
    {
        ObtainItems("Apel", "Apel", "Pisang");
        _inventory.HoldInventory();
        Assert.True(_inventory.Bag.IsEmpty);

        // The bag is empty now, so these two start new stacks. On release the held items come
        // first: this Pisang joins the held one, and Telur goes behind it.
        ObtainItems("Telur", "Pisang");
        _inventory.ReleaseInventory();
        Assert.Equal(["2 Apel", "2 Pisang", "Telur"], Stacks(_inventory.Bag));
    }

    [Fact]
    public void Bag_contents_return_only_once_after_a_cutscene()
    {
        ObtainItems("Apel");
        _inventory.HoldInventory();

        // The second release has nothing left to return. If it added the held items again, the bag
        // would show "2 Apel".
        _inventory.ReleaseInventory();
        _inventory.ReleaseInventory();

        Assert.Equal(["Apel"], Stacks(_inventory.Bag));
    }

    [Fact]
    public void Bag_contents_can_return_during_a_cutscene()
    {
        ObtainItems("Apel", "Apel", "Pisang");
        _inventory.HoldInventory();
        ObtainItems("Telur", "Pisang");
        // The held items are added behind those received in the cutscene, so Pisang joins the
        // stack already there and the apples come last.
        _inventory.UnstashAll();
        Assert.Equal(["Telur", "2 Pisang", "2 Apel"], Stacks(_inventory.Bag));

        // The release still restores the order from before the cutscene, and it must not add the
        // items that UnstashAll has already returned.
        _inventory.ReleaseInventory();
        Assert.Equal(["2 Apel", "2 Pisang", "Telur"], Stacks(_inventory.Bag));
    }

    [Fact]
    public void Item_used_up_in_a_cutscene_is_removed_from_the_bag_only_once()
    {
        ObtainItems("Telur", "Telur", "Telur");
        _inventory.HoldInventory();
        // Brings one of the three held eggs into the empty bag. Single below also checks that it
        // is only one.
        _inventory.EnsureInBag(Item("Telur"), 1);
        ItemDatabase.ReleaseItem(_inventory.Bag.Items.Single());
        _inventory.AddGift(Item("Apel"), 1);
        _inventory.ReleaseInventory();

        // One egg was used up, so two of the three return. Three would mean that the used egg came
        // back, and one that it was taken away twice.
        Assert.Equal(["2 Telur", "Apel"], Stacks(_inventory.Bag));
    }

    [Fact]
    public void Removing_items_takes_the_lowest_quality_first()
    {
        // The best egg is added first, so taking items simply in the order of adding would remove
        // it and fail the test.
        _inventory.AddItem(Item("Telur"), ItemQuality.Premium);
        _inventory.AddItem(Item("Telur"), ItemQuality.Biasa, 2);
        _inventory.RemoveItem(Item("Telur"), 2);

        Assert.Equal(ItemQuality.Premium, _inventory.Bag.Items.Single().Quality);
    }

    [Fact]
    public void Gift_for_a_full_bag_waits_for_the_next_free_slot()
    {
        // These five kinds fill the open slots, so neither gift has a regular place when the bag
        // returns.
        ObtainItems("Apel", "Pisang", "Beras", "Telur", WateringCan);
        _inventory.HoldInventory();
        _inventory.AddGift(Item("Kelapa"), 1);
        _inventory.AddGift(Item("Mangga"), 1);
        _inventory.ReleaseInventory();
        Assert.Equal(["Apel", "Pisang", "Beras", "Telur", WateringCan, "Kelapa", "Mangga"], Stacks(_inventory.Bag));

        GLOBAL.Player.Energy = 20;
        ((IConsumable)_inventory.BagSlots[1].Items[0]).Consume();

        // Eating Pisang frees the second slot, and Kelapa, which has waited longest, moves there
        // while Mangga goes on waiting.
        Assert.Equal(["Apel", "Kelapa", "Beras", "Telur", WateringCan, "Mangga"], Stacks(_inventory.Bag));
        // Gifts raise no BagFull. Stacks skips empty slots, so the count of BagSlots[5] is what
        // shows that Mangga has not moved up into the place Kelapa left.
        Assert.Equal((0, 0), (_timesFull, _inventory.BagSlots[5].Count));
    }

    [Fact]
    public void Waiting_gift_joins_a_stack_of_its_kind_as_soon_as_that_has_room()
    {
        // A full stack of ten, so the two gift apples below must wait in a stack of their own.
        _inventory.AddItem(Item("Apel"), ItemQuality.Biasa, 10);
        ObtainItems("Pisang", "Beras", "Telur", WateringCan);
        _inventory.AddGift(Item("Apel"), 2);
        Assert.Equal(["10 Apel", "Pisang", "Beras", "Telur", WateringCan, "2 Apel"], Stacks(_inventory.Bag));

        // Nine apples are left, so one of the two waiting ones fills the stack up to ten and the
        // other keeps waiting.
        ItemDatabase.ReleaseItem(_inventory.BagSlots[0].Items[0]);
        Assert.Equal(["10 Apel", "Pisang", "Beras", "Telur", WateringCan, "Apel"], Stacks(_inventory.Bag));
    }

    [Fact]
    public void Moving_a_stack_to_a_chest_leaves_waiting_gifts_in_the_bag()
    {
        _inventory.AddItem(Item("Apel"), ItemQuality.Biasa, 10);
        ObtainItems("Pisang", "Beras", "Telur", WateringCan);
        _inventory.AddGift(Item("Apel"), 2);
        _inventory.AddGift(Item("Kelapa"), 1);

        // The ten apples leave the first slot, and the two waiting ones take it instead of
        // following them into the chest.
        _inventory.MomStorage.MoveFrom(_inventory.BagSlots[0]);
        // The same with Pisang, whose slot goes to the waiting Kelapa.
        _inventory.MomStorage.MoveFrom(_inventory.BagSlots[1]);

        Assert.Equal(["10 Apel", "Pisang"], Stacks(_inventory.MomStorage));
        Assert.Equal(["2 Apel", "Kelapa", "Beras", "Telur", WateringCan], Stacks(_inventory.Bag));
    }

    /// <summary>
    /// Items are picked even if the recipe stays incomplete, as in the second case. They come in
    /// the order of the recipe and not of the bag: in the last case Cabai precedes Wader, and
    /// Mujair is left over because two fish are enough.
    /// </summary>
    [Theory]
    [InlineData("Sup Sayur", "Cabai, Cabai, Tomat", "Cabai, Cabai, Tomat", true)] // any three vegetables
    [InlineData("Telur Dadar", "Telur, Bawang", "Telur, Bawang", false)]
    [InlineData("Telur Dadar", "Telur, Telur!, Telur, Bawang, Bawang!", "Telur!, Telur, Bawang!", true)] // the best quality is picked
    [InlineData("Ikan Bakar", "Wader, Cabai, Sepat, Mujair", "Cabai, Wader, Sepat", true)]
    public void Best_matching_ingredients_in_the_bag_are_picked_for_a_recipe(string recipe, string bag, string picked, bool isComplete)
    {
        // The exclamation mark is cut off to find the item and decides its quality. Name puts it
        // back for the comparison, so the bag and the expected items use the same notation.
        foreach (string name in bag.Split(", "))
        {
            _inventory.AddItem(Item(name.TrimEnd('!')), name.EndsWith('!') ? ItemQuality.Bagus : ItemQuality.Biasa);
        }

        (IReadOnlyList<IItem> pickedItems, bool isEnough) =
            Assert.Single(_inventory.CollectRecipeMaterials(_game.Content.Get<Recipe>(recipe)));

        Assert.Equal(picked, string.Join(", ", pickedItems.Select(Name)));
        Assert.Equal(isComplete, isEnough);
    }

    [Fact]
    public void No_item_counts_twice_in_a_recipe()
    {
        ItemData chilli = Item("Cabai");
        // Cabai is itself a vegetable and fits both parts of the recipe, which needs three items
        // in all.
        var sambal = new Recipe.AllEntry { materials = { [chilli] = 1 }, any = { [ItemType.Sayur] = 2 }, outputs = [] };
        // Two items must not be enough. Counting Cabai both as itself and as one of the two
        // vegetables would make the recipe look complete.
        ObtainItems("Cabai", "Tomat");
        Assert.False(new IngredientSelection(sambal).PickBestFrom(_inventory.Bag).IsComplete);

        ObtainItems("Cabai");
        IngredientSelection selection = new IngredientSelection(sambal).PickBestFrom(_inventory.Bag);

        Assert.True(selection.IsComplete);
        Assert.Equal(3, selection.Items.Distinct().Count());
    }

    /// <summary>
    /// The sequences are compared in order, so the cooking recipes must come first in the content.
    /// A recipe that is missing or is in both books makes them differ.
    /// </summary>
    [Fact]
    public void Each_recipe_is_in_one_book() =>
        Assert.Equal(_game.Content.All<Recipe>(), [.. GLOBAL.CookingRecipes, .. GLOBAL.CraftingRecipes]);

    [Fact]
    public void Crafting_recipes_are_known_from_the_start() => Assert.Equal(GLOBAL.CraftingRecipes, _inventory.KnownRecipes);

    [Fact]
    public void Save_lists_the_slots_of_all_inventories()
    {
        const string EmptySlot = """{"data":[],"lock":false}""", LockedSlot = """{"data":[],"lock":true}""";
        // The chest has 15 open slots. The bag has 15 too, but only the first 5 are open.
        string storage = string.Join(',', Enumerable.Repeat(EmptySlot, 15));
        string bag = string.Join(',', [.. Enumerable.Repeat(EmptySlot, 5), .. Enumerable.Repeat(LockedSlot, 10)]);
        // The whole text is compared, so the order of the keys counts as well. An overflow is not
        // expected here, because it has no items.
        Assert.Equal($$"""{"v":2,"bag":[{{bag}}],"momInventory":[{{storage}}],"recipe":[51,52,53,54,55,56,57,58,59,60]}""",
            _inventory.Save());
    }

    [Fact]
    public void Save_restores_all_inventories_and_recipes()
    {
        // Eleven apples make a stack of ten and a single one. With the next three kinds the five
        // slots are full, and Tepung goes to the overflow.
        _inventory.AddItem(Item("Apel"), ItemQuality.Superior, 11);
        ObtainItems("Beras", "Telur", "Ayam", "Tepung");
        _inventory.StoreItem(ItemDatabase.CreateItem(Item("Kursi Rotan"), ItemQuality.Biasa)!); // furniture from the house
        _inventory.AddRecipe(_game.Content.Get<Recipe>("Telur Dadar"));
        // Moves the single apple to the eighth chest slot. This leaves a gap in the bag and empty
        // slots before it in the chest, so places must be saved and not just items.
        _inventory.MomStorage.Slots[7].MoveFrom(_inventory.BagSlots[1]);
        var saved = (string)_inventory.Save();
        // Makes sure that the save really has an overflow, with Tepung as item 67, before loading
        // is tested with it.
        Assert.Contains("\"overflow\":[{\"data\":[{\"i\":67,\"q\":0}]", saved);

        Load(saved);

        // Saving again must give the same text, which compares all saved slots and recipes at
        // once.
        Assert.Equal(saved, _inventory.Save());
        Assert.Equal(["Kursi Rotan"], Stacks(_inventory.Storage));
        Assert.Equal("Telur Dadar", _inventory.KnownRecipes[^1].name);
    }

    [Fact]
    public void Version_1_save_without_MomStorage_still_loads()
    {
        Load("""
            {
              "v": 1,
              "bag": [{ "data": [{ "i": 55, "q": 1 }, { "i": 9999, "q": 0 }] }, { "data": [{ "i": 50, "q": 7 }], "lock": true }],
              "recipe": [1, 9999]
            }
            """);

        // Unknown items are left out, and an unknown quality becomes the lowest one.
        Assert.Equal(["Apel!", "Pisang"], Stacks(_inventory.Bag));
        // The bag has as many slots as the save lists, here two. The second stays locked although
        // it holds an item.
        Assert.Equal([false, true], _inventory.BagSlots.Select(slot => slot.Locked));
        // The save has no chest, so it gets its usual 15 empty slots.
        Assert.Equal(15, _inventory.MomStorage.Slots.Count);
        // Recipe 1 is added to the crafting recipes, which are known anyway, and recipe 9999 is
        // ignored.
        Assert.Equal(GLOBAL.CraftingRecipes.Count + 1, _inventory.KnownRecipes.Count);
    }

    [Fact]
    public void Saved_items_that_no_longer_fit_go_to_the_overflow()
    {
        // Two more than a stack holds, all in one saved slot. Ten stay there, and two go to the
        // overflow behind the saved Tepung.
        string apples = string.Join(',', Enumerable.Repeat("""{"i":55,"q":0}""", 12));
        Load($$"""
            {
              "v": 2,
              "bag": [{ "data": [{{apples}}] }, "gone", { "data": [{ "i": 50, "q": 0 }] }],
              "momInventory": "gone",
              "overflow": [{ "data": [{ "i": 67, "q": 0 }] }]
            }
            """);

        Assert.Equal(["10 Apel", "Pisang"], Stacks(_inventory.Bag));
        // The unreadable entry "gone" still counts as an empty slot, so the bag has three, and the
        // unreadable chest is replaced by 15 slots.
        Assert.Equal((3, 15), (_inventory.BagSlots.Count, _inventory.MomStorage.Slots.Count));
        Assert.Equal(["Tepung", "2 Apel"], Stacks(_inventory.Overflow));
    }

    [Theory]
    [InlineData("""{ "bag": [] }""")] // without a version
    [InlineData("""{ "v": "two", "bag": [] }""")]
    public void Broken_inventory_save_is_refused_and_changes_nothing(string text)
    {
        // The apple is there before the failed load, so the last line can show that the bag was
        // not cleared first.
        ObtainItems("Apel");

        // Calls Load on the system itself, so that the exception reaches the test directly.
        Assert.Throws<JsonException>(() => _inventory.Load(text));

        Assert.Equal(["Apel"], Stacks(_inventory.Bag));
    }

    private static string[] Stacks(Inventory inventory) =>
        [.. from slot in inventory.Slots
            where slot.Count > 0
            select slot.Count == 1 ? Name(slot.Items[0]) : $"{slot.Count} {Name(slot.Items[0])}"];

    /// <summary>
    /// Each quality above Biasa gets the same mark, so tests that must tell the better ones apart
    /// compare Quality itself.
    /// </summary>
    private static string Name(IItem item) => item.Data.name + (item.Quality > ItemQuality.Biasa ? "!" : "");

    /// <summary>
    /// Passes the data of this one system through the registry. The tests go on reading _inventory
    /// afterwards, so they rely on the load filling the existing system.
    /// </summary>
    private static void Load(string text) => SystemRegistry.Load(new SerializeData([new SystemData("InventorySystem", text)]));

    /// <summary>
    /// Each name becomes an entry of its own with a count of 1, so a repeated name arrives as two
    /// entries and not as a stack of two.
    /// </summary>
    private void ObtainItems(params string[] names) =>
        ItemsObtainedEvent.Raise([.. names.Select(name => (Item(name), ItemQuality.Biasa, 1))]);

    private void OnBagFull() => _timesFull++;
    private ItemData Item(string name) => _game.Content.Get<ItemData>(name);
}
