using System.Numerics;
using actor;
using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>
/// Measures pathfinding: at most 50 µs across 64 x 64 cells, and at most 300 µs for the longest search in the widest street.
/// Neither allocates.
/// </summary>
[MemoryDiagnoser]
public class PathBench
{
    private readonly PathGrid _hall = Scatter(width: 64, height: 64);
    private readonly PathGrid _street = Scatter(width: 128, height: 16);

    [Benchmark]
    public void AcrossTheHall() => _hall.FindPath(new Vector2(0.5f), new Vector2(62.5f), null);

    /// <summary>Measures a tap on an obstacle at the other end: the search visits every cell to find the nearest free one.</summary>
    [Benchmark]
    public void ToTheBlockedEndOfTheStreet() => _street.FindPath(new Vector2(0.5f), new Vector2(127.5f, 15.5f), null);

    /// <summary>Creates a grid with obstacles in a sixth of its cells, and in the last corner.</summary>
    private static PathGrid Scatter(int width, int height)
    {
        var random = new RandomSource(seed: 1);
        var nodes = new PathNode[width, height];
        for (int x = 0; x < width; x++)
        {
            for (int y = 0; y < height; y++) nodes[x, y] = new PathNode(IsWalkable: random.Range(0, 6) > 0);
        }
        nodes[0, 0] = nodes[62, 62 % height] = new PathNode(IsWalkable: true);
        nodes[width - 1, height - 1] = default;
        return new PathGrid(nodes, Vector2.Zero, cellSize: 1);
    }
}
