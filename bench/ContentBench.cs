/*
 * Writes the assets to a temporary folder once, then loads them all through a new ContentStore in
 * each call, so that no call profits from the store of an earlier one. The keys of the JSON text
 * must match the required properties of TestAsset.
 */
using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>
/// Measures loading 3000 small assets, each in its own file and with references to two others: well within 300 ms.
/// </summary>
public class ContentBench
{
    private const int AssetCount = 3000;

    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName;

    [GlobalSetup]
    public void Write()
    {
        string folder = Directory.CreateDirectory(Path.Combine(_folder, "assets")).FullName;
        for (int i = 0; i < AssetCount; i++)
        {
            // The modulo keeps references within the existing names: asset 2999 needs asset 0 and
            // asset 2993, since 20993 % 3000 is 2993. The first references form a ring through all
            // assets, so no order of loading has every needed asset ready beforehand.
            File.WriteAllText(Path.Combine(folder, $"{i}.json"), $$"""
                {
                  "name": "asset {{i}}", "labels": ["all"], "title": "The asset number {{i}}", "price": {{i}}, "size": [1.5, 2],
                  "color": "#F4B440",
                  "needs": ["asset {{(i + 1) % AssetCount}}", "asset {{i * 7 % AssetCount}}"], "costs": { "asset 5": 3, "asset 6": 4 }
                }
                """);
        }
    }

    [GlobalCleanup]
    public void Remove() => Directory.Delete(_folder, recursive: true);

    [Benchmark]
    public async Task<IReadOnlyList<string>> Load() => await new ContentStore(_folder, new Log()).Kind<TestAsset>("assets").Load();

    private sealed class TestAsset
    {
        public required string Name { get; init; }
        public required string Title { get; init; }
        public required int Price { get; init; }
        public System.Numerics.Vector2 Size { get; init; }
        public Color Color { get; init; }
        public IReadOnlyList<TestAsset> Needs { get; init; } = [];
        public IReadOnlyDictionary<TestAsset, int> Costs { get; init; } = new Dictionary<TestAsset, int>();
    }
}
