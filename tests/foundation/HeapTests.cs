namespace tovarine.util.tests;

public sealed class HeapTests
{
    [Theory]
    [InlineData("3 1 4 1 5", "5 4 3 1 1")]
    [InlineData("2a 2b 2c", "2a 2c 2b")]     // paths depend on this order of equals
    [InlineData("7", "7")]
    public void The_greatest_comes_first(string added, string expected)
    {
        var heap = new Heap<Guest>(capacity: 5);
        foreach (string name in added.Split(' ')) heap.Add(new Guest(name));

        List<string> left = [];
        while (heap.Count > 0) left.Add(heap.RemoveFirst().Name);

        Assert.Equal(expected, string.Join(' ', left));
    }

    [Fact]
    public void Who_has_become_greater_moves_up()
    {
        var heap = new Heap<Guest>(capacity: 3);
        Guest last = new("1");
        heap.Add(new Guest("3"));
        heap.Add(new Guest("2"));
        heap.Add(last);

        last.Rank = 4;
        heap.UpdateItem(last);

        Assert.Same(last, heap.RemoveFirst());
    }

    [Fact]
    public void It_knows_who_is_in_it()
    {
        var heap = new Heap<Guest>(capacity: 1);
        Guest guest = new("1"), stranger = new("1");
        Assert.False(heap.Contains(guest));

        heap.Add(guest);
        Assert.True(heap.Contains(guest));
        Assert.False(heap.Contains(stranger));
        Assert.Throws<ArgumentOutOfRangeException>(() => heap.Add(stranger));

        heap.RemoveFirst();
        Assert.False(heap.Contains(guest));
        Assert.Throws<ArgumentOutOfRangeException>(() => heap.RemoveFirst());

        heap.Add(guest);
        heap.Clear();
        Assert.False(heap.Contains(guest));
    }

    private sealed class Guest(string name) : IHeapItem<Guest>
    {
        public string Name => name;
        public int Rank { get; set; } = name[0] - '0';
        public int HeapIndex { get; set; }

        public int CompareTo(Guest? other) => Rank.CompareTo(other?.Rank);
    }
}
