namespace tovarine.flowGraph;

/// <summary>Steps that belong together, as authors lay them out. What a step does is up to its kind.</summary>
public abstract class FlowGraph
{
    public List<FlowNode> nodes { get; init; } = [];
}
