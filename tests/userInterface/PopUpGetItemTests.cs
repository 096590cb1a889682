using engine.tests;
using flows;
using item;

namespace userInterface.tests;

public sealed class PopUpGetItemTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public PopUpGetItemTests()
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Tap_on_one_of_several_received_items_shows_its_name()
    {
        var hand = new Hand(_quiet);
        int closed = 0;
        UISystem.GetPopUp<PopUpGetItem>().Set([(Item(55), 3), (Item(30), 1)], close: () => closed++);
        _quiet.Play(seconds: 0.2f);
        Assert.Equal("Kamu dapat semua ini!", Words());

        hand.Tap(_quiet.Stage.Canvases.Find("Sabun Colek")!);
        Assert.Equal("Sabun Colek", Words());

        hand.Strike(Key.Enter, Key.Enter);
        Assert.Equal(1, closed);
    }

    private string Words() => ((Label)_quiet.Stage.Canvases.Find("words")!).Text;
    private static IItem Item(int id) => ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;
}
