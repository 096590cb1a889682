using System.Numerics;
using engine.tests;

namespace actor.tests;

public sealed class PathGridTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    // Rows from the top. S is the start, T the target, X both; small letters stand on blocked cells. # is blocked, a puddle (p)
    // costs half a step more, mud (m) three.
    [Theory]
    [InlineData("... SpT", "1,0 2,0")]
    [InlineData("... SmT", "1,1 2,0")]
    [InlineData("#T S#", "1,1")]               // diagonally between two blocked cells
    [InlineData("... ... St.", "1,1")]         // next to the target: the first of equally near cells
    [InlineData(".#. ##. S#t", "")]            // the start is enclosed
    [InlineData(".#. .#. S#T", "start")]       // the target is unreachable
    [InlineData("s.T", "1,0 2,0")]
    [InlineData("X..", "")]
    [InlineData("x..", "")]
    public void Cheapest_path_leads_to_the_target_or_next_to_it(string map, string expected)
    {
        string[] rows = [.. map.Split(' ').Reverse()];
        var nodes = new PathNode[rows[0].Length, rows.Length];
        Vector2 start = default, target = default;
        for (int y = 0; y < rows.Length; y++)
        {
            for (int x = 0; x < rows[y].Length; x++)
            {
                char symbol = rows[y][x];
                nodes[x, y] = new PathNode(!"#stx".Contains(symbol), Penalty: symbol switch { 'p' => 5, 'm' => 30, _ => 0 });
                if ("SsXx".Contains(symbol)) start = new Vector2(x + 0.3f, y + 0.3f);
                if ("TtXx".Contains(symbol)) target = new Vector2(x + 0.3f, y + 0.3f);
            }
        }

        List<Vector2> points = Find(new PathGrid(nodes, Vector2.Zero, cellSize: 1), start, target);

        Assert.Equal(expected, string.Join(' ', points.Select(point => point == start ? "start" : $"{point.X - 0.5f},{point.Y - 0.5f}")));
    }

    [Fact]
    public void Unreachable_area_stays_unreachable_after_a_search_within_it()
    {
        PathGrid grid = PathGridSerializer.Read("""{"cell":1,"px":0,"py":0,"sizeX":5,"sizeY":1,"n":"0.0.-1.0.0"}""");

        Assert.Equal([new(4.5f, 0.5f)], Find(grid, new(3.5f, 0), new(4.5f, 0)));
        Assert.Equal([new(0.5f, 0)], Find(grid, new(0.5f, 0), new(4.5f, 0)));
    }

    [Fact]
    public void Path_to_a_target_outside_the_grid_ends_at_its_edge()
    {
        PathGrid grid = PathGridSerializer.Read("""{"n":"0.0.0.0","sizeY":2,"sizeX":2,"py":-3,"px":10,"cell":0.5}""");

        Assert.Equal([new(10.75f, -2.25f)], Find(grid, start: new(10.2f, -2.9f), target: new(99, 99)));
    }

    [Theory]
    [InlineData("0.-1.5.0", "0.-1.5.0")]
    [InlineData("-2.0.0.7.", "-2.0.0.7")]
    public void Path_grid_text_keeps_every_cell(string cells, string expectedCells)
    {
        const string template = """{"cell":0.64,"px":-1.5,"py":2,"sizeX":2,"sizeY":2,"n":"CELLS"}""";

        PathGrid grid = PathGridSerializer.Read(template.Replace("CELLS", cells));

        Assert.Equal(template.Replace("CELLS", expectedCells), PathGridSerializer.Write(grid));
    }

    private static List<Vector2> Find(PathGrid grid, Vector2 start, Vector2 target)
    {
        List<Vector2> path = [];
        grid.FindPath(start, target, path.AddRange);
        return path;
    }
}
