namespace tovarine.flowGraph;

/// <summary>
/// Steps that belong together, as authors lay them out. What a step does is up to its kind. There is none yet: talks and scenes
/// are graphs of their own, and this is for whoever needs another.
/// </summary>
public abstract class FlowGraph
{
    public List<FlowNode> nodes { get; init; } = [];
}

/// <summary>One step of a <see cref="FlowGraph"/>.</summary>
public class FlowNode : Component;

/// <summary>Carries the steps of a <see cref="FlowGraph"/> in a scene.</summary>
public class FlowRoot : Component;

/// <summary>Tells whoever lays out steps what a field of theirs is for.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FlowFieldAttribute(string text = "") : Attribute
{
    public string Text => text;
}
