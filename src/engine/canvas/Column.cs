namespace engine;

/// <summary>Lays its children one below the other.</summary>
public class Column() : Stack(along: 1);
