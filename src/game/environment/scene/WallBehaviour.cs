using System.Numerics;

namespace environment;

/// <summary>
/// View of one cell of an inner wall or of the back wall. It is joined to its neighbours, and leaves gaps for doors.
/// </summary>
public sealed class WallBehaviour(WallItem wall) : GridObjectBehaviour
{
    private const int CellSize = WalkMap.CellSize;
    private const int FrontWallRow = 0;

    public override GridObjectItem GridObject => wall;

    public override void RefreshRender(WorldGrid world)
    {
        // Aligned to whole cells like the picture of the room, and drawn behind items that touch the wall.
        Render.Lift = 0;
        Object.Position = new Vector3(world.area[wall.Cell].position, 1);
        bool continuesLeft = Continues(-1, 0);
        bool continuesRight = Continues(1, 0);
        var sides = new Sides(
            Up: Continues(0, 1),
            Down: Continues(0, -1),
            Left: continuesLeft,
            Right: continuesRight,
            HasLeftPost: !continuesLeft || Continues(-1, -1),
            HasRightPost: !continuesRight || Continues(1, -1));
        Render.Picture = Compose(sides, FindGaps(world));

        bool Continues(int columns, int rows) => world[GridLayer.Wall, wall.Cell + new GridPoint(columns, rows)] is not null;
    }

    /// <summary>
    /// Returns the pieces that are left out, counted from the cap down: those at a door in this cell, and those that would hide a
    /// sideways door further back in the same wall.
    /// </summary>
    private int[] FindGaps(WorldGrid world)
    {
        List<int> gaps = [];
        int doorHeight = world.GetDoor(wall.Cell) is { IsSideways: false } door ? door.Data.gridSize.height : 0;
        bool isSameWall = true;
        for (int height = 0; height <= WallPieces.FrontRows; height++)
        {
            GridPoint behind = wall.Cell + new GridPoint(0, height);
            isSameWall &= world[GridLayer.Wall, behind] is not null;
            bool hidesDoor = isSameWall && world.GetDoor(behind) is { IsSideways: true };
            if (height < doorHeight || hidesDoor) gaps.Add(WallPieces.FrontRows - height);
        }
        return [.. gaps];
    }

    private Picture Compose(Sides sides, int[] gaps)
    {
        WallPieces pieces = ((WallData)wall.Data).pieces;
        // If the wall continues towards the front, the next cell hides this cell's front. The front wall of the house hides
        // nothing, since only its top is visible.
        bool isFrontHidden = sides.Down && wall.Cell.y > FrontWallRow + 1;
        var tiles = new Tile[1, isFrontHidden ? 1 : WallPieces.FrontRows + 1];
        for (int row = 0; row < tiles.Length; row++)
        {
            if (!gaps.Contains(row)) tiles[0, row] = GetTile(pieces, sides, row);
        }
        var bounds = new Rect(0, -(WallPieces.FrontRows + 1) * CellSize, CellSize, tiles.Length * CellSize);
        string name = $"{pieces.Folder}: {sides}, {tiles.Length} pieces without {string.Join(' ', gaps)}";
        return Stage.Pictures.FromTiles(name, bounds, tiles);
    }

    private static Tile GetTile(WallPieces pieces, Sides sides, int row)
    {
        if (row == 0) return pieces.Cap(sides.Up, sides.Down, sides.Left, sides.Right);
        if (sides.Down) return pieces.Cap(up: true, down: true); // leads on to the front wall

        return pieces.Front(WallPieces.FrontRows - row, continuesLeft: !sides.HasLeftPost, continuesRight: !sides.HasRightPost);
    }

    /// <summary>
    /// Sides on which the wall continues. Its front has a post where the wall ends, and where another wall joins it from the
    /// front.
    /// </summary>
    private readonly record struct Sides(bool Up, bool Down, bool Left, bool Right, bool HasLeftPost, bool HasRightPost);
}
