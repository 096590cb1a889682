namespace minigame;

/// <summary>Tray with a slot for each tool of the sequence. It shows the sequence, then the player's answer.</summary>
internal sealed class ToolTray : Element
{
    private const float SlotWidth = 172;
    private const float ToolMargin = 12;
    private const float GrowSeconds = 0.15f;

    // Wrong tools are also drawn smaller, since some players can't tell red from green.
    private const float WrongToolScale = 0.7f;

    private readonly UIPicture _background;
    private readonly UIPicture _emptySlot;
    private readonly UIPicture _correctSlot;
    private readonly UIPicture _wrongSlot;
    private readonly UIPicture[] _toolIcons;
    private readonly (int Tool, bool? IsCorrect, double ShownTime)[] _slots;

    /// <param name="pictures">Source of the pictures.</param>
    /// <param name="toolIcons">Icons of the tools.</param>
    /// <param name="slotCount">Number of slots.</param>
    public ToolTray(PictureStore pictures, UIPicture[] toolIcons, int slotCount)
    {
        UIPicture GetPicture(string name) => pictures.Get("minigames/crafting/" + name);
        _toolIcons = toolIcons;
        _background = new UIPicture(GetPicture("tray").Picture, 60);
        (_emptySlot, _correctSlot, _wrongSlot) = (GetPicture("slot"), GetPicture("slot-right"), GetPicture("slot-wrong"));
        _slots = new (int, bool?, double)[slotCount];
        (Width, Height) = (WidthFor(slotCount), 242);
        Empty();
    }

    public static float WidthFor(int slotCount) => SlotWidth * slotCount + 44;

    public void Empty() => Array.Fill(_slots, (-1, null, 0));

    /// <summary>Puts a tool into a slot.</summary>
    public void ShowTool(int slot, int tool) => _slots[slot] = (tool, null, Canvas!.Stage.Now);

    /// <summary>Marks the tool in a slot as right or wrong.</summary>
    public void ShowResult(int slot, bool isCorrect) => _slots[slot].IsCorrect = isCorrect;

    protected override void Paint(in DrawContext context)
    {
        context.Draw(_background, new Rect(default, Size));
        for (int i = 0; i < _slots.Length; i++)
        {
            (int tool, bool? isCorrect, double shownTime) = _slots[i];
            var slotBounds = new Rect(32 + SlotWidth * i, 32, 152, 152);
            context.Draw(isCorrect switch { true => _correctSlot, false => _wrongSlot, null => _emptySlot }, slotBounds);
            if (tool < 0) continue;

            float scale = isCorrect == false ? WrongToolScale : Math.Clamp((float)(context.Now - shownTime) / GrowSeconds, 0.1f, 1);
            context.Scaled(scale, slotBounds.Center).Draw(_toolIcons[tool], slotBounds.Inset(ToolMargin));
        }
    }
}
