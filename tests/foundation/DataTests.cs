/*
 * Checks how content and save data are stored as JSON and how data collections choose their items.
 * The two dictionary types differ in form and in their treatment of duplicate keys, which the
 * first tests pin down together with the exact stored text. The later tests use Goods, a plain
 * list, and SeasonGoods, which picks one of several lists by rule, with Switch as a rule that a
 * test can turn on and off. The last of them builds the same structure from files through a
 * ContentStore.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using rules;
using tovarine.util;

namespace core.tests;

public sealed class DataTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Dictionary_is_stored_as_pairs_and_the_last_of_a_duplicate_key_wins()
    {
        // The entry with a null key is dropped, and the second "a" overwrites 1 with 3. After "b"
        // is removed from Map, a single pair is written, so Map is what gets stored.
        const string stored = """{"entries":[{"key":"a","value":1},{"key":"b","value":2},{"key":null,"value":9},{"key":"a","value":3}]}""";

        var prices = JsonSerializer.Deserialize<SerializedDictionary<string, int>>(stored)!;
        Assert.Equal(new Dictionary<string, int> { ["a"] = 3, ["b"] = 2 }, prices.Map);

        prices.Map.Remove("b");
        Assert.Equal("""{"entries":[{"key":"a","value":3}]}""", JsonSerializer.Serialize(prices));
    }

    [Fact]
    public void Small_table_returns_the_first_value_of_a_duplicate_key()
    {
        SerializeDic<string, int> gates = LoadTable();

        Assert.Equal(1, gates["a"]);
        // Lookup tolerates the duplicate "a" and stops at its first value, but a real dictionary
        // cannot hold both, so the conversion throws.
        Assert.Throws<ArgumentException>(gates.ToDictionary);
    }

    [Fact]
    public void Small_table_has_no_value_for_a_missing_key()
    {
        SerializeDic<string, int> gates = LoadTable();

        Assert.Equal(0, gates.GetValueOrDefault("c"));
        Assert.False(gates.TryGetValue("c", out _));
        // Unlike Dictionary, setting a missing key does not add it but throws.
        Assert.Throws<ArgumentOutOfRangeException>(() => gates["c"] = 1);
    }

    [Fact]
    public void Small_table_is_stored_as_two_lists()
    {
        SerializeDic<string, int> gates = LoadTable();

        // "b" is the second key, so the second value changes from 2 to 5. The duplicate "a" with
        // its 3 is kept when storing.
        gates["b"] = 5;

        Assert.Equal("""{"keys":["a","b","a"],"values":[1,5,3]}""", JsonSerializer.Serialize(gates));
    }

    [Fact]
    public void Tuples_are_stored_as_numbered_items()
    {
        Assert.Equal("""{"item1":7,"item2":"met"}""", JsonSerializer.Serialize(new PairValue<int, string>(7, "met")));
        Assert.Equal("""{"item1":7,"item2":1,"item3":"met"}""", JsonSerializer.Serialize(new TupleValue<int, int, string>(7, 1, "met")));
    }

    /// <summary>
    /// JsonNode.Parse returns a null reference for the document "null", so ValueOrDefault must also
    /// accept a missing node, besides a missing member and a null value.
    /// </summary>
    [Theory]
    [InlineData("""{"version": "1.2.0"}""", "1.2.0")]
    [InlineData("""{"version": null}""", "unknown")]
    [InlineData("{}", "unknown")]
    [InlineData("null", "unknown")]
    public void Missing_Json_value_returns_the_default(string document, string version) =>
        Assert.Equal(version, JsonNode.Parse(document).ValueOrDefault("version", "unknown"));

    [Fact]
    public void Random_pick_from_a_collection_returns_each_member_once()
    {
        var fish = new Goods { entries = ["lele", "lele", "nila"] };
        List<string> drawn = ["mas"];

        // Three are asked for, but "lele" counts once, so two are added to the "mas" already in
        // the list. Sorting removes the random order.
        fish.PickRandom(3, drawn);

        Assert.Equal(["lele", "mas", "nila"], drawn.Order());
        Assert.Contains(fish.RandomItem(), fish);
    }

    [Fact]
    public void Ruled_collection_uses_the_first_entry_whose_rule_holds()
    {
        // The season holds this same instance, so turning it on later changes the rule inside the
        // collection.
        var rainy = new Switch();
        var season = new SeasonGoods
        {
            entries =
            [
                new(rainy, new Goods { entries = ["payung"] }),
                new(new Switch { IsOn = true }, new Goods { entries = ["topi", "kipas"] }),
            ],
        };
        Assert.Equal(["topi", "kipas"], season);

        // Both rules hold now, and the earlier entry wins. The collection was not rebuilt, so the
        // rules are evaluated when it is read and not when it is created.
        rainy.IsOn = true;
        Assert.Equal(["payung"], season);
    }

    [Fact]
    public void Ruled_collection_is_used_like_the_active_one()
    {
        var season = new SeasonGoods { entries = [new(new Switch { IsOn = true }, new Goods { entries = ["payung"] })] };

        Assert.Equal(1, season.Count);
        Assert.Equal("payung", season[0]);
        Assert.Equal("payung", season.RandomItem());
        Assert.True(season.Contains("payung"));
        Assert.False(season.Contains("topi"));
    }

    [Fact]
    public void Ruled_collection_is_empty_if_no_rule_holds()
    {
        var season = new SeasonGoods { entries = [new(new Switch(), new Goods { entries = ["payung"] })] };
        List<string> drawn = [];

        season.PickRandom(3, drawn);

        Assert.Empty(season);
        Assert.Empty(drawn);
        Assert.Equal(0, season.Count);
        // With no active collection, an index gives null instead of throwing, and so does a random
        // item.
        Assert.Null(season[5]);
        Assert.Null(season.RandomItem());
        Assert.False(season.Contains("payung"));
    }

    [Fact]
    public async Task Ruled_collection_is_loaded_from_content_files()
    {
        // The member "is" selects the type from the tables passed to Choice below. "Today" refers
        // to "Rain" by name, so the store has to resolve links between entries of a file.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(_testStage.Folder, "goods")).FullName, "all.json"), """
            [
              { "name": "Rain", "is": "list", "entries": ["payung"] },
              { "name": "Today", "is": "season", "entries": [{ "rule": { "is": "switch", "isOn": true }, "collection": "Rain" }] }
            ]
            """);
        ContentStore content = new ContentStore(_testStage.Folder, _testStage.Stage.Log)
            .Kind<DataCollection<string>>("goods")
            .Choice<DataCollection<string>>(new Dictionary<string, Type> { ["list"] = typeof(Goods), ["season"] = typeof(SeasonGoods) })
            .Choice<Rule>(new Dictionary<string, Type> { ["switch"] = typeof(Switch) });

        Assert.Empty(await content.Load());
        Assert.Equal(["payung"], content.Get<SeasonGoods>("Today"));
    }

    /// <summary>
    /// The keys hold "a" at the first and third position, with the values 1 and 3, to tell first
    /// from last.
    /// </summary>
    private static SerializeDic<string, int> LoadTable() =>
        JsonSerializer.Deserialize<SerializeDic<string, int>>("""{"keys":["a","b","a"],"values":[1,2,3]}""")!;

    private sealed class Goods : DataCollection<string>;
    private sealed class SeasonGoods : RuledDataCollection<string>;

    private sealed record Switch : Rule
    {
        public bool IsOn { get; set; }

        public override bool Evaluate() => IsOn;
    }
}
