/*
 * Checks two separate formats for a graph of steps: visual scripts, which `VScriptGraph` loads
 * into a program with a start node, and flow nodes, which are components of scene objects. xUnit
 * creates a new instance of the class for each test, so no test shares its stage with another.
 * Every test ends in `Dispose`, which also asks the stage to check for errors.
 */
using tovarine.flowGraph;
using vscript;

namespace tovarine.util.tests;

/// <summary>Two graph formats for sequences of steps. No content uses them yet.</summary>
public sealed class GraphTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Visual_script_loads_with_a_start_node_whatever_its_text()
    {
        VScriptProgram program = new VScriptGraph("Pagi", "anything").Load();

        Assert.Equal(("Pagi", 1), (program.Name, program.Version));
        Assert.Same(program, program.Start.Program);
    }

    [Fact]
    public void Each_load_of_a_visual_script_creates_a_new_program()
    {
        var graph = new VScriptGraph("Pagi", "");

        Assert.NotSame(graph.Load().Start, graph.Load().Start);
    }

    /// <summary>
    /// Has no assertion of its own. The runner is only added here, and the check is left to
    /// `DisposeAndCheckErrors` in `Dispose`.
    /// </summary>
    [Fact]
    public void Visual_script_runs_in_a_scene_without_errors() =>
        _testStage.Add("script").Add(new VScriptRunner(new VScriptGraph("Pagi", "")));

    [Fact]
    public void Visual_script_is_written_as_text() => Assert.Equal(
        "====================================\nVersion:1\nSerialize Nodes\nVScriptStartNode 0 <0, 0>",
        VScriptSerializer.Write(new VScriptProgram()).ReplaceLineEndings("\n"));

    [Fact]
    public void Value_between_two_script_nodes_converts_to_its_type()
    {
        Assert.Equal(5, (int)new ValueBoxHolder<int>(5));
        // `default` runs no constructor, so a holder that never got a value has to convert to 0.
        Assert.Equal(0, (int)default(ValueBoxHolder<int>));
    }

    [Theory]
    [InlineData(typeof(VScriptStartNode), "Start", "", null)]
    [InlineData(typeof(VScriptStepNode), "Step", "Flow", null)]
    [InlineData(typeof(VScriptNoteNode), null, null, "Note")]
    public void Script_nodes_declare_their_names_and_menu_groups(Type kind, string? name, string? group, string? menu)
    {
        kind.TryGetAttribute(out VScriptNodeAttribute? node);
        kind.TryGetAttribute(out VScriptMenuAttribute? entry);

        // A missing attribute and an empty property both end up as null here, so the row of
        // `VScriptNoteNode` expects no name and no group.
        Assert.Equal((name, group, menu), (node?.Name, node?.Group, entry?.Name));
    }

    [Fact]
    public void Flow_nodes_run_as_components_of_a_scene_object()
    {
        SceneObject scene = _testStage.Add("flow");
        scene.Add(new FlowRoot());
        var errand = new Errand { nodes = [scene.Add(new Walk())] };
        _testStage.Step();

        Assert.True(Assert.Single(errand.nodes).IsRunning);
    }

    [Fact]
    public void Field_of_a_flow_node_can_have_a_description()
    {
        // `GetProperty` without flags finds only public properties, so `Goal` must stay public.
        Assert.True(typeof(Walk).GetProperty(nameof(Walk.Goal))!.TryGetAttribute(out FlowFieldAttribute? field));
        Assert.Equal("where to", field.Text);
    }

    private sealed class Errand : FlowGraph;

    private sealed class Walk : FlowNode
    {
        [FlowField("where to")]
        public string Goal { get; init; } = "Warteg";
    }
}
