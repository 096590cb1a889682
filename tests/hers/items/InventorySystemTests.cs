/*
 * Tests the inventory without its panel: how things stack, overflow, wait, serve in recipes and
 * survive a save. The village is shared by the class, so the constructor begins it anew before it
 * takes the inventory and listens to BagFull. Most tests fill the bag with Give or AddItem, act on
 * it, and compare the strings that Stacks makes of the slots. A first bag has 5 open slots, and a
 * stack of apples holds 10.
 */
using System.Text.Json;
using actor;
using core;
using rules.tests;

namespace item.tests;

public sealed class InventorySystemTests : IClassFixture<Village>, IDisposable
{
    private readonly Village _village;
    private readonly InventorySystem _hers;
    private int _timesFull;

    public InventorySystemTests(Village village)
    {
        _village = village;
        Village.Begin();
        _hers = SystemLocator.InventorySystem;
        _hers.BagFull += OnBagFull;
    }

    /// <summary>
    /// xUnit makes a new instance for each test, so the handler is taken off lest a finished test
    /// go on counting.
    /// </summary>
    public void Dispose() => _hers.BagFull -= OnBagFull;

    [Fact]
    public void Her_first_bag_takes_five_kinds_of_things_and_the_rest_is_kept_beside_it()
    {
        Give("Apel", "Pisang", "Beras", "Telur", "Ayam");
        Assert.Equal(0, _timesFull);

        // The second Apel joins the first in its slot. BagFull is raised for each Tepung, though
        // the two form one stack.
        Give("Apel", "Tepung", "Tepung");

        Assert.Equal(["2 Apel", "Pisang", "Beras", "Telur", "Ayam"], Stacks(_hers.Bag));
        Assert.Equal(["2 Tepung"], Stacks(_hers.Overflow));
        Assert.Equal(2, _timesFull);
    }

    [Fact]
    public void Nothing_she_gets_is_lost_however_much_it_is()
    {
        _hers.AddItem(Item("Gembor"), ItemQuality.Biasa, 18); // one a slot

        Assert.Equal((5, 13), (Stacks(_hers.Bag).Length, Stacks(_hers.Overflow).Length));

        Give("Tas Anyam"); // with room for what waits
        // The new bag opens five more slots, so 5 of the 13 waiting pieces move in and 8 remain.
        Assert.Equal((10, 8), (Stacks(_hers.Bag).Length, Stacks(_hers.Overflow).Length));
    }

    [Theory]
    [InlineData("Tas Anyam", 10)]
    [InlineData("Tas Gunung", 15)]
    public void A_better_bag_has_more_room(string bag, int slots)
    {
        // The bag is given twice to show that the second adds no slots.
        Give("Apel", bag, bag);

        Assert.Equal(slots, _hers.BagSlots.Count(slot => !slot.Locked));
        Assert.Equal(["Apel"], Stacks(_hers.Bag)); // one does not carry a bag in a bag
    }

    /// <summary>
    /// goodness is the factor that the quality puts on energyGain; 0 marks a thing that she cannot
    /// eat and that must stay in the bag.
    /// </summary>
    [Theory]
    [InlineData("Apel", ItemQuality.Biasa, 1)]
    [InlineData("Jamu Kunyit", ItemQuality.Bagus, 1.2f)]
    [InlineData("Stroberi", ItemQuality.Superior, 1.6f)]
    [InlineData("Opor Ayam", ItemQuality.Premium, 2)] // more than she has room for
    [InlineData("Cabai", ItemQuality.Biasa, 0)]
    [InlineData("Sabun Colek", ItemQuality.Biasa, 0)]
    public void What_she_eats_gives_her_strength_and_all_else_stays(string thing, ItemQuality quality, float goodness)
    {
        _hers.AddItem(Item(thing), quality);
        GLOBAL.Player.Energy = 20;

        ((IConsumable)_hers.BagSlots[0].Items[0]).Consume();

        // The product is cut to a whole number, and her strength stops at 80.
        int strength = Math.Min(80, 20 + (int)(Item(thing).energyGain * goodness));
        Assert.Equal((strength, goodness > 0), (GLOBAL.Player.Energy, _hers.Bag.IsEmpty));
    }

    [Fact]
    public void What_she_had_goes_back_where_it_lay_and_what_a_scene_has_given_her_comes_after_it()
    {
        Give("Apel", "Apel", "Pisang");

        _hers.HoldInventory();
        Assert.True(_hers.Bag.IsEmpty);
        Give("Telur", "Pisang");
        _hers.TakeOutAll();
        // What was held comes out behind the things of the scene: its Pisang joins the one already
        // there, and the apples take a new slot.
        Assert.Equal(["Telur", "2 Pisang", "2 Apel"], Stacks(_hers.Bag));
        _hers.ReleaseInventory();
        // The second call must change nothing, or her things would come back twice.
        _hers.ReleaseInventory();

        Assert.Equal(["2 Apel", "2 Pisang", "Telur"], Stacks(_hers.Bag));
    }

    [Fact]
    public void An_egg_that_she_has_eaten_in_a_scene_takes_no_other_with_it()
    {
        Give("Telur", "Telur", "Telur");
        _hers.HoldInventory();
        _hers.TakeOut(Item("Telur"), 1);
        ItemDatabase.ReleaseItem(_hers.Bag.Pieces.Single());
        _hers.AddGift(Item("Apel"), 1);
        _hers.ReleaseInventory();

        // One of the three held eggs was taken out and used up, so two come back and not the
        // number held at first.
        Assert.Equal(["2 Telur", "Apel"], Stacks(_hers.Bag));
    }

    [Fact]
    public void She_keeps_the_best_of_what_she_hands_over()
    {
        _hers.AddItem(Item("Telur"), ItemQuality.Premium);
        _hers.AddItem(Item("Telur"), ItemQuality.Biasa, 2);
        // The Premium egg was added first, yet the two ordinary ones go: the lowest quality is
        // taken before the better.
        _hers.RemoveItem(Item("Telur"), 2);

        Assert.Equal(ItemQuality.Premium, _hers.Bag.Pieces.Single().Quality);
    }

    [Fact]
    public void A_present_for_a_full_bag_waits_until_a_place_is_free()
    {
        Give("Apel", "Pisang", "Beras", "Telur", "Gembor");
        _hers.HoldInventory();
        _hers.AddGift(Item("Kelapa"), 1);
        _hers.AddGift(Item("Mangga"), 1);
        _hers.ReleaseInventory();
        Assert.Equal(["Apel", "Pisang", "Beras", "Telur", "Gembor", "Kelapa", "Mangga"], Stacks(_hers.Bag));

        GLOBAL.Player.Energy = 20;
        ((IConsumable)_hers.BagSlots[1].Items[0]).Consume();

        // Kelapa was the first present and takes the freed slot. Mangga goes on waiting and does
        // not move up, so BagSlots[5] is empty; presents that wait raise no BagFull.
        Assert.Equal(["Apel", "Kelapa", "Beras", "Telur", "Gembor", "Mangga"], Stacks(_hers.Bag));
        Assert.Equal((0, 0), (_timesFull, _hers.BagSlots[5].Count));
    }

    [Fact]
    public void A_present_that_waits_joins_its_like_as_soon_as_that_has_room()
    {
        _hers.AddItem(Item("Apel"), ItemQuality.Biasa, 10);
        Give("Pisang", "Beras", "Telur", "Gembor");
        _hers.AddGift(Item("Apel"), 2);
        Assert.Equal(["10 Apel", "Pisang", "Beras", "Telur", "Gembor", "2 Apel"], Stacks(_hers.Bag));

        // Releasing one apple makes room for one of the two that wait, so the stack is full again
        // and one is left waiting.
        ItemDatabase.ReleaseItem(_hers.BagSlots[0].Items[0]);
        Assert.Equal(["10 Apel", "Pisang", "Beras", "Telur", "Gembor", "Apel"], Stacks(_hers.Bag));
    }

    [Fact]
    public void What_she_puts_into_a_chest_takes_no_waiting_present_along()
    {
        _hers.AddItem(Item("Apel"), ItemQuality.Biasa, 10);
        Give("Pisang", "Beras", "Telur", "Gembor");
        _hers.AddGift(Item("Apel"), 2);
        _hers.AddGift(Item("Kelapa"), 1);

        // The two waiting apples take the slot only after the ten have left it; if they joined
        // during the move, the chest would get 12.
        _hers.MomStorage.MoveFrom(_hers.BagSlots[0]);
        _hers.MomStorage.MoveFrom(_hers.BagSlots[1]);

        Assert.Equal(["10 Apel", "Pisang"], Stacks(_hers.MomStorage));
        Assert.Equal(["2 Apel", "Kelapa", "Beras", "Telur", "Gembor"], Stacks(_hers.Bag));
    }

    /// <summary>
    /// The pieces are listed even when they are not enough: Telur Dadar takes two Telur and one
    /// Bawang, so the second case is incomplete. In the last case Cabai is picked first though
    /// Wader lies before it, and Mujair is one fish too many.
    /// </summary>
    [Theory]
    [InlineData("Sup Sayur", "Cabai, Cabai, Tomat", "Cabai, Cabai, Tomat", true)] // any three vegetables
    [InlineData("Telur Dadar", "Telur, Bawang", "Telur, Bawang", false)]
    [InlineData("Telur Dadar", "Telur, Telur!, Telur, Bawang, Bawang!", "Telur!, Telur, Bawang!", true)] // the best go in
    [InlineData("Ikan Bakar", "Wader, Cabai, Sepat, Mujair", "Cabai, Wader, Sepat", true)]
    public void A_recipe_shows_what_the_bag_has_for_it(string recipe, string bag, string picked, bool isComplete)
    {
        foreach (string name in bag.Split(", "))
        {
            _hers.AddItem(Item(name.TrimEnd('!')), name.EndsWith('!') ? ItemQuality.Bagus : ItemQuality.Biasa);
        }

        (IReadOnlyList<IItem> pieces, bool isEnough) =
            Assert.Single(_hers.CollectRecipeMaterials(_village.Content.Get<Recipe>(recipe)));

        Assert.Equal((picked, isComplete), (string.Join(", ", pieces.Select(Name)), isEnough));
    }

    [Fact]
    public void No_piece_serves_twice_in_a_recipe()
    {
        ItemData chilli = Item("Cabai");
        // Wants one Cabai by name and any two of type Sayur. With Cabai and Tomat, the Cabai is
        // spent on the named place and only Tomat is left for the other two.
        var sambal = new Recipe.AllEntry { materials = { [chilli] = 1 }, any = { [ItemType.Sayur] = 2 }, outputs = [] };
        Give("Cabai", "Tomat");
        Assert.False(new Picking(sambal).PickBestFrom(_hers.Bag).IsComplete);

        Give("Cabai");
        Picking picking = new Picking(sambal).PickBestFrom(_hers.Bag);

        Assert.True(picking.IsComplete);
        Assert.Equal(3, picking.Pieces.Distinct().Count());
    }

    [Fact]
    public void Each_recipe_stands_in_one_book_and_those_of_the_workbench_are_known_from_the_start()
    {
        IReadOnlyList<Recipe> all = _village.Content.All<Recipe>();

        Assert.Equal(all, [.. GLOBAL.CookingRecipes, .. GLOBAL.CraftingRecipes]);
        Assert.Equal(GLOBAL.CraftingRecipes, _hers.KnownRecipes);
    }

    [Fact]
    public void A_save_holds_all_she_has_slot_by_slot()
    {
        const string Slots = """{"data":[],"lock":false}""", Locked = """{"data":[],"lock":true}""";
        string storage = string.Join(',', Enumerable.Repeat(Slots, 15));
        string bag = string.Join(',', [.. Enumerable.Repeat(Slots, 5), .. Enumerable.Repeat(Locked, 10)]);
        // An empty overflow gets no entry in the save.
        Assert.Equal($$"""{"v":2,"bag":[{{bag}}],"momInventory":[{{storage}}],"recipe":[51,52,53,54,55,56,57,58,59,60]}""", _hers.Save());

        // Eleven apples fill one slot and begin a second; three more things fill the bag, and
        // Tepung goes to the overflow. It still waits there in the save, although moving the
        // eleventh apple to the chest has freed a slot.
        _hers.AddItem(Item("Apel"), ItemQuality.Superior, 11);
        Give("Beras", "Telur", "Ayam", "Tepung");
        _hers.PutAway(ItemDatabase.CreateItem(Item("Kursi Rotan"), ItemQuality.Biasa)!); // which stood in her house
        _hers.AddRecipe(_village.Content.Get<Recipe>("Telur Dadar"));
        _hers.MomStorage.Slots[7].MoveFrom(_hers.BagSlots[1]);
        var saved = (string)_hers.Save();
        Assert.Contains("\"overflow\":[{\"data\":[{\"i\":67,\"q\":0}]", saved);

        Load(saved);

        Assert.Equal(saved, _hers.Save());
        Assert.Equal(["Kursi Rotan"], Stacks(_hers.Storage));
        Assert.Equal("Telur Dadar", _hers.KnownRecipes[^1].name);
    }

    [Fact]
    public void A_save_from_before_her_mother_had_a_storage_still_loads()
    {
        Load(
            """{ "v": 1, "bag": [{ "data": [{ "i": 55, "q": 1 }, { "i": 9999, "q": 0 }] }, { "data": [{ "i": 50, "q": 7 }], "lock": true }], "recipe": [1, 9999] }""");

        Assert.Equal(["Apel!", "Pisang"], Stacks(_hers.Bag)); // what no longer exists is left out, what is too good becomes ordinary
        Assert.Equal([false, true], _hers.BagSlots.Select(slot => slot.Locked));
        Assert.Equal(15, _hers.MomStorage.Slots.Count);
        // The workbench recipes are known although the save does not list them all; of its two
        // numbers only 1 adds a recipe.
        Assert.Equal(GLOBAL.CraftingRecipes.Count + 1, _hers.KnownRecipes.Count);
    }

    [Fact]
    public void What_has_no_room_any_more_is_not_lost()
    {
        string apples = string.Join(',', Enumerable.Repeat("""{"i":55,"q":0}""", 12));
        Load(
            $$"""{ "v": 2, "bag": [{ "data": [{{apples}}] }, "gone", { "data": [{ "i": 50, "q": 0 }] }], "momInventory": "gone", "overflow": [{ "data": [{ "i": 67, "q": 0 }] }] }""");

        // Of 12 apples in one saved slot ten stay, and two go behind Tepung in the overflow. The
        // text "gone" in place of a slot still counts as an empty one, and in place of the chest
        // it gives the usual 15 slots.
        Assert.Equal(["10 Apel", "Pisang"], Stacks(_hers.Bag));
        Assert.Equal((3, 15), (_hers.BagSlots.Count, _hers.MomStorage.Slots.Count));
        Assert.Equal(["Tepung", "2 Apel"], Stacks(_hers.Overflow));
    }

    [Theory]
    [InlineData("""{ "bag": [] }""")]
    [InlineData("""{ "v": "two", "bag": [] }""")]
    public void A_broken_save_changes_nothing(string text)
    {
        Give("Apel");

        // Without a version that is a number, Load throws and the bag stays as it was.
        Assert.Throws<JsonException>(() => _hers.Load(text));

        Assert.Equal(["Apel"], Stacks(_hers.Bag));
    }

    /// <summary>
    /// Empty slots are skipped, so the result shows the order of the stacks but not their
    /// positions; for those, read the slots themselves.
    /// </summary>
    private static string[] Stacks(Inventory inventory) =>
        [.. from slot in inventory.Slots
            where slot.Count > 0
            select slot.Count == 1 ? Name(slot.Items[0]) : $"{slot.Count} {Name(slot.Items[0])}"];

    private static string Name(IItem item) => item.Data.name + (item.Quality > ItemQuality.Biasa ? "!" : "");

    private static void Load(string text) => SystemRegistry.Load(new SerializeData([new SystemData("InventorySystem", text)]));

    /// <summary>
    /// Goes through the event instead of AddItem, with an entry of one ordinary piece for each
    /// name, so a repeated name is a repeated gain.
    /// </summary>
    private void Give(params string[] names) => ItemsObtainedEvent.Raise([.. names.Select(name => (Item(name), ItemQuality.Biasa, 1))]);

    private void OnBagFull() => _timesFull++;
    private ItemData Item(string name) => _village.Content.Get<ItemData>(name);
}
