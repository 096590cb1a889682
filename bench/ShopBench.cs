using BenchmarkDotNet.Attributes;
using economy;
using item;
using screens;
using userInterface;

namespace bench;

/// <summary>Measures a shop with sixty goods: at most 2 ms to open it, and less than 8 ms for each frame while scrolling.</summary>
public class ShopBench : GameBench
{
    private Shop _shop = null!;

    [GlobalSetup]
    public void Begin()
    {
        Boot();
        Shop model = Stage.Content.Get<Shop>("Toserba");
        ItemData[] goods = [.. Stage.Content.All<ItemData>().Take(60)];
        _shop = new Shop { name = "Bench", owner = model.owner, says = model.says, entries = [new Shop.Entry { items = goods }] };
        Open();
        Stage.Input.MovePointer(Stage.Frame.Size * 0.7f);
    }

    [Benchmark]
    public void OpenAndClose()
    {
        Open();
        UISystem.Panels.Pop();
    }

    [Benchmark]
    public void Scroll()
    {
        Stage.Input.Scroll(Stage.Now % 2 < 1 ? -1 : 1);
        StepOnce();
    }

    private void Open()
    {
        UISystem.Panels.Push<DefaultShopPanel>(panel => panel.Set(_shop, _shop.owner));
        StepOnce();
    }
}
