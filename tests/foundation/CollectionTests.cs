using engine.tests;

namespace tovarine.util.tests;

public sealed class CollectionTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.Dispose();

    [Theory]
    [InlineData("aab", 3, "ab")]     // what is there twice has one ticket
    [InlineData("aab", 0, "")]
    [InlineData("aab", -1, "")]
    [InlineData("abcde", 9, "abcde")]
    [InlineData(null, 3, "")]
    public void A_draw_gives_each_item_once_behind_what_was_there(string? source, int count, string expected)
    {
        List<char> output = ['a', '!'];

        (source?.ToCharArray()).PickRandom(count, output);

        Assert.Equal("a!", string.Concat(output.Take(2)));
        Assert.Equal(expected, string.Concat(output.Skip(2).Order()));
    }

    [Fact]
    public void Every_item_is_drawn_equally_often()
    {
        var drawn = new Dictionary<char, int>();
        for (int i = 0; i < 3000; i++)
        {
            List<char> output = [];
            "abc".ToCharArray().PickRandom(2, output);
            foreach (char item in output) drawn.AddOrSet(item, drawn.GetValueOrDefault(item) + 1);
        }

        Assert.All(drawn.Values, times => Assert.InRange(times, 1900, 2100));
    }

    [Fact]
    public void Pairs_come_in_order_and_each_once()
    {
        List<string> pairs = [];
        new List<string> { "a", "b", "c" }.ForEachPair((first, second) => pairs.Add(first + second));

        Assert.Equal(["ab", "ac", "bc"], pairs);
    }

    [Fact]
    public void A_destroyed_thing_counts_as_none()
    {
        SceneObject lamp = _quiet.Add("lamp");
        Assert.Same(lamp, lamp.OrNull());

        lamp.DestroyNow();

        Assert.Null(lamp.OrNull());
    }
}
