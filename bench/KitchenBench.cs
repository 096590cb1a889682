using BenchmarkDotNet.Attributes;
using core;
using item;
using minigame;

namespace bench;

/// <summary>Measures cooking with two pans: at most 0.5 ms per frame, without allocations while the player only watches.</summary>
[MemoryDiagnoser]
public class KitchenBench : GameBench
{
    [GlobalSetup]
    public void Begin()
    {
        Boot();
        GLOBAL.App.PlayNewGame("Ayu");
        while (GLOBAL.App.IsInFlow) StepOnce();
        Recipe dish = Stage.Content.Get<Recipe>("Opor Ayam");
        Making.Begin(dish, dish.allEntry[0],
            [.. dish.allEntry[0].materials.Keys.Select(static itemData => ItemDatabase.CreateItem(itemData, ItemQuality.Biasa)!)]);
        Play(seconds: 5);
    }

    [Benchmark]
    public void IdleFrame() => StepOnce();
}
