namespace environment;

/// <summary>What sort of thing stands in a cell. A container is what carries others, so this is what stands on a table.</summary>
public enum GridLayer { Floor, Wall, Property, Container, Plant }
