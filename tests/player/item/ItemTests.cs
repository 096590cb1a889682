/*
 * Follows items from ItemDatabase.CreateItem to ReleaseItem and back into use, and checks the
 * event, texts and prices that players see. Each test runs in a program started by the
 * constructor, and Dispose ends it and checks for errors. The tests of reuse compare object
 * references, because a released item is handed out again by a later creation.
 */
using economy;
using gameEvent;
using localization;

namespace item.tests;

/// <summary>Creation and release of items, and their texts in the content.</summary>
public sealed class ItemTests : IDisposable
{
    // Ids of items.
    private const int Soap = 30, Apple = 55, Unknown = 9999;

    private readonly TestStage _testStage = new();

    public ItemTests()
    {
        _testStage.StartProgram();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Released_item_leaves_the_bag()
    {
        var bag = new Inventory(1);
        IItem apple = ItemDatabase.CreateItem(Apple, ItemQuality.Bagus)!;
        bag.Add(apple);
        // Nothing removes the apple from the bag by hand; the release alone has to empty it.
        ItemDatabase.ReleaseItem(apple);
        Assert.True(bag.IsEmpty);
    }

    [Fact]
    public void Released_item_is_reused_as_another_kind()
    {
        IItem apple = ItemDatabase.CreateItem(Apple, ItemQuality.Bagus)!;
        ItemDatabase.ReleaseItem(apple);

        IItem soap = ItemDatabase.CreateItem(Soap, ItemQuality.Biasa)!;
        Assert.Same(apple, soap);
        // Id, quality and price must be those of the soap; nothing of the apple may survive in the
        // reused object.
        Assert.Equal((Soap, ItemQuality.Biasa), (soap.DataId, soap.Quality));
        Assert.Equal(ItemDatabase.GetItemData(Soap)!.price, ((ISellable)soap).Price);
    }

    [Fact]
    public void Item_released_twice_is_reused_only_once()
    {
        IItem apple = ItemDatabase.CreateItem(Apple, ItemQuality.Biasa)!;
        ItemDatabase.ReleaseItem(apple);
        ItemDatabase.ReleaseItem(apple);
        // If the second release had stored the apple again, both creations would return the same
        // object.
        Assert.NotSame(ItemDatabase.CreateItem(Soap, ItemQuality.Biasa), ItemDatabase.CreateItem(Soap, ItemQuality.Biasa));
    }

    [Fact]
    public void No_item_is_created_for_an_unknown_id() => Assert.Null(ItemDatabase.CreateItem(Unknown, ItemQuality.Biasa));

    [Fact]
    public void ItemsObtainedEvent_lists_all_received_items_at_once()
    {
        List<int> received = [];
        // The number of items is recorded before their ids, so a second event would add another
        // number to the list.
        EVENT.Register<ItemsObtainedEvent>(obtained =>
            received.AddRange([obtained.items.Length, .. obtained.items.Select(item => item.DataId)]));

        // A count of 2 becomes two entries, which gives 2 + 1 = 3 items in one event.
        ItemsObtainedEvent.Raise((ItemDatabase.GetItemData(Apple)!, ItemQuality.Biasa, 2),
            (ItemDatabase.GetItemData(Soap)!, ItemQuality.Biasa, 1));

        Assert.Equal([3, Apple, Apple, Soap], received);
    }

    [Fact]
    public void Every_item_has_a_name_and_a_description_in_both_languages()
    {
        // Each item is paired with each language and both of its texts. A text is faulty if it is
        // empty or contains either "#" or "<", and the result names the item and language for the
        // failure message.
        IEnumerable<string> faultyTexts =
            from item in _testStage.Stage.Content.All<ItemData>()
            from locale in Enum.GetValues<Locale>()
            from text in (string[])[item.itemName[locale], item.itemDescription[locale]]
            where text == "" || text.AsSpan().ContainsAny("#<")
            select $"{item.id}, {item.name}, {locale}: {text}";

        Assert.Empty(faultyTexts);
    }

    /// <summary>
    /// An amount of zero is left out, two amounts are joined by a space, and a price without any
    /// amount becomes a word.
    /// </summary>
    [Fact]
    public void Price_shows_only_currencies_that_are_charged() =>
        Assert.Equal(["Gratis", "<sprite=4>20", "<sprite=5>3", "<sprite=4>20 <sprite=5>3"],
            [new Price(0, 0), new Price(20, 0), new Price(0, 3), new Price(20, 3)]);
}
