namespace engine;

/// <summary>
/// What a cell of a mosaic shows. Of a picture that is larger than a cell it is the piece in this column and row. It is
/// turned over about its own middle.
/// </summary>
public readonly record struct Tile(Picture Picture, int Column = 0, int Row = 0, bool IsMirrored = false, bool IsUpsideDown = false);
