using System.Numerics;

namespace environment;

/// <summary>
/// Shows one cell of a wall that reaches into a room, joined to its neighbours. While it hides her one can see through it.
/// </summary>
public sealed class WallBehaviour(WallItem wall) : GridObjectBehaviour
{
    private const int Cell = WalkMap.Cell;
    private const float FadeSeconds = 0.4f;
    private const float SeeThrough = 0.2f;

    public override GridObjectItem GridObject => wall;

    public bool IsSeeThrough
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Stage.Tweens.Stop(this);
            Stage.Tweens.Run(Render.Tint.A, value ? SeeThrough : 1, FadeSeconds, Fade).Named(this);
        }
    }

    public override void RefreshRender(WorldGrid world)
    {
        // On whole cells, as the room around it; and behind what leans on it.
        Render.Lift = 0;
        Object.Position = new Vector3(world.area[wall.Cell].position, 1);
        bool left = GoesOn(-1, 0), right = GoesOn(1, 0);
        Render.Picture = Join(new Sides(
            GoesOn(0, 1), GoesOn(0, -1), left, right, LeftPost: !left || GoesOn(-1, -1), RightPost: !right || GoesOn(1, -1)));

        bool GoesOn(int x, int y) => world[GridLayer.Wall, wall.Cell + new GridPoint(x, y)] is not null;
    }

    private Picture Join(Sides to)
    {
        WallPieces pieces = ((WallData)wall.Data).pieces;
        var tiles = new Tile[1, to.Down ? 1 : WallPieces.FrontRows + 1]; // where it goes on towards her, the next cell hides its front
        tiles[0, 0] = pieces.Cap(to.Up, to.Down, to.Left, to.Right);
        for (int row = 1; row < tiles.Length; row++) tiles[0, row] = pieces.Front(WallPieces.FrontRows - row, !to.LeftPost, !to.RightPost);

        var bounds = new Rect(0, -(WallPieces.FrontRows + 1) * Cell, Cell, tiles.Length * Cell);
        return Stage.Pictures.FromTiles($"{pieces.Folder}: {to}", bounds, tiles);
    }

    private void Fade(float alpha) => Render.Tint = Render.Tint with { A = alpha };

    /// <summary>Where it goes on. Its front has a post where it ends, and where another wall comes out of it towards her.</summary>
    private readonly record struct Sides(bool Up, bool Down, bool Left, bool Right, bool LeftPost, bool RightPost);
}
