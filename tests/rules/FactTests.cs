/*
 * Tests how facts change, how blackboards are saved and restored through FactsRecord, and how
 * faulty fact files are reported. xUnit creates a new instance for each test, so the three small
 * blackboards start with zero values every time. The save tests write or read the three of them
 * together, then look at a single fact.
 */
using System.Text.Json;

namespace rules.tests;

public sealed class FactTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly Blackboard _app = CreateBlackboard("App", (1, "met Dinda"), (2, "bridge"));
    private readonly Blackboard _scene = CreateBlackboard("Scene", (1, "door"));
    /// <summary>
    /// The negative id has to survive in the save as it is.
    /// </summary>
    private readonly Blackboard _day = CreateBlackboard("Day", (-7, "greeted"));

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Each_change_of_a_fact_raises_an_event_even_without_a_new_value()
    {
        List<int> changes = [];
        var met = new FactValue(1, "met Dinda", _app);
        met.Get()!.OnChange += changes.Add;

        Assert.True(met.Add(2));
        Assert.True(met.Add(0));

        // The handler receives the new value and not the difference: 0 + 2 gives 2, and 2 + 0
        // raises 2 again.
        Assert.Equal([2, 2], changes);
    }

    [Fact]
    public void Reset_of_a_blackboard_raises_no_events()
    {
        Fact met = _app["met Dinda"]!;
        met.Encounter = 2;
        // Subscribed after the assignment above, so that a call of this handler can come from the
        // reset alone.
        met.OnChange += static _ => Assert.Fail("The reset has raised an event.");

        _app.Reset();

        Assert.True(met.IsZero);
    }

    [Fact]
    public void Missing_fact_cannot_be_changed()
    {
        // Neither the id 3 nor the name is on the blackboard. The next line has no blackboard at
        // all; both return false instead of throwing.
        Assert.False(new FactValue(3, "gone", _app).Add(1));
        Assert.False(new FactValue(1, "nowhere", factory: null).Add(1));
    }

    [Fact]
    public void Facts_are_saved_in_the_format_of_older_versions()
    {
        _app["bridge"]!.Encounter = 3;

        // The whole text is compared, so the order of properties and the spacing count too. Facts
        // that are still 0 are written as well.
        Assert.Equal(
            """{"version":1,"AppFacts":[{"item1":1,"item2":0,"item3":"met Dinda"},{"item1":2,"item2":3,"item3":"bridge"}],"SceneFacts":[{"item1":1,"item2":0,"item3":"door"}],"DayFacts":[{"item1":-7,"item2":0,"item3":"greeted"}]}""",
            FactsRecord.Write(_app, _scene, _day));
    }

    /// <summary>In a save, item1 is the id of a fact, item2 its value, and item3 its name.</summary>
    [Theory]
    [InlineData("""{"AppFacts":[{"item1":2,"item2":5,"item3":"renamed"}]}""", 5)]
    [InlineData("""{"AppFacts":[{"item1":99,"item2":5,"item3":"bridge"}]}""", 5)]
    [InlineData("""{"AppFacts":[{"item1":98,"item2":4},{"item1":2,"item2":5},{"item1":2,"item2":6}],"version":7}""", 6)] // the last one
    public void Saved_fact_is_found_by_id_or_else_by_name(string saved, int value)
    {
        // The id wins over a different name, and the name helps if the id is unknown. In the last
        // case 98 matches nothing and is skipped, then 5 and 6 are both applied to id 2 in their
        // order.
        FactsRecord.Read(saved, _app, _scene, _day);
        Assert.Equal(value, _app["bridge"]!.Encounter);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("""{"DayFacts":[{"item1":2,"item2":5,"item3":"bridge"}]}""")] // a fact of the day with the same name
    public void Fact_that_a_save_does_not_contain_keeps_its_value(string saved)
    {
        _app["bridge"]!.Encounter = 9;
        // An entry under DayFacts is looked up among the facts of the day, so it leaves the fact
        // on the App blackboard at 9.
        FactsRecord.Read(saved, _app, _scene, _day);
        Assert.Equal(9, _app["bridge"]!.Encounter);
    }

    [Theory]
    [InlineData("null")]
    [InlineData("[1]")]
    [InlineData("""{"AppFacts":[{"item1":2,"item2":5,"item3":"bridge"}],"DayFacts":7}""")]
    public void Damaged_record_of_facts_changes_nothing(string damaged)
    {
        Assert.ThrowsAny<JsonException>(() => FactsRecord.Read(damaged, _app, _scene, _day));
        // In the last case the AppFacts are valid and come before the broken DayFacts. The 0 shows
        // that no value is applied before the record has proved readable.
        Assert.True(_app["bridge"]!.IsZero);
    }

    [Fact]
    public async Task Facts_with_the_same_id_or_name_are_reported()
    {
        string facts = Directory.CreateDirectory(Path.Combine(_testStage.Folder, "facts")).FullName;
        File.WriteAllText(Path.Combine(facts, "App.json"),
            """{ "name": "App", "facts": [{ "id": 1, "name": "a" }, { "id": 1, "name": "b" }, { "id": 2, "name": "c" }] }""");
        File.WriteAllText(Path.Combine(facts, "Day.json"),
            """{ "name": "Day", "facts": [{ "id": 1, "name": "a" }, { "id": 2, "name": "a" }] }""");

        ContentStore content = new ContentStore(_testStage.Folder, new Log()).Kind<Blackboard>("facts");
        IReadOnlyList<string> faults = await content.Load();

        Assert.Equal(
        [
            "facts/App.json, \"App\", facts: two facts have the id 1",
            "facts/Day.json, \"Day\", facts: two facts are called \"a\"",
        ], faults);
        Assert.NotNull(content.Get<Blackboard>("App")["c"]); // the other facts still work
    }

    private static Blackboard CreateBlackboard(string name, params (int Id, string Name)[] facts) =>
        new() { Name = name, Facts = [.. facts.Select(fact => new Fact { ID = fact.Id, Name = fact.Name })] };
}
