/*
 * Checks that PanelLoader treats panels as a stack in which only the top one is active. The
 * constructor opens Hud, Phone and Map in this order, so every test starts with Map on top and Hud
 * at the bottom. The tests then push or pop and compare the scene's roots, the top type and the
 * recorded list of shown and hidden panels.
 */
namespace userInterface.tests;

public sealed class PanelLoaderTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly Scene _scene;
    private readonly PanelLoader _panels;
    // The panels that were shown (+) and hidden (-).
    private readonly List<string> _events = [];

    public PanelLoaderTests()
    {
        _scene = _testStage.Stage.AddScene("UI");
        // ContentView has no entry and FailingPanel has one that throws, which gives the tests two
        // different ways for a creation to fail.
        _panels = new PanelLoader(new UITheme(_testStage.Stage), _scene, new Dictionary<Type, Func<UITheme, ContentView>>
        {
            [typeof(Hud)] = _ => new Hud(),
            [typeof(Phone)] = _ => new Phone(),
            [typeof(Map)] = _ => new Map(),
            [typeof(FailingPanel)] = _ => throw new InvalidDataException("This panel always fails."),
        });
        Open<Hud>();
        Open<Phone>();
        Open<Map>();
        // Drops the events of the setup, so that a test sees only what it causes itself.
        _events.Clear();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Only_the_top_panel_is_visible()
    {
        Assert.Equal(["Map"], Visible());
        _panels.Pop();
        Assert.Equal(["Phone"], Visible());
        // The order matters: the closed panel is hidden before the one below it is shown.
        Assert.Equal(["-Map", "+Phone"], _events);
    }

    [Fact]
    public void Closed_panel_is_removed()
    {
        _panels.Pop();
        _testStage.Step();
        Assert.Equal(["Hud", "Phone"], _scene.Roots.Select(panel => panel.Name));
    }

    [Fact]
    public void PopAll_closes_each_panel_from_the_top()
    {
        _panels.PopAll();
        _testStage.Step();
        Assert.Null(_panels.TopType);
        Assert.Empty(_scene.Roots);
        // Each lower panel is shown for a moment before it is closed in turn, so its activation
        // handlers run during PopAll too.
        Assert.Equal(["-Map", "+Phone", "-Phone", "+Hud", "-Hud"], _events);
    }

    [Fact]
    public void Pop_without_an_open_panel_does_nothing()
    {
        _panels.PopAll();
        _events.Clear();
        _panels.Pop();
        Assert.Empty(_events);
    }

    /// <summary>
    /// Panels above the target are closed, so Map closes nothing and Phone closes Map. A target
    /// that isn't on the stack empties it, and the top type is null.
    /// </summary>
    [Theory]
    [InlineData(typeof(Map), "Map")]
    [InlineData(typeof(Phone), "Phone")]
    [InlineData(typeof(Hud), "Hud")]
    [InlineData(typeof(FailingPanel), null)] // not open
    [InlineData(typeof(ContentView), null)]  // only the exact class counts
    public void PopTo_returns_to_an_open_panel_or_closes_all(Type panel, string? top)
    {
        _panels.PopTo(panel);
        Assert.Equal(top, _panels.TopType?.Name);
    }

    [Fact]
    public void Failed_creation_of_a_panel_changes_nothing()
    {
        // An exception from the factory reaches the caller, while a type without a factory yields
        // null. Map has to remain visible after both.
        Assert.Throws<InvalidDataException>(() => _panels.Push<FailingPanel>());
        Assert.Null(_panels.Push(typeof(ContentView)));
        Assert.Equal(["Map"], Visible());
    }

    private IEnumerable<string> Visible() => _scene.Roots.Where(panel => panel.IsActive).Select(panel => panel.Name);

    private void Open<T>() where T : ContentView => _panels.Push<T>(panel =>
    {
        // The handlers stay attached after opening, so a panel that is uncovered later is recorded
        // again.
        panel.OnActivateAction += () => _events.Add($"+{typeof(T).Name}");
        panel.OnDeactivateAction += () => _events.Add($"-{typeof(T).Name}");
    });

    /// <summary>
    /// The loader tells panels apart by their class, so each needs a type of its own even with
    /// nothing in it.
    /// </summary>
    private sealed class Hud : ContentView;
    private sealed class Phone : ContentView;
    private sealed class Map : ContentView;
    private sealed class FailingPanel : ContentView;
}
