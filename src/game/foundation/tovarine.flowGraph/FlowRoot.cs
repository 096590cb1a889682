namespace tovarine.flowGraph;

/// <summary>Carries the steps of a <see cref="FlowGraph"/> in a scene.</summary>
public class FlowRoot : Component;
