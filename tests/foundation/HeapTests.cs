namespace tovarine.util.tests;

public sealed class HeapTests
{
    [Theory]
    [InlineData("3 1 4 1 5", "5 4 3 1 1")]
    [InlineData("2a 2b 2c", "2a 2c 2b")]     // paths depend on this order of equals
    [InlineData("7", "7")]
    public void Heap_returns_the_highest_rank_first(string added, string expected)
    {
        string[] items = added.Split(' ');
        var heap = new Heap(capacity: 5);
        for (int i = 0; i < items.Length; i++) heap.Add(i, rank: items[i][0] - '0');

        List<string> removed = [];
        while (heap.Count > 0) removed.Add(items[heap.RemoveFirst()]);

        Assert.Equal(expected, string.Join(' ', removed));
    }

    [Fact]
    public void Heap_item_with_a_raised_rank_moves_up()
    {
        var heap = new Heap(capacity: 3);
        heap.Add(0, rank: 3);
        heap.Add(1, rank: 2);
        heap.Add(2, rank: 1);

        heap.UpdateItem(2, rank: 4);

        Assert.Equal(2, heap.RemoveFirst());
    }

    [Fact]
    public void Heap_knows_which_items_it_contains()
    {
        const int added = 1, other = 0;
        var heap = new Heap(capacity: 2);
        Assert.False(heap.Contains(added));

        heap.Add(added, rank: 1);
        Assert.True(heap.Contains(added));
        Assert.False(heap.Contains(other));

        heap.RemoveFirst();
        Assert.False(heap.Contains(added));
        Assert.Throws<ArgumentOutOfRangeException>(() => heap.RemoveFirst());

        heap.Add(added, rank: 1);
        heap.Add(other, rank: 1);
        Assert.Throws<ArgumentOutOfRangeException>(() => heap.Add(other, rank: 1));

        heap.Clear();
        Assert.False(heap.Contains(added));
    }
}
