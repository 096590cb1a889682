/*
 * Checks the extension methods for lists, arrays and dictionaries, mostly with small literal
 * collections whose results can be read off directly. The random draw is tested twice: once for
 * which items it appends, and once for how evenly it picks them over many rounds.
 */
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
    public void PickRandom_appends_each_distinct_letter_at_most_once(string? source, int count, string expectedLetters)
    {
        // The parentheses around the null-conditional call below matter: without them a null
        // source would skip PickRandom altogether instead of passing null to it. The 'a' already
        // in the output must not keep the 'a' of the source from being drawn, so "aab" still adds
        // both letters.
        List<char> output = ['a', '!']; // already there, and not changed

        (source?.ToCharArray()).PickRandom(count, output);

        Assert.Equal("a!", string.Concat(output.Take(2)));
        // The draw order is random, so the letters are sorted before comparing.
        Assert.Equal(expectedLetters, string.Concat(output.Skip(2).Order()));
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

        // A round draws 2 of 3 letters, so 3000 rounds give about 2000 draws per letter. For
        // independent draws the standard deviation is about 26, so the margin of 100 is nearly
        // four times that and a chance failure is rare.
        Assert.All(drawn.Values, times => Assert.InRange(times, 1900, 2100));
    }

    [Fact]
    public void ForEachPair_visits_each_pair_once_in_order()
    {
        List<string> pairs = [];
        // Three items make three pairs. The first of a pair is the one that comes earlier in the
        // list, so there is no "ba" and no item paired with itself.
        new List<string> { "a", "b", "c" }.ForEachPair((first, second) => pairs.Add(first + second));

        Assert.Equal(["ab", "ac", "bc"], pairs);
    }

    [Fact]
    public void AddUnique_adds_only_a_missing_item()
    {
        List<string> foods = ["tempe"];

        foods.AddUnique("tempe");
        foods.AddUnique("tahu");

        Assert.Equal(["tempe", "tahu"], foods);
    }

    [Fact]
    public void RemoveNulls_keeps_all_other_items()
    {
        List<string?> foods = [null, "tempe", null, "tahu"];

        foods.RemoveNulls();

        Assert.Equal(["tempe", "tahu"], foods);
    }

    [Fact]
    public void AddOrSet_replaces_the_value_of_an_existing_key()
    {
        var prices = new Dictionary<string, int> { ["tempe"] = 3 };

        prices.AddOrSet("tempe", 4);
        prices.AddOrSet("tahu", 2);

        Assert.Equal(new Dictionary<string, int> { ["tempe"] = 4, ["tahu"] = 2 }, prices);
    }

    [Fact]
    public void Dictionary_can_be_visited_by_entry_key_or_value()
    {
        var prices = new Dictionary<string, int> { ["tempe"] = 4, ["tahu"] = 2 };
        List<string> visited = [];

        prices.ForEach((food, price) => visited.Add($"{food} {price}"));
        prices.ForEachKey(visited.Add);
        prices.ForEachValue(price => visited.Add($"{price}"));

        // The entries are expected in the order they were added, which Dictionary keeps as long as
        // none is removed.
        Assert.Equal(["tempe 4", "tahu 2", "tempe", "tahu", "4", "2"], visited);
    }

    [Fact]
    public void ConvertAll_converts_each_item_of_an_array() =>
        Assert.Equal([5, 4], ((string[])["tempe", "tahu"]).ConvertAll(static food => food.Length));

    [Fact]
    public void Negative_tests_hold_only_for_missing_items()
    {
        List<string> foods = ["tahu"];
        var prices = new Dictionary<string, int> { ["tahu"] = 2 };

        // Joined with "or" under False, and with "and" under True below, so a single wrong answer
        // fails the test.
        Assert.False(foods.NotContains("tahu") || prices.NotContainsKey("tahu") || prices.NotContainsValue(2));
        Assert.True(foods.NotContains("kerupuk") && prices.NotContainsKey("kerupuk") && prices.NotContainsValue(3));
    }
}
