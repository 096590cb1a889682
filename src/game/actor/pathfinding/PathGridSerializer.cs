using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace actor;

/// <summary>
/// JSON format of a path grid. All cells are in one string, row by row from the lower left: the penalty of a free cell, or -1 for
/// a blocked one.
/// </summary>
public static class PathGridSerializer
{
    private const int Blocked = -1;

    public static PathGrid Read(string text)
    {
        Form form = JsonSerializer.Deserialize<Form>(text, JsonSerializerOptions.Strict) ?? throw new JsonException("It is empty.");
        string[] penalties = form.n.Split('.');
        var nodes = new PathNode[form.sizeX, form.sizeY];
        for (int i = 0; i < nodes.Length; i++)
        {
            int penalty = int.Parse(penalties[i], CultureInfo.InvariantCulture);
            nodes[i % form.sizeX, i / form.sizeX] = penalty == Blocked ? default : new PathNode(IsWalkable: true, penalty);
        }
        return new PathGrid(nodes, new Vector2(form.px, form.py), form.cell);
    }

    /// <summary>The reverse of <see cref="Read"/>. Not used by the game.</summary>
    public static string Write(PathGrid grid)
    {
        (int width, int height) = grid.Size;
        IEnumerable<int> cells =
            from y in Enumerable.Range(0, height)
            from x in Enumerable.Range(0, width)
            select grid.Nodes[x, y] is { IsWalkable: true, Penalty: var penalty } ? penalty : Blocked;
        return JsonSerializer.Serialize(new Form(grid.CellSize, grid.Origin.X, grid.Origin.Y, width, height, string.Join('.', cells)));
    }

    /// <summary>The JSON object. Its member names are part of the content format.</summary>
    /// <param name="cell">Side of a cell, in world units.</param>
    /// <param name="px">Left edge of the grid, in world units.</param>
    /// <param name="py">Lower edge of the grid, in world units.</param>
    /// <param name="sizeX">Number of columns.</param>
    /// <param name="sizeY">Number of rows.</param>
    /// <param name="n">All cells, separated by dots.</param>
    private sealed record Form(float cell, float px, float py, int sizeX, int sizeY, string n);
}
