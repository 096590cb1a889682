using System.Numerics;

namespace environment;

/// <summary>
/// View of one cell of an inner wall or of the back wall. It is joined to its neighbours, and leaves gaps for doors.
/// </summary>
public sealed class WallBehaviour(WallItem wall) : GridObjectBehaviour
{
    private const int Cell = WalkMap.Cell;

    public override GridObjectItem GridObject => wall;

    public override void RefreshRender(WorldGrid world)
    {
        // Aligned to whole cells like the picture of the room, and drawn behind items that touch the wall.
        Render.Lift = 0;
        Object.Position = new Vector3(world.area[wall.Cell].position, 1);
        bool left = Continues(-1, 0), right = Continues(1, 0);
        Render.Picture = Join(new Sides(
            Continues(0, 1), Continues(0, -1), left, right, LeftPost: !left || Continues(-1, -1), RightPost: !right || Continues(1, -1),
            MeetsFrontWall: wall.Cell.y == 1, FindGaps(world)));

        bool Continues(int x, int y) => world[GridLayer.Wall, wall.Cell + new GridPoint(x, y)] is not null;
    }

    /// <summary>
    /// Returns a bit for each piece that is left out, starting with the cap: pieces at a door in this cell, and those that would
    /// hide a sideways door further back in the same wall.
    /// </summary>
    private int FindGaps(WorldGrid world)
    {
        int gaps = 0;
        int doorHeight = world.GetDoor(wall.Cell) is { IsSideways: false } door ? door.Data.gridSize.height : 0;
        bool isSameWall = true;
        for (int height = 0; height <= WallPieces.FrontRows; height++)
        {
            GridPoint behind = wall.Cell + new GridPoint(0, height);
            isSameWall &= world[GridLayer.Wall, behind] is not null;
            bool isSeenThrough = height < doorHeight || (isSameWall && world.GetDoor(behind) is { IsSideways: true });
            if (isSeenThrough) gaps |= 1 << (WallPieces.FrontRows - height);
        }
        return gaps;
    }

    private Picture Join(Sides sides)
    {
        WallPieces pieces = ((WallData)wall.Data).pieces;
        // If the wall continues towards the front, the next cell hides this cell's front. Of the front wall of the house, only
        // the top is visible.
        var tiles = new Tile[1, sides.Down && !sides.MeetsFrontWall ? 1 : WallPieces.FrontRows + 1];
        for (int row = 0; row < tiles.Length; row++)
        {
            tiles[0, row] = (sides.Gaps >> row & 1) == 1 ? default
                : row == 0 ? pieces.Cap(sides.Up, sides.Down, sides.Left, sides.Right)
                : sides.Down ? pieces.Cap(up: true, down: true, left: false, right: false)
                : pieces.Front(WallPieces.FrontRows - row, !sides.LeftPost, !sides.RightPost);
        }
        var bounds = new Rect(0, -(WallPieces.FrontRows + 1) * Cell, Cell, tiles.Length * Cell);
        return Stage.Pictures.FromTiles($"{pieces.Folder}: {sides}", bounds, tiles);
    }

    /// <summary>
    /// Sides on which the wall continues. Its front has a post where the wall ends, and where another wall joins it from the
    /// front.
    /// </summary>
    private readonly record struct Sides(
        bool Up, bool Down, bool Left, bool Right, bool LeftPost, bool RightPost, bool MeetsFrontWall, int Gaps);
}
