namespace environment;

/// <summary>Identifies an item on a grid: its layer, and the lower left of its cells.</summary>
public readonly record struct GridCellKey(GridLayer layer, GridPoint cell);
