using flows;
using item;

namespace userInterface.tests;

public sealed class PopUpGetItemTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public PopUpGetItemTests()
    {
        Booting.Start(_testStage.Stage);
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Tap_on_one_of_several_received_items_shows_its_name()
    {
        var input = new InputSimulator(_testStage);
        int closed = 0;
        UISystem.GetPopUp<PopUpGetItem>().Set([(Item(55), 3), (Item(30), 1)], close: () => closed++);
        _testStage.Play(seconds: 0.2f);
        Assert.Equal("Kamu dapat semua ini!", ShownText());

        input.Tap(_testStage.Stage.Canvases.Find("Sabun Colek")!);
        Assert.Equal("Sabun Colek", ShownText());

        input.PressKeys(Key.Enter, Key.Enter);
        Assert.Equal(1, closed);
    }

    private string ShownText() => ((Label)_testStage.Stage.Canvases.Find("message")!).Text;
    private static IItem Item(int id) => ItemDatabase.CreateItem(id, ItemQuality.Biasa)!;
}
