using userInterface;

namespace minigame;

/// <summary>Buttons for repeating a sequence of tools, and one that clears the answer.</summary>
internal sealed class Toolbox : Element
{
    private const float PlaceWidth = 176, Gap = 16;

    /// <param name="theme">The UI theme.</param>
    /// <param name="data">Settings and texts.</param>
    /// <param name="count">Number of tools.</param>
    /// <param name="answer">Called with the index of the tapped tool.</param>
    /// <param name="reset">Called to clear the answer.</param>
    public Toolbox(UITheme theme, CraftingData data, int count, Action<int> answer, Action reset)
    {
        Children =
        [
            new Element
            {
                X = Workbench.Middle - (PlaceWidth * count - Gap) / 2,
                Y = 886,
                Children = [.. Enumerable.Range(0, count).Select(Tool)],
            },
            new TextButton(theme, data.reset) { Name = "reset", X = 60, Y = 930, Width = 280, Height = 112, Clicked = reset },
        ];

        UIButton Tool(int tool) => new()
        {
            Name = $"tool{tool}",
            X = PlaceWidth * tool,
            Look = LookOf(theme.Stage.Pictures),
            Sound = ButtonSound.None,
            Shortcut = Key.D1 + tool,
            Clicked = () => answer(tool),
            Children = [new Prop(data.iconCraft[tool].icon, 16, 14)],
        };
    }

    private static ButtonLook LookOf(PictureStore pictures) => new(pictures.Get("minigames/crafting/answer"))
    {
        Hover = pictures.Get("minigames/crafting/answer-hover"),
        Pressed = pictures.Get("minigames/crafting/answer-pressed"),
        Sink = 8,
    };
}
