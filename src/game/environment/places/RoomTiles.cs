namespace environment;

/// <summary>
/// Composes the picture of a room from floors and outer walls. Inner walls are separate objects, since people can walk behind
/// them: see <see cref="WallBehaviour"/>.
/// </summary>
internal sealed class RoomTiles(PlaceRoom room)
{
    // First row of the floor. Above it are the top of the back wall and the rows of its front. Of the other outer walls, only the
    // top is visible.
    private const int FloorRow = WallPieces.FrontRows + 1;

    private readonly int _columns = room.plan[0].Length;
    private readonly int _rows = FloorRow + room.plan.Length;

    /// <summary>Bounds of the room in drawing units, from its upper left corner.</summary>
    public Rect Bounds => Cells(0, 0, _columns, _rows);

    /// <summary>Bounds of the floor within the outer walls.</summary>
    public Rect Floor => Cells(1, FloorRow, _columns - 2, _rows - FloorRow - 1);

    /// <summary>Returns the tiles of the room. Below inner walls they show the floor.</summary>
    public Tile[,] Compose()
    {
        var tiles = new Tile[_columns, _rows];
        for (int column = 0; column < _columns; column++)
        {
            for (int row = 0; row < _rows; row++) tiles[column, row] = TileAt(column, row);
        }
        return tiles;
    }

    private static Rect Cells(int column, int row, int width, int height) =>
        new(column * WalkMap.CellSize, row * WalkMap.CellSize, width * WalkMap.CellSize, height * WalkMap.CellSize);

    private Tile TileAt(int column, int row)
    {
        if (IsOuterWall(column, row)) return Top(column, row);
        return row < FloorRow ? BackWall(column, row) : FloorAt(column, row - FloorRow);
    }

    private Tile FloorAt(int column, int row)
    {
        char floorKey = room.plan[row].AsSpan(column).TrimStart('#')[0]; // inner walls use the floor to the right
        Picture floor = room.floors[floorKey.ToString()];
        return new Tile(floor, column % ((int)floor.Bounds.Width / WalkMap.CellSize), row % ((int)floor.Bounds.Height / WalkMap.CellSize));
    }

    /// <summary>A piece of the back wall's front. It has a post where another wall meets the back wall.</summary>
    private Tile BackWall(int column, int row) =>
        room.wall.Front(FloorRow - 1 - row, continuesLeft: !IsWall(column - 1, 1), continuesRight: !IsWall(column + 1, 1));

    private Tile Top(int column, int row) =>
        room.wall.Cap(IsWall(column, row - 1), IsWall(column, row + 1), IsWall(column - 1, row), IsWall(column + 1, row));

    /// <summary>
    /// Whether the top of a wall is visible there. A wall is as high as its front has rows: the top of an inner wall that begins in
    /// the first row of the floor is in row 1.
    /// </summary>
    private bool IsWall(int column, int row) => IsOuterWall(column, row) || (row > 0 && row <= GetInnerWallDepth(column));

    private bool IsOuterWall(int column, int row)
    {
        if (column < 0 || column >= _columns || row < 0 || row >= _rows) return false;
        return row == 0 || column == 0 || column == _columns - 1 || (row == _rows - 1 && room.plan[^1][column] == '#');
    }

    /// <summary>Number of rows of the plan that are taken by an inner wall, counted from the back wall.</summary>
    private int GetInnerWallDepth(int column) =>
        column <= 0 || column >= _columns - 1 ? 0 : room.plan.TakeWhile(row => row[column] == '#').Count();
}
