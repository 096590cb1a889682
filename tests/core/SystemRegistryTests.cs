using System.Collections;
using System.Text.Json;
using engine.tests;
using flows;
using gameEvent;
using tovarine.util;

namespace core.tests;

public sealed class SystemRegistryTests : IDisposable
{
    private static readonly string ClassOfPond = typeof(Pond).FullName!;

    private readonly QuietStage _quiet = new();
    private readonly List<string> _diary = [];

    public SystemRegistryTests() => EVENT.Create();

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Systems_start_by_priority_and_the_first_user_id_provider_counts()
    {
        EVENT.Register<BootProgressEvent>(news => _diary.Add($"{news.progress}"));
        Start(new Garden(_diary), new Post(_diary, "Post", ""), new Post(_diary, "Bank", "Ayu"), new Pond(_diary));
        Assert.Equal(["0", "Pond starts", "0.25", "Garden starts", "0.5", "Post starts", "0.75", "Bank starts"], _diary);
        Assert.Equal("", SystemRegistry.UserId);
    }

    [Fact]
    public void Saved_data_is_loaded_by_each_system()
    {
        Start(new Garden(_diary) { Kept = new { has = 3 } }, new Pond(_diary) { Kept = "{\"has\":7}" }, new Post(_diary, "Post", "Ayu"));
        string file = JsonSerializer.Serialize(SystemRegistry.Snapshot());
        _diary.Clear();

        SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>(file));
        SystemRegistry.Load();
        Assert.Equal(
            ["Pond new", "Garden new", "Post new", "Pond 7", "Garden 3", "Pond new", "Garden new", "Post new"],
            _diary);
    }

    [Fact]
    public void Part_without_data_leaves_its_system_as_in_a_new_game()
    {
        Start(new Garden(_diary), new Pond(_diary));
        _diary.Clear();

        SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>(
            """{ "systemData": [{ "name": "Pond", "data": null }, { "name": "Garden", "data": {} }] }"""));

        Assert.Equal(["Pond new", "Garden new", "Garden 0"], _diary);
    }

    [Fact]
    public void Invalid_part_of_a_save_does_not_affect_the_others()
    {
        Start(new Garden(_diary), new Pond(_diary), new Post(_diary, "Post", ""));
        _diary.Clear();

        SkippedSaveData skipped = SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>("""
            { "systemData": [{ "name": "Harbour", "data": {} }, { "name": "Pond", "data": "{ \"has\"" }, { "name": "Garden", "data": { "has": 3 } },
              { "name": "Garden", "data": {} }, { "name": "Post", "data": "{}" }] }
            """));

        Assert.Equal(["Pond new", "Garden new", "Post new", "Garden 3", "Post 0"], _diary);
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
        Start(new Garden(_diary), new Pond(_diary));
        Assert.Equal(alias, SystemRegistry.Find(name.Replace("CLASS", ClassOfPond))?.Alias);
    }

    [Fact]
    public void Two_systems_with_the_same_name_are_rejected()
    {
        IEnumerator start = SystemRegistry.Initialize([new Post(_diary, "Post", ""), new Post(_diary, "Post", "")]);
        Assert.Throws<InvalidOperationException>(() => start.MoveNext());
    }

    [Fact]
    public void Initialized_is_raised_once_after_the_last_system_has_started()
    {
        Booting.Start(_quiet.Stage);
        EVENT.Register<BootProgressEvent>(news =>
        {
            if (_diary.Count == 1) SystemLocator.Initialized += () => _diary.Add("all there");
            _diary.Add(news.progress < 1 ? "under way" : "done");
        });
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        Assert.Equal(["under way", "all there", "done", "done"], _diary[^4..]);
        Assert.Single(_diary, "all there");
    }

    private static void Start(params IGameSystem[] systems) => RoutineRunner.Run(SystemRegistry.Initialize(systems), "start");

    private abstract class Place(List<string> diary, string alias) : IGameSystem
    {
        public string Alias => alias;
        public virtual int Priority => 99;
        public object? Kept { get; init; }

        public virtual bool Matches(string key) => key.Contains(Alias);

        public IEnumerator Initialize()
        {
            diary.Add($"{Alias} starts");
            yield break;
        }

        public void NewGame() => diary.Add($"{Alias} new");
        public object? Save() => Kept;
        public void Load(SavedPart saved) => diary.Add($"{Alias} {saved.Read("has", 0)}");
    }

    private sealed class Garden(List<string> diary) : Place(diary, "Garden");

    private sealed class Pond(List<string> diary) : Place(diary, "Pond")
    {
        public override int Priority => -3;
        public override bool Matches(string key) => key == Alias;
    }

    private sealed class Post(List<string> diary, string alias, string player) : Place(diary, alias), IUserIdProvider
    {
        public string UserId => player;
    }
}
