namespace environment;

/// <summary>Names one thing on a grid: its sort, and the lower left cell that it stands on.</summary>
public readonly record struct GridCellKey(GridLayer layer, GridPoint cell);
