/*
 * Checks how the registry starts, resets, saves, loads and finds game systems. Most tests use
 * small systems derived from TestSystem, which write their calls into the one list _events, so the
 * order across systems can be compared as a whole. Start runs the initialization, and tests about
 * loading clear the list afterwards to leave out the entries of the start. The last test boots the
 * real game instead, to see when the end of the initialization is announced.
 */
using System.Collections;
using System.Text.Json;
using flows;
using gameEvent;
using tovarine.util;

namespace core.tests;

public sealed class SystemRegistryTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    /// <summary>
    /// Has to come before the systems start, since their start raises progress events.
    /// </summary>
    public SystemRegistryTests() => EVENT.Create();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Systems_start_by_priority_and_report_their_progress()
    {
        EVENT.Register<BootProgressEvent>(bootProgress => _events.Add($"{bootProgress.progress}"));

        // Pond goes first with priority -3. The other three share 99 and keep the order in which
        // they are passed.
        Start(new Garden(_events), new Post(_events, "Post", userId: "Ayu"), new Pond(_events), new Post(_events, "Bank", userId: "Ayu"));

        // Progress is the share of systems already started, reported before each start: with four
        // systems 0/4, 1/4, 2/4 and 3/4. A value of 1 doesn't come from this routine.
        Assert.Equal(["0", "Pond starts", "0.25", "Garden starts", "0.5", "Post starts", "0.75", "Bank starts"], _events);
    }

    [Fact]
    public void First_system_that_provides_a_user_id_counts()
    {
        // Both posts have the same priority, so the one passed first wins. Garden provides no id
        // and is passed over.
        Start(new Garden(_events), new Post(_events, "Post", userId: "Sari"), new Post(_events, "Bank", userId: "Ayu"));

        Assert.Equal("Sari", SystemRegistry.UserId);
    }

    [Fact]
    public void Each_system_is_reset_and_then_loads_its_own_data()
    {
        // One system saves an object and the other a string that holds JSON; both must be readable
        // after loading. Post saves null.
        Start(
            new Garden(_events) { SavedData = new { has = 3 } },
            new Pond(_events) { SavedData = "{\"has\":7}" },
            new Post(_events, "Post", userId: "Ayu"));
        // Goes through text, so that loading sees parsed JSON and not the objects from above.
        string file = JsonSerializer.Serialize(SystemRegistry.Snapshot());
        _events.Clear();

        SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>(file));

        // All resets come before the first load, both in order of priority. Post is reset but not
        // loaded, as it saved nothing.
        Assert.Equal(["Pond new", "Garden new", "Post new", "Pond 7", "Garden 3"], _events);
    }

    [Fact]
    public void Without_saved_data_the_systems_are_only_reset()
    {
        Start(new Garden(_events), new Pond(_events));
        _events.Clear();

        SystemRegistry.Load();

        Assert.Equal(["Pond new", "Garden new"], _events);
    }

    [Fact]
    public void Part_without_data_leaves_its_system_as_in_a_new_game()
    {
        Start(new Garden(_events), new Pond(_events));
        _events.Clear();

        SystemRegistry.Load(JsonSerializer.Deserialize<SerializeData>(
            """{ "systemData": [{ "name": "Pond", "data": null }, { "name": "Garden", "data": {} }] }"""));

        // Null skips the load of Pond, whereas an empty object is loaded, and the missing value
        // falls back to 0.
        Assert.Equal(["Pond new", "Garden new", "Garden 0"], _events);
    }

    [Fact]
    public void Invalid_part_of_a_save_does_not_affect_the_others()
    {
        Start(new Garden(_events), new Pond(_events), new Post(_events, "Post", userId: ""));
        _events.Clear();

        SkippedSaveData skipped = SystemRegistry.Load(new SerializeData(
        [
            new SystemData("Harbour", "{}"), // unknown
            new SystemData("Pond", "{ \"has\""), // damaged
            new SystemData("Garden", """{ "has": 3 }"""),
            new SystemData("Garden", "{}"), // a duplicate
            new SystemData("Post", "{}"),
        ]));

        // Pond is reset but not loaded. The first Garden entry counts; loading the duplicate would
        // have added "Garden 0".
        Assert.Equal(["Pond new", "Garden new", "Post new", "Garden 3", "Post 0"], _events);
        Assert.Single(skipped.Parts);
    }

    [Theory]
    [InlineData("Pond", "Pond")]
    [InlineData("village.Garden, Village", "Garden")] // contains the alias
    [InlineData("old Pond", null)]                    // Pond matches only its exact name
    [InlineData("Harbour", null)]
    public void Systems_are_found_by_their_names_in_older_saves(string name, string? alias)
    {
        Start(new Garden(_events), new Pond(_events));

        Assert.Equal(alias, SystemRegistry.Find(name)?.Alias);
    }

    [Fact]
    public void System_is_found_by_its_class_name()
    {
        Start(new Garden(_events), new Pond(_events));

        // The full name of the nested class isn't equal to "Pond", so Pond.Matches refuses it. The
        // registry has to compare the class name itself and ignore what follows the comma.
        Assert.Equal("Pond", SystemRegistry.Find($"{typeof(Pond).FullName}, Village, Version=1.0")?.Alias);
    }

    [Fact]
    public void Two_systems_with_the_same_name_are_rejected()
    {
        // Creating the routine must not throw yet, since this line is outside the assertion; the
        // names are checked at the first MoveNext.
        IEnumerator start = SystemRegistry.Initialize([new Garden(_events), new Garden(_events)]);

        Assert.Throws<InvalidOperationException>(() => start.MoveNext());
    }

    [Fact]
    public void Initialized_is_raised_once_after_the_last_system_has_started()
    {
        Booting.Start(_testStage.Stage);
        // At the second progress event the list holds one entry, so the listener below is added
        // then, and only once, because the list keeps growing.
        EVENT.Register<BootProgressEvent>(bootProgress =>
        {
            // The listener is added during the start, which removes all earlier ones.
            if (_events.Count == 1) SystemLocator.Initialized += () => _events.Add("initialized");
            _events.Add(bootProgress.progress < 1 ? "in progress" : "complete");
        });
        _testStage.StepUntil(() => _testStage.IsInMainMenu);

        // Only the end is compared, as the number of earlier entries depends on how many systems
        // the game has.
        Assert.Equal(["in progress", "initialized", "complete", "complete"], _events[^4..]);
        Assert.Single(_events, "initialized");
    }

    /// <summary>
    /// Needs no frames: the test systems end their start at once, so everything is done when Run
    /// returns.
    /// </summary>
    private static void Start(params IGameSystem[] systems) => RoutineRunner.Run(SystemRegistry.Initialize(systems), "start");

    /// <summary>System that records its calls, and the value <c>has</c> that it loads.</summary>
    private abstract class TestSystem(List<string> events, string alias) : IGameSystem
    {
        public string Alias => alias;
        public virtual int Priority => 99;
        public object? SavedData { get; init; }

        public virtual bool Matches(string key) => key.Contains(Alias);

        public IEnumerator Initialize()
        {
            // In an iterator this runs when the routine is first advanced, not when Initialize is
            // called.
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

    /// <summary>
    /// Takes its alias as a parameter because two systems with the same name can't be registered
    /// together.
    /// </summary>
    private sealed class Post(List<string> events, string alias, string userId) : TestSystem(events, alias), IUserIdProvider
    {
        public string UserId => userId;
    }
}
