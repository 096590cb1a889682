namespace tovarine.flowGraph;

/// <summary>One step of a <see cref="FlowGraph"/>.</summary>
public class FlowNode : Component;
