using System.Numerics;
using System.Text.Json;

namespace actor;

/// <summary>
/// The text form of a path grid. Its cells stand in one string, row by row from the lower left: -1 is blocked, any other
/// number the penalty of a free cell.
/// </summary>
public static class PathGridSerializer
{
    private const int Blocked = -1;

    private sealed record Form(float cell, float px, float py, int sizeX, int sizeY, string n);

    public static PathGrid Read(string text)
    {
        Form form = JsonSerializer.Deserialize<Form>(text, JsonSerializerOptions.Strict) ?? throw new JsonException("It is empty.");
        int[] values = [.. form.n.Split('.').Take(form.sizeX * form.sizeY).Select(int.Parse)];
        var origin = new Vector2(form.px, form.py);
        var nodes = new PathNode[form.sizeX, form.sizeY];
        for (int i = 0; i < nodes.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, form.sizeX);
            nodes[x, y] = new PathNode
            {
                GridPosition = (x, y),
                WorldPosition = origin + new Vector2(x + 0.5f, y + 0.5f) * form.cell,
                walkable = values[i] != Blocked,
                Penalty = values[i] == Blocked ? 0 : values[i],
            };
        }
        return new PathGrid(nodes, origin, form.cell);
    }

    public static string Write(PathGrid grid)
    {
        (int width, int height) = grid.Size;
        IEnumerable<int> values = from y in Enumerable.Range(0, height)
                                  from x in Enumerable.Range(0, width)
                                  select grid.GetNode(x, y) is { walkable: true } node ? node.Penalty : Blocked;
        return JsonSerializer.Serialize(new Form(grid.CellSize, grid.Origin.X, grid.Origin.Y, width, height, string.Join('.', values)));
    }
}
