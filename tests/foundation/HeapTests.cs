/*
 * Checks a heap of fixed capacity that holds item numbers with a rank and returns the highest rank
 * first. The tests number their items from 0, so an item can serve as an index into an array of
 * ranks. Where the whole order matters, `RemoveAll` empties the heap into a list.
 */
namespace tovarine.util.tests;

public sealed class HeapTests
{
    [Theory]
    [InlineData(new[] { 3, 1, 4, 1, 5 }, new[] { 5, 4, 3, 1, 1 })]
    [InlineData(new[] { 7 }, new[] { 7 })]
    public void Heap_returns_the_highest_rank_first(int[] ranks, int[] expected)
    {
        var heap = new Heap(capacity: 5);
        for (int item = 0; item < ranks.Length; item++) heap.Add(item, ranks[item]);

        // The heap returns items, not ranks, so each is mapped back: for 3, 1, 4, 1, 5 item 4
        // comes first and gives 5. The two items of rank 1 may come in either order here.
        Assert.Equal(expected, RemoveAll(heap).Select(item => ranks[item]));
    }

    /// <summary>The order of equal ranks is arbitrary, but must not change: the paths of villagers depend on it.</summary>
    [Fact]
    public void Items_of_equal_rank_are_always_returned_in_the_same_order()
    {
        var heap = new Heap(capacity: 3);
        for (int item = 0; item < 3; item++) heap.Add(item, rank: 2);

        // This isn't the order of insertion. A change to the heap that treats equal ranks
        // differently fails here even if it still sorts correctly.
        Assert.Equal([0, 2, 1], RemoveAll(heap));
    }

    [Fact]
    public void Heap_item_with_a_raised_rank_moves_up()
    {
        var heap = new Heap(capacity: 3);
        heap.Add(0, rank: 3);
        heap.Add(1, rank: 2);
        heap.Add(2, rank: 1);

        // The rank rises from 1, the lowest, to 4, so item 2 has to pass both others.
        heap.UpdateItem(2, rank: 4);

        Assert.Equal(2, heap.RemoveFirst());
    }

    [Fact]
    public void Heap_contains_an_item_until_it_is_removed()
    {
        const int added = 1, other = 0;
        var heap = new Heap(capacity: 2);
        Assert.False(heap.Contains(added));

        heap.Add(added, rank: 1);
        Assert.True(heap.Contains(added));
        // Item 0 was never added. As 0 is also the default of an int, an untouched entry must not
        // pass for it.
        Assert.False(heap.Contains(other));

        heap.RemoveFirst();
        Assert.False(heap.Contains(added));
    }

    [Fact]
    public void Cleared_heap_contains_nothing()
    {
        var heap = new Heap(capacity: 1);
        heap.Add(0, rank: 1);

        heap.Clear();

        Assert.False(heap.Contains(0));
        Assert.Equal(0, heap.Count);
    }

    [Fact]
    public void Removing_from_an_empty_heap_throws() =>
        Assert.Throws<ArgumentOutOfRangeException>(() => new Heap(capacity: 1).RemoveFirst());

    [Fact]
    public void Adding_to_a_full_heap_throws()
    {
        var heap = new Heap(capacity: 1);
        heap.Add(0, rank: 1);

        Assert.Throws<ArgumentOutOfRangeException>(() => heap.Add(0, rank: 1));
    }

    private static List<int> RemoveAll(Heap heap)
    {
        List<int> items = [];
        while (heap.Count > 0) items.Add(heap.RemoveFirst());
        return items;
    }
}
