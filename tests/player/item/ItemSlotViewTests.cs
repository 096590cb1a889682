/*
 * Drags stacks between two slot views that show the two slots of one small inventory, then checks
 * the inventory, the pictures and the events. The constructor starts the program, binds each view
 * to its slot and steps the stage once, so a test body begins with empty slots on the screen.
 * Tests write a stack as text such as "3 Apel": Fill turns the text into items and Describe turns
 * a slot back into the same text, which lets one string serve as both input and expectation.
 */
using System.Numerics;
using userInterface;

namespace item.tests;

/// <summary>Two slots of a bag on the screen, between which stacks are dragged.</summary>
public sealed class ItemSlotViewTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly Inventory _bag = new(2);
    private readonly Canvas _panel;
    private readonly ItemSlotView _first;
    private readonly ItemSlotView _second;
    private readonly List<string> _events = [];

    public ItemSlotViewTests()
    {
        _testStage.StartProgram();
        _input = new InputSimulator(_testStage);
        var theme = new UITheme(_testStage.Stage);
        _first = new ItemSlotView(theme);
        // The offset keeps the views apart, as both are children of the same canvas and the
        // pointer has to hit one of them.
        _second = new ItemSlotView(theme) { X = 400 };
        _panel = _testStage.Add("panel").Add(new Canvas { Order = 1, Children = [_first, _second] });
        _first.Set(_bag.Slots[0]);
        _second.Set(_bag.Slots[1]);
        // Only the first view is listened to, because each drag in these tests starts there.
        _first.OnBeginDragEvent += _ => _events.Add("drag began");
        _first.OnEndDragEvent += _ => _events.Add("drag ended");
        _testStage.Step();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// In the third row 3 + 9 = 12 apples exceed a stack of 10, so 10 end up in the target and 2
    /// stay behind. Another kind of item swaps places instead.
    /// </summary>
    [Theory]
    [InlineData("3 Apel", "", "", "3 Apel")]
    [InlineData("3 Apel", "2 Apel", "", "5 Apel")]
    [InlineData("3 Apel", "9 Apel", "2 Apel", "10 Apel")]
    [InlineData("3 Apel", "2 Wader", "2 Wader", "3 Apel")]
    public void Stack_dropped_on_another_joins_it_or_swaps_places(string first, string second, string firstAfter, string secondAfter)
    {
        Fill(_bag.Slots[0], first);
        Fill(_bag.Slots[1], second);

        _input.PointAt(_first).DragTo(_second);

        AssertShown(firstAfter, secondAfter);
        // A drop also counts as accepted if a part of the stack stays behind.
        Assert.True(_first.WasDropAccepted);
    }

    /// <summary>
    /// The same kind in another quality is neither joined nor swapped, unlike another kind. A
    /// locked target has to stay locked and empty.
    /// </summary>
    [Theory]
    [InlineData("3 Apel", "2 Apel Bagus")] // another quality
    [InlineData("3 Apel", "locked")]
    [InlineData("", "3 Apel")] // nothing to drag
    public void Refused_drag_changes_neither_slot(string first, string second)
    {
        Fill(_bag.Slots[0], first);
        Fill(_bag.Slots[1], second);

        _input.PointAt(_first).DragTo(_second);

        AssertShown(first, second);
        Assert.False(_first.WasDropAccepted);
    }

    [Theory]
    [InlineData("released on itself")]
    [InlineData("released beside")]
    [InlineData("panel hidden")]
    [InlineData("panel destroyed")]
    [InlineData("no longer shown")]
    public void Dragged_stack_that_no_slot_accepts_returns_to_its_own(string end)
    {
        Fill(_bag.Slots[0], "3 Apel");
        // The pointer is already above the second slot, which would accept the stack, so it is the
        // end applied below that makes the drag fail.
        _input.PointAt(_first).Press().PointAt(_second);
        switch (end)
        {
            case "released on itself": _input.PointAt(_first); break;
            case "released beside": _input.PointAt(new Vector2(900, 900)); break;
            case "panel hidden": _panel.IsEnabled = false; break;
            case "panel destroyed": _panel.Object.Destroy(); break;
            case "no longer shown": _first.Unset(); break;
            // Without this, a misspelled end would drop the stack on the second slot and fail with
            // a misleading message.
            default: throw new ArgumentException($"There is no end \"{end}\".");
        }
        // Lets the stage handle the change while the button is still held; the release comes only
        // after it.
        _testStage.Step();
        _input.Release();

        Assert.Equal(("3 Apel", ""), (Describe(_bag.Slots[0]), Describe(_bag.Slots[1])));
        // Exactly one end must follow the beginning, even if the view was unset or its panel
        // destroyed in mid-drag.
        Assert.Equal(["drag began", "drag ended"], _events);
    }

    [Fact]
    public void Empty_slot_ignores_taps_and_long_presses()
    {
        _first.Clicked = () => _events.Add("tapped");
        _first.OnHold += _ => _events.Add("held");
        TapAndHold();
        Assert.Empty(_events);

        // The same gestures on a filled slot show that the handlers are connected, so the silence
        // before was due to the empty slot.
        Fill(_bag.Slots[0], "1 Apel");
        TapAndHold();
        Assert.Equal(["tapped", "held"], _events);
    }

    private void TapAndHold()
    {
        // The tap is complete before the second press starts. Releasing after the long press must
        // not count as another tap.
        _input.Tap(_first).Press();
        _testStage.Play(seconds: 1); // a long press takes 0.8 s
        _input.Release();
    }

    /// <summary>Checks the stacks in both slots, and that the slots show a picture of them.</summary>
    private void AssertShown(string first, string second)
    {
        Assert.Equal((first, second), (Describe(_bag.Slots[0]), Describe(_bag.Slots[1])));
        Assert.Equal(_bag.Slots[0].Count > 0, _first.ItemPicture is not null);
        // For an empty slot both sides have to be null.
        Assert.Equal(_bag.Slots[1].Icon, _second.ItemPicture?.Picture);
    }

    private static void Fill(InventorySlot slot, string stack)
    {
        // Also unlocks the slot for any other text.
        slot.Locked = stack == "locked";
        if (stack is "" or "locked") return;

        // The parts are count, name and optional quality, so only items with a name of one word
        // can be written this way.
        string[] parts = stack.Split(' ');
        ItemQuality quality = parts.Length > 2 ? Enum.Parse<ItemQuality>(parts[2]) : ItemQuality.Biasa;
        ItemData data = Stage.Current.Content.All<ItemData>().Single(item => item.name == parts[1]);
        // Items go in one at a time, and a count that the slot can't hold fails here rather than
        // in a later comparison.
        for (int i = 0; i < int.Parse(parts[0]); i++) Assert.True(slot.TryAdd(ItemDatabase.CreateItem(data, quality)!));
    }

    /// <summary>
    /// The locked case has to come first, since a locked slot without items would otherwise be
    /// described as empty. The usual quality is left out, as in the texts given to Fill.
    /// </summary>
    private static string Describe(InventorySlot slot) => slot switch
    {
        { Locked: true } => "locked",
        { Count: 0 } => "",
        { Quality: ItemQuality.Biasa } => $"{slot.Count} {ItemDatabase.GetItemData(slot.DataId)}",
        _ => $"{slot.Count} {ItemDatabase.GetItemData(slot.DataId)} {slot.Quality}",
    };
}
