using System.Numerics;

namespace environment;

/// <summary>
/// Shows one cell of a wall that reaches into a room, joined to its neighbours. Where there is a door in it, it leaves room.
/// </summary>
public sealed class WallBehaviour(WallItem wall) : GridObjectBehaviour
{
    private const int Cell = WalkMap.Cell;

    public override GridObjectItem GridObject => wall;

    public override void RefreshRender(WorldGrid world)
    {
        // On whole cells, as the room around it; and behind what leans on it.
        Render.Lift = 0;
        Object.Position = new Vector3(world.area[wall.Cell].position, 1);
        bool left = GoesOn(-1, 0), right = GoesOn(1, 0);
        Render.Picture = Join(new Sides(
            GoesOn(0, 1), GoesOn(0, -1), left, right, LeftPost: !left || GoesOn(-1, -1), RightPost: !right || GoesOn(1, -1),
            MeetsFrontWall: wall.Cell.y == 1, FindGaps(world)));

        bool GoesOn(int x, int y) => world[GridLayer.Wall, wall.Cell + new GridPoint(x, y)] is not null;
    }

    /// <summary>
    /// Where one sees through it, a bit for each piece from its cap on: at a door of its own, and where it would hide one that
    /// leads sideways through the same wall.
    /// </summary>
    private int FindGaps(WorldGrid world)
    {
        int gaps = 0;
        int open = world.GetDoor(wall.Cell) is { IsSideways: false } own ? own.Data.gridSize.height : 0;
        bool isSameWall = true;
        for (int height = 0; height <= WallPieces.FrontRows; height++)
        {
            GridPoint behind = wall.Cell + new GridPoint(0, height);
            isSameWall &= world[GridLayer.Wall, behind] is not null;
            bool isSeenThrough = height < open || (isSameWall && world.GetDoor(behind) is { IsSideways: true });
            if (isSeenThrough) gaps |= 1 << (WallPieces.FrontRows - height);
        }
        return gaps;
    }

    private Picture Join(Sides to)
    {
        WallPieces pieces = ((WallData)wall.Data).pieces;
        // Where it goes on towards her, the next cell hides its front. Of the front wall of the house one only sees the top.
        var tiles = new Tile[1, to.Down && !to.MeetsFrontWall ? 1 : WallPieces.FrontRows + 1];
        for (int row = 0; row < tiles.Length; row++)
        {
            tiles[0, row] = (to.Gaps >> row & 1) == 1 ? default
                : row == 0 ? pieces.Cap(to.Up, to.Down, to.Left, to.Right)
                : to.Down ? pieces.Cap(up: true, down: true, left: false, right: false)
                : pieces.Front(WallPieces.FrontRows - row, !to.LeftPost, !to.RightPost);
        }
        var bounds = new Rect(0, -(WallPieces.FrontRows + 1) * Cell, Cell, tiles.Length * Cell);
        return Stage.Pictures.FromTiles($"{pieces.Folder}: {to}", bounds, tiles);
    }

    /// <summary>Where it goes on. Its front has a post where it ends, and where another wall comes out of it towards her.</summary>
    private readonly record struct Sides(
        bool Up, bool Down, bool Left, bool Right, bool LeftPost, bool RightPost, bool MeetsFrontWall, int Gaps);
}
