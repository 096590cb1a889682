using engine.tests;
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
        var graph = new VScriptGraph("Pagi", "anything");
        VScriptProgram program = graph.Load();
        _testStage.Add("script").Add(new VScriptRunner(graph));

        Assert.Equal(("Pagi", 1, program), (program.Name, program.Version, program.Start.Program));
        Assert.NotSame(program.Start, graph.Load().Start);
        Assert.Equal(
            "====================================\nVersion:1\nSerialize Nodes\nVScriptStartNode 0 <0, 0>",
            VScriptSerializer.Write(program).ReplaceLineEndings("\n"));
        Assert.Equal((5, 0), ((int)new ValueBoxHolder<int>(5), (int)default(ValueBoxHolder<int>)));
    }

    [Theory]
    [InlineData(typeof(VScriptStartNode), "Start", "", null)]
    [InlineData(typeof(VScriptStepNode), "Step", "Flow", null)]
    [InlineData(typeof(VScriptNoteNode), null, null, "Note")]
    public void Script_nodes_declare_their_names_and_menu_groups(Type kind, string? name, string? group, string? menu)
    {
        kind.TryGetAttribute(out VScriptNodeAttribute? node);
        kind.TryGetAttribute(out VScriptMenuAttribute? entry);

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
        Assert.True(typeof(Walk).GetProperty("Goal")!.TryGetAttribute(out FlowFieldAttribute? about));
        Assert.Equal("where to", about.Text);
    }

    private sealed class Errand : FlowGraph;

    private sealed class Walk : FlowNode
    {
        [FlowField("where to")]
        public string Goal { get; init; } = "Warteg";
    }
}
