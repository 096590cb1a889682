/*
 * Tests the pop-up that lists received items, in a game that was really booted. The constructor
 * steps until the main menu can be used; each test then fills the pop-up through Set, lets it
 * open, and acts on it with simulated taps or keys.
 */
using flows;
using item;

namespace userInterface.tests;

public sealed class PopUpGetItemTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public PopUpGetItemTests()
    {
        Booting.Start(_testStage.Stage);
        // Booting takes several frames, and the tests need the pop-ups and item data that it
        // provides.
        _testStage.StepUntil(() => _testStage.CanUse("newGame"));
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Tap_on_one_of_several_received_items_shows_its_name()
    {
        UISystem.GetPopUp<PopUpGetItem>().Set([(CreateItem("Apel"), 3), (CreateItem("Sabun Colek"), 1)]);
        _testStage.Play(seconds: 0.2f);
        Assert.Equal("Kamu dapat semua ini!", ShownText()); // you got all of this

        // The element of an item is found by the item's name, and tapping it changes the same
        // label that held the general message.
        new InputSimulator(_testStage).Tap(_testStage.Stage.Canvases.Find("Sabun Colek")!);
        Assert.Equal("Sabun Colek", ShownText());
    }

    [Fact]
    public void Pop_up_with_received_items_reports_once_that_it_is_closed()
    {
        int closed = 0;
        UISystem.GetPopUp<PopUpGetItem>().Set([(CreateItem("Apel"), 3), (CreateItem("Sabun Colek"), 1)], close: () => closed++);
        _testStage.Play(seconds: 0.2f);
        // The second Enter comes after the first has closed the pop-up, and must not call the
        // callback again.
        new InputSimulator(_testStage).PressKeys(Key.Enter, Key.Enter);
        Assert.Equal(1, closed);
    }

    private string ShownText() => ((Label)_testStage.Stage.Canvases.Find("message")!).Text;

    private IItem CreateItem(string name) =>
        ItemDatabase.CreateItem(_testStage.Stage.Content.Get<ItemData>(name), ItemQuality.Biasa)!;
}
