namespace environment;

/// <summary>
/// Layer of a grid. A cell can have one item in each layer: a chair can stand on a carpet, but two carpets can't overlap.
/// <c>Container</c> holds the items that stand on a table.
/// </summary>
public enum GridLayer { Floor, Wall, Door, Carpet, Property, Container, Plant }
