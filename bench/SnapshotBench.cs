using BenchmarkDotNet.Attributes;
using core;
using item;

namespace bench;

/// <summary>What a save takes of a frame: at most 5 ms, however much she owns.</summary>
[MemoryDiagnoser]
public class SnapshotBench : GameBench
{
    [GlobalSetup]
    public void Begin()
    {
        Boot();
        SystemRegistry.Load();
        foreach (ItemData item in Stage.Content.All<ItemData>()) SystemLocator.InventorySystem.AddItem(item, ItemQuality.Biasa, 20);
    }

    [Benchmark]
    public SerializeData Take() => SystemRegistry.Snapshot();
}
