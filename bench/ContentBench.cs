using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>
/// Measures loading 3000 small assets, each in its own file and with references to two others: well within 300 ms.
/// </summary>
public class ContentBench
{
    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName;

    [GlobalSetup]
    public void Write()
    {
        string folder = Directory.CreateDirectory(Path.Combine(_folder, "things")).FullName;
        for (int i = 0; i < 3000; i++)
        {
            File.WriteAllText(Path.Combine(folder, $"{i}.json"), $$"""
                {
                  "name": "thing {{i}}", "labels": ["all"], "title": "The thing number {{i}}", "price": {{i}}, "size": [1.5, 2],
                  "colour": "#F4B440",
                  "needs": ["thing {{(i + 1) % 3000}}", "thing {{i * 7 % 3000}}"], "costs": { "thing 5": 3, "thing 6": 4 }
                }
                """);
        }
    }

    [GlobalCleanup]
    public void Remove() => Directory.Delete(_folder, recursive: true);

    [Benchmark]
    public async Task<IReadOnlyList<string>> Load() => await new ContentStore(_folder, new Log()).Kind<Thing>("things").Load();

    private sealed class Thing
    {
        public required string Name { get; init; }
        public required string Title { get; init; }
        public required int Price { get; init; }
        public System.Numerics.Vector2 Size { get; init; }
        public Color Colour { get; init; }
        public IReadOnlyList<Thing> Needs { get; init; } = [];
        public IReadOnlyDictionary<Thing, int> Costs { get; init; } = new Dictionary<Thing, int>();
    }
}
