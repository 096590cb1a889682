/*
 * Runs PathGrid searches on tiny maps and compares the points they deliver. Most maps are drawn as
 * text, which FindPath turns into nodes, a start and a target before it converts the resulting
 * points back to cells. Other grids come from PathGridSerializer, whose text format is also
 * checked by reading and writing it again. A found path leaves out the start cell.
 */
using System.Numerics;

namespace actor.tests;

/// <summary>Pathfinding on small grids. A cell is written as (column, row) from the lower left.</summary>
public sealed class PathGridTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Path_leads_through_a_puddle_but_around_mud()
    {
        // Through the puddle the way costs 2.5 steps, less than the two diagonals over (1, 1) at
        // about 2.8. Mud raises the straight way to 5 steps, so the detour wins.
        Assert.Equal([(1, 0), (2, 0)], FindPath(
            "...",
            "SpT"));
        Assert.Equal([(1, 1), (2, 0)], FindPath(
            "...",
            "SmT"));
    }

    [Fact]
    public void Path_leads_diagonally_between_two_blocked_cells() =>
        Assert.Equal([(1, 1)], FindPath(
            "#T",
            "S#"));

    [Fact]
    public void Path_to_a_blocked_target_ends_beside_it() =>
        Assert.Equal([(1, 1)], FindPath(
            "...",
            "...",
            "St."));

    [Fact]
    public void Path_can_begin_in_a_blocked_cell() => Assert.Equal([(1, 0), (2, 0)], FindPath("s.T"));

    [Fact]
    public void Path_is_empty_if_the_start_is_enclosed() =>
        Assert.Equal([], FindPath(
            ".#.",
            "##.",
            "S#t"));

    /// <summary>
    /// Unlike the enclosed start above, this one has free neighbors, and the result is then the
    /// start instead of an empty path.
    /// </summary>
    [Fact]
    public void Path_to_an_unreachable_target_is_only_the_start() =>
        Assert.Equal([(0, 0)], FindPath(
            ".#.",
            ".#.",
            "S#T"));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Path_within_a_cell_is_empty(bool isWalkable)
    {
        var nodes = new PathNode[2, 1];
        nodes[0, 0] = new PathNode(isWalkable);
        nodes[1, 0] = new PathNode(IsWalkable: true);
        var grid = new PathGrid(nodes, Vector2.Zero, cellSize: 1);

        Assert.Empty(Find(grid, start: new(0.2f, 0.2f), target: new(0.8f, 0.8f)));
    }

    [Fact]
    public void Unreachable_area_stays_unreachable_after_a_search_within_it()
    {
        PathGrid grid = PathGridSerializer.Read("""{"cell":1,"px":0,"py":0,"sizeX":5,"sizeY":1,"n":"0.0.-1.0.0"}""");
        Vector2 left = new(0.5f, 0), right = new(3.5f, 0), farRight = new(4.5f, 0.5f);

        // Both searches share one grid, so marks left by the first, right of the blocked third
        // cell, must not make that area look reachable from the left.
        Assert.Equal([farRight], Find(grid, right, farRight));
        // The start point comes back exactly as given, at y = 0, not moved to its cell's center at
        // 0.5.
        Assert.Equal([left], Find(grid, left, farRight));
    }

    [Fact]
    public void Path_to_a_target_outside_the_grid_ends_at_its_edge()
    {
        PathGrid grid = PathGridSerializer.Read("""{"n":"0.0.0.0","sizeY":2,"sizeX":2,"py":-3,"px":10,"cell":0.5}""");
        // Center of cell (1, 1): 10 + 1.5 * 0.5 = 10.75 and -3 + 1.5 * 0.5 = -2.25.
        Vector2 upperRightCell = new(10.75f, -2.25f);

        Assert.Equal([upperRightCell], Find(grid, start: new(10.2f, -2.9f), target: new(99, 99)));
    }

    [Theory]
    [InlineData("0.-1.5.0", "0.-1.5.0")]
    [InlineData("-2.0.0.7.", "-2.0.0.7")] // a penalty below -1, and a dot too many
    public void Path_grid_text_keeps_every_cell(string cells, string expectedCells)
    {
        const string template = """{"cell":0.64,"px":-1.5,"py":2,"sizeX":2,"sizeY":2,"n":"CELLS"}""";

        PathGrid grid = PathGridSerializer.Read(template.Replace("CELLS", cells));

        // The whole text is compared, so the template's key order and number format must match
        // what Write produces.
        Assert.Equal(template.Replace("CELLS", expectedCells), PathGridSerializer.Write(grid));
    }

    /// <summary>Finds the path on a map, and returns its cells.</summary>
    /// <param name="rows">
    /// From the top: S start, T target, # blocked. A small s or t is on a blocked cell. A puddle (p) costs half a step more, mud (m)
    /// three steps.
    /// </param>
    private static (int X, int Y)[] FindPath(params string[] rows)
    {
        var nodes = new PathNode[rows[0].Length, rows.Length];
        Vector2 start = default, target = default;
        for (int y = 0; y < rows.Length; y++)
        {
            for (int x = 0; x < rows[0].Length; x++)
            {
                char symbol = rows[^(y + 1)][x];
                int penalty = symbol switch { 'p' => 5, 'm' => 30, _ => 0 };
                nodes[x, y] = new PathNode(IsWalkable: symbol is not ('#' or 's' or 't'), penalty);
                // Off-center on purpose of no consequence to the cell: the cast to int below cuts
                // the fraction, which works because the grid starts at zero with cells of size 1.
                if (symbol is 'S' or 's') start = new Vector2(x + 0.3f, y + 0.3f);
                if (symbol is 'T' or 't') target = new Vector2(x + 0.3f, y + 0.3f);
            }
        }
        List<Vector2> points = Find(new PathGrid(nodes, Vector2.Zero, cellSize: 1), start, target);
        return [.. points.Select(static point => ((int)point.X, (int)point.Y))];
    }

    private static List<Vector2> Find(PathGrid grid, Vector2 start, Vector2 target)
    {
        List<Vector2> path = [];
        // The path arrives through a callback, and the list is returned right after, so FindPath
        // must have called it before returning.
        grid.FindPath(start, target, path.AddRange);
        return path;
    }
}
