/*
 * Checks that IItem.IsSameItem compares kind and quality, and that nothing equals only nothing.
 */
namespace item.tests;

public sealed class SameItemTests
{
    [Fact]
    public void Items_are_the_same_if_kind_and_quality_match()
    {
        var apple = new StubItem(1, ItemQuality.Biasa);

        Assert.True(IItem.IsSameItem(apple, new StubItem(1, ItemQuality.Biasa)));
        Assert.True(IItem.IsSameItem(null, null));
        Assert.False(IItem.IsSameItem(apple, new StubItem(1, ItemQuality.Bagus)));
        Assert.False(IItem.IsSameItem(apple, new StubItem(2, ItemQuality.Biasa)));
        Assert.False(IItem.IsSameItem(apple, null));
    }

    private sealed record StubItem(int DataId, ItemQuality Quality) : IItem
    {
        /// <summary>
        /// Equal for all stubs, so a difference can come only from DataId or Quality.
        /// </summary>
        public int Id => 0;
        public ItemData Data => null!;
        public ItemType ItemType => ItemType.None;
        public int MaxStack => 1;

        /// <summary>
        /// Empty accessors satisfy the interface without storing handlers, as the event is never
        /// raised here.
        /// </summary>
        public event Action<IItem>? Released { add { } remove { } }
    }
}
