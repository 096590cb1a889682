/*
 * Lays out one button per tool in a centered row, plus the reset button. It keeps no state: taps
 * go straight to the callbacks, which decide whether they count.
 */
using userInterface;

namespace minigame;

/// <summary>Buttons for repeating a sequence of tools, and one that clears the answer.</summary>
internal sealed class Toolbox : Element
{
    /// <summary>
    /// Distance from one button to the next, including the gap.
    /// </summary>
    private const float SlotWidth = 176, Gap = 16;

    /// <summary>Creates the buttons. <paramref name="onToolTapped"/> is called with the index of the tapped tool.</summary>
    public Toolbox(UITheme theme, CraftingData data, int toolCount, Action<int> onToolTapped, Action onReset)
    {
        Children =
        [
            new Element
            {
                // The last button has no gap after it. With 4 tools the row is 4 * 176 - 16 = 688
                // wide and starts at 1140 - 344 = 796.
                X = Workbench.CenterX - (SlotWidth * toolCount - Gap) / 2,
                Y = 886,
                Children = [.. Enumerable.Range(0, toolCount).Select(CreateToolButton)],
            },
            new TextButton(theme, data.reset) { Name = "reset", X = 60, Y = 930, Width = 280, Height = 112, Clicked = onReset },
        ];

        // The index selects place, key, icon and callback argument alike, so tool 0 is on key 1.
        // The button is silent because CraftingExecutor.SelectTool plays the tool's note.
        UIButton CreateToolButton(int tool) => new()
        {
            Name = $"tool{tool}",
            X = SlotWidth * tool,
            Look = GetButtonLook(theme.Stage.Pictures),
            Sound = ButtonSound.None,
            Shortcut = Key.D1 + tool,
            Clicked = () => onToolTapped(tool),
            Children = [new Prop(data.iconCraft[tool].icon, x: 16, y: 14)],
        };
    }

    private static ButtonLook GetButtonLook(PictureStore pictures) => new(pictures.Get("minigames/crafting/answer"))
    {
        Hover = pictures.Get("minigames/crafting/answer-hover"),
        Pressed = pictures.Get("minigames/crafting/answer-pressed"),
        PressedOffset = 8,
    };
}
