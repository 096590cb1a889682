namespace minigame;

/// <summary>Tray with a slot for each tool of the sequence. It shows the sequence, then the player's answer.</summary>
internal sealed class ToolTray : Element
{
    private const float SlotSize = 152, Gap = 20;

    // Distance from the slots to the left, right and upper edges of the tray.
    private const float Frame = 32;
    private const float ToolMargin = 12;
    private const float GrowSeconds = 0.15f;

    // Wrong tools are also drawn smaller, since some players can't tell red from green.
    private const float WrongToolScale = 0.7f;

    private readonly UIPicture _background;
    private readonly UIPicture _emptySlot;
    private readonly UIPicture _correctSlot;
    private readonly UIPicture _wrongSlot;
    private readonly UIPicture[] _toolIcons;
    private readonly Slot[] _slots;

    public ToolTray(PictureStore pictures, UIPicture[] toolIcons, int slotCount)
    {
        _toolIcons = toolIcons;
        _background = new UIPicture(GetPicture("tray").Picture, 60);
        _emptySlot = GetPicture("slot");
        _correctSlot = GetPicture("slot-right");
        _wrongSlot = GetPicture("slot-wrong");
        _slots = new Slot[slotCount];
        Width = WidthFor(slotCount);
        Height = 242;

        UIPicture GetPicture(string name) => pictures.Get($"minigames/crafting/{name}");
    }

    public static float WidthFor(int slotCount) => 2 * Frame + (SlotSize + Gap) * slotCount - Gap;

    public void Empty() => Array.Clear(_slots);

    /// <summary>Puts a tool into a slot.</summary>
    public void ShowTool(int slot, int tool) => _slots[slot] = new Slot(tool, IsCorrect: null, Canvas!.Stage.Now);

    /// <summary>Marks the tool in a slot as right or wrong.</summary>
    public void ShowResult(int slot, bool isCorrect) => _slots[slot] = _slots[slot] with { IsCorrect = isCorrect };

    protected override void Paint(in DrawContext context)
    {
        context.Draw(_background, new Rect(default, Size));
        for (int i = 0; i < _slots.Length; i++)
        {
            (int? tool, bool? isCorrect, double shownTime) = _slots[i];
            var slotBounds = new Rect(Frame + (SlotSize + Gap) * i, Frame, SlotSize, SlotSize);
            context.Draw(isCorrect switch { true => _correctSlot, false => _wrongSlot, null => _emptySlot }, slotBounds);
            if (tool is not { } toolIndex) continue;

            float growth = Math.Clamp((float)(context.Now - shownTime) / GrowSeconds, 0.1f, 1);
            float scale = isCorrect == false ? WrongToolScale : growth;
            context.Scaled(scale, slotBounds.Center).Draw(_toolIcons[toolIndex], slotBounds.Inset(ToolMargin));
        }
    }

    /// <param name="Tool">Index of the tool in the slot, or null if it is empty.</param>
    /// <param name="IsCorrect">Whether the tool is right or wrong, or null until that is shown.</param>
    /// <param name="ShownTime">When the tool appeared.</param>
    private readonly record struct Slot(int? Tool, bool? IsCorrect, double ShownTime);
}
