using engine.tests;

namespace tovarine.util.tests;

public sealed class CollectionTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData("aab", 3, "ab")]     // duplicates count once
    [InlineData("aab", 0, "")]
    [InlineData("aab", -1, "")]
    [InlineData("abcde", 9, "abcde")]
    [InlineData(null, 3, "")]
    public void PickRandom_appends_each_distinct_item_at_most_once(string? source, int count, string expected)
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
    public void ForEachPair_visits_each_pair_once_in_order()
    {
        List<string> pairs = [];
        new List<string> { "a", "b", "c" }.ForEachPair((first, second) => pairs.Add(first + second));

        Assert.Equal(["ab", "ac", "bc"], pairs);
    }

    [Fact]
    public void Extension_methods_of_lists_and_dictionaries_work()
    {
        List<string?> foods = [null, "tempe", null, "tahu"];
        var prices = new Dictionary<string, int> { ["tempe"] = 3 };
        List<string> events = [];

        foods.RemoveNulls();
        foods.AddUnique("tempe");
        prices.AddOrSet("tempe", 4);
        prices.AddOrSet("tahu", 2);
        prices.ForEach((food, price) => events.Add($"{food} {price}"));
        prices.ForEachKey(events.Add);
        prices.ForEachValue(price => events.Add($"{price}"));

        Assert.Equal(["tempe", "tahu"], foods);
        Assert.Equal(["tempe 4", "tahu 2", "tempe", "tahu", "4", "2"], events);
        Assert.Equal([5, 4], foods.ToArray().ConvertAll(static food => food!.Length));
        Assert.Equal((false, true), (foods.NotContains("tahu"), foods.NotContains("kerupuk")));
        Assert.Equal((false, true), (prices.NotContainsKey("tahu"), prices.NotContainsKey("kerupuk")));
        Assert.Equal((false, true), (prices.NotContainsValue(2), prices.NotContainsValue(3)));
    }
}
