using BenchmarkDotNet.Attributes;
using core;
using item;

namespace bench;

/// <summary>Measures the part of a save that runs within a frame: at most 5 ms, however much the player owns.</summary>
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
    public SerializeData TakeSnapshot() => SystemRegistry.Snapshot();
}
