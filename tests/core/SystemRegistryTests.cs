using System.Collections;
using System.Text.Json;
using engine.tests;
using flows;
using gameEvent;
using tovarine.util;

namespace core.tests;

public sealed class SystemRegistryTests : IDisposable
{
    private static readonly string PondTypeName = typeof(Pond).FullName!;

    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public SystemRegistryTests() => EVENT.Create();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Systems_start_by_priority_and_the_first_user_id_provider_counts()
    {
        EVENT.Register<BootProgressEvent>(bootProgress => _events.Add($"{bootProgress.progress}"));
        Start(new Garden(_events), new Post(_events, "Post", ""), new Post(_events, "Bank", "Ayu"), new Pond(_events));
        Assert.Equal(["0", "Pond starts", "0.25", "Garden starts", "0.5", "Post starts", "0.75", "Bank starts"], _events);
        Assert.Equal("", SystemRegistry.UserId);
    }

    [Fact]
    public void Saved_data_is_loaded_by_each_system()
    {
        Start(
            new Garden(_events) { SavedData = new { has = 3 } },
            new Pond(_events) { SavedData = "{\"has\":7}" },
            new Post(_events, "Post", "Ayu"));
        string file = JsonSerializer.Serialize(SystemRegistry.Snapshot());
        _events.Clear();

        SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>(file));
        SystemRegistry.Load();
        Assert.Equal(
            ["Pond new", "Garden new", "Post new", "Pond 7", "Garden 3", "Pond new", "Garden new", "Post new"],
            _events);
    }

    [Fact]
    public void Part_without_data_leaves_its_system_as_in_a_new_game()
    {
        Start(new Garden(_events), new Pond(_events));
        _events.Clear();

        SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>(
            """{ "systemData": [{ "name": "Pond", "data": null }, { "name": "Garden", "data": {} }] }"""));

        Assert.Equal(["Pond new", "Garden new", "Garden 0"], _events);
    }

    [Fact]
    public void Invalid_part_of_a_save_does_not_affect_the_others()
    {
        Start(new Garden(_events), new Pond(_events), new Post(_events, "Post", ""));
        _events.Clear();

        SkippedSaveData skipped = SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>("""
            { "systemData": [{ "name": "Harbour", "data": {} }, { "name": "Pond", "data": "{ \"has\"" }, { "name": "Garden", "data": { "has": 3 } },
              { "name": "Garden", "data": {} }, { "name": "Post", "data": "{}" }] }
            """));

        Assert.Equal(["Pond new", "Garden new", "Post new", "Garden 3", "Post 0"], _events);
        Assert.Single(skipped.Parts);
    }

    [Theory]
    [InlineData("Pond", "Pond")]
    [InlineData("village.Garden, Village", "Garden")] // contains the alias
    [InlineData("CLASS, Village, Version=1.0", "Pond")]
    [InlineData("old Pond", null)]                      // Pond matches only its exact name
    [InlineData("Harbour", null)]
    public void Systems_are_found_by_their_names_in_older_saves(string name, string? alias)
    {
        Start(new Garden(_events), new Pond(_events));
        Assert.Equal(alias, SystemRegistry.Find(name.Replace("CLASS", PondTypeName))?.Alias);
    }

    [Fact]
    public void Two_systems_with_the_same_name_are_rejected()
    {
        IEnumerator start = SystemRegistry.Initialize([new Post(_events, "Post", ""), new Post(_events, "Post", "")]);
        Assert.Throws<InvalidOperationException>(() => start.MoveNext());
    }

    [Fact]
    public void Initialized_is_raised_once_after_the_last_system_has_started()
    {
        Booting.Start(_testStage.Stage);
        EVENT.Register<BootProgressEvent>(bootProgress =>
        {
            if (_events.Count == 1) SystemLocator.Initialized += () => _events.Add("all there");
            _events.Add(bootProgress.progress < 1 ? "under way" : "done");
        });
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
        Assert.Equal(["under way", "all there", "done", "done"], _events[^4..]);
        Assert.Single(_events, "all there");
    }

    private static void Start(params IGameSystem[] systems) => RoutineRunner.Run(SystemRegistry.Initialize(systems), "start");

    private abstract class TestSystem(List<string> events, string alias) : IGameSystem
    {
        public string Alias => alias;
        public virtual int Priority => 99;
        public object? SavedData { get; init; }

        public virtual bool Matches(string key) => key.Contains(Alias);

        public IEnumerator Initialize()
        {
            events.Add($"{Alias} starts");
            yield break;
        }

        public void NewGame() => events.Add($"{Alias} new");
        public object? Save() => SavedData;
        public void Load(SavedPart saved) => events.Add($"{Alias} {saved.Read("has", 0)}");
    }

    private sealed class Garden(List<string> events) : TestSystem(events, "Garden");

    private sealed class Pond(List<string> events) : TestSystem(events, "Pond")
    {
        public override int Priority => -3;
        public override bool Matches(string key) => key == Alias;
    }

    private sealed class Post(List<string> events, string alias, string userId) : TestSystem(events, alias), IUserIdProvider
    {
        public string UserId => userId;
    }
}
