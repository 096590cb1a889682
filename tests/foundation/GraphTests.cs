using engine.tests;
using tovarine.flowGraph;
using vscript;

namespace tovarine.util.tests;

/// <summary>Two ways in which authors could lay out steps. Nothing in the game is written in them yet.</summary>
public sealed class GraphTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void A_visual_script_is_ready_to_begin_whatever_its_text_says()
    {
        var graph = new VScriptGraph("Pagi", "anything");
        VScriptProgram program = graph.Load();
        _quiet.Add("script").Add(new VScriptRunner(graph));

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
    public void Authors_find_each_kind_of_step_by_its_name(Type kind, string? name, string? group, string? menu)
    {
        kind.TryGetAttribute(out VScriptNodeAttribute? node);
        kind.TryGetAttribute(out VScriptMenuAttribute? entry);

        Assert.Equal((name, group, menu), (node?.Name, node?.Group, entry?.Name));
    }

    [Fact]
    public void The_steps_of_a_flow_stand_in_a_scene()
    {
        SceneObject scene = _quiet.Add("flow");
        scene.Add(new FlowRoot());
        var errand = new Errand { nodes = [scene.Add(new Walk())] };
        _quiet.Step();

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
