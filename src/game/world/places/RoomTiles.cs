namespace environment;

/// <summary>
/// Lays the floors and walls of a room, cell by cell from the upper left. All that she never goes behind is one mosaic; a
/// wall that reaches into the room is one of its own.
/// </summary>
internal sealed class RoomTiles(PlaceRoom room)
{
    // The back wall stands upright: 8 pieces, and its top above them. Of all other outer walls one sees only the top.
    private const int FrontRows = 8;
    private const int FloorRow = FrontRows + 1;

    // The top of a wall by the sides on which the wall goes on: up, down, left, right.
    private static readonly Dictionary<string, (string Piece, bool IsMirrored, bool IsUpsideDown)> s_tops = new()
    {
        [""] = ("topSingle", false, false),
        ["LR"] = ("topMidHor", false, false),
        ["UD"] = ("topMidVer", false, false),
        ["R"] = ("topLeft", false, false),
        ["L"] = ("topLeft", true, false),
        ["D"] = ("topUp", false, false),
        ["U"] = ("topUp", false, true),
        ["UR"] = ("topL", false, false),
        ["UL"] = ("topL", true, false),
        ["DR"] = ("topL", false, true),
        ["DL"] = ("topL", true, true),
        ["UDR"] = ("topTVer", false, false),
        ["UDL"] = ("topTVer", true, false),
        ["DLR"] = ("topTHor", false, false),
        ["ULR"] = ("topTHor", false, true),
        ["UDLR"] = ("topX", false, false),
    };

    private readonly int _columns = room.plan[0].Length;
    private readonly int _rows = FloorRow + room.plan.Length;

    /// <summary>The whole room in drawing units, from its upper left corner.</summary>
    public Rect Bounds => Cells(0, 0, _columns, _rows);

    /// <summary>The floor between the outer walls.</summary>
    public Rect Floor => Cells(1, FloorRow, _columns - 2, _rows - FloorRow - 1);

    /// <summary>The columns in which a wall reaches from the back wall into the room.</summary>
    public IEnumerable<int> InnerWalls => Enumerable.Range(1, _columns - 2).Where(column => DepthOf(column) > 0);

    /// <summary>The room as if it had no inner walls: behind them it goes on.</summary>
    public Tile[,] Lay()
    {
        var tiles = new Tile[_columns, _rows];
        for (int column = 0; column < _columns; column++)
        {
            for (int row = 0; row < _rows; row++) tiles[column, row] = TileAt(column, row);
        }
        return tiles;
    }

    /// <summary>An inner wall, from its top at the back wall down to its foot.</summary>
    public Tile[,] LayInnerWall(int column)
    {
        int depth = DepthOf(column);
        var tiles = new Tile[1, depth + FrontRows];
        for (int row = 0; row < depth; row++) tiles[0, row] = Top(column, row + 1);
        for (int piece = 0; piece < FrontRows; piece++) tiles[0, depth + FrontRows - 1 - piece] = FrontPiece("Single", piece);
        return tiles;
    }

    private static Rect Cells(int column, int row, int wide, int high) =>
        new(column * WalkMap.Cell, row * WalkMap.Cell, wide * WalkMap.Cell, high * WalkMap.Cell);

    private Tile TileAt(int column, int row)
    {
        if (IsOuterWall(column, row)) return Top(column, row);
        return row < FloorRow ? FrontPiece(PostsOf(column), FrontRows - row) : FloorAt(column, row - FloorRow);
    }

    private Tile FloorAt(int column, int row)
    {
        char letter = room.plan[row].AsSpan(column).TrimStart('#')[0]; // under an inner wall lies the floor to its right
        Picture floor = room.floors[letter.ToString()];
        return new Tile(floor, column % ((int)floor.Bounds.Width / WalkMap.Cell), row % ((int)floor.Bounds.Height / WalkMap.Cell));
    }

    /// <summary>A piece of the front of a wall; the lowest is 0.</summary>
    private Tile FrontPiece(string posts, int piece) => new(room.wall[piece switch { 0 => "base", FrontRows - 1 => "end", _ => "mid" } + posts]);

    private Tile Top(int column, int row)
    {
        string sides = (IsWall(column, row - 1) ? "U" : "") + (IsWall(column, row + 1) ? "D" : "") + (IsWall(column - 1, row) ? "L" : "") + (IsWall(column + 1, row) ? "R" : "");
        (string piece, bool isMirrored, bool isUpsideDown) = s_tops[sides];
        return new Tile(room.wall[piece], IsMirrored: isMirrored, IsUpsideDown: isUpsideDown);
    }

    /// <summary>The back wall has a post wherever another wall meets it.</summary>
    private string PostsOf(int column) => (IsWall(column - 1, 1), IsWall(column + 1, 1)) switch
    {
        (true, true) => "Single",
        (true, false) => "Left",
        (false, true) => "Right",
        _ => "Mid",
    };

    /// <summary>Whether one sees the top of a wall there.</summary>
    private bool IsWall(int column, int row) => IsOuterWall(column, row) || (row > 0 && row <= DepthOf(column));

    private bool IsOuterWall(int column, int row)
    {
        if (column < 0 || column >= _columns || row < 0 || row >= _rows) return false;
        return row == 0 || column == 0 || column == _columns - 1 || (row == _rows - 1 && room.plan[^1][column] == '#');
    }

    private int DepthOf(int column) => column <= 0 || column >= _columns - 1 ? 0 : room.plan.TakeWhile(row => row[column] == '#').Count();
}
