namespace tovarine.flowGraph;

/// <summary>
/// Base class for graphs of steps that authors lay out. Dialogues and cutscenes have graphs of their own. Not used by the game.
/// </summary>
public abstract class FlowGraph
{
    public List<FlowNode> nodes { get; init; } = [];
}

/// <summary>A step of a <see cref="FlowGraph"/>. Not used by the game.</summary>
public class FlowNode : Component;

/// <summary>Holds the steps of a <see cref="FlowGraph"/> in a scene. Not used by the game.</summary>
public class FlowRoot : Component;

/// <summary>Describes a field of a step to authors. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FlowFieldAttribute(string text = "") : Attribute
{
    public string Text => text;
}
