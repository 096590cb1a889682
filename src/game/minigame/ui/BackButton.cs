using userInterface;

namespace minigame;

/// <summary>Button at the edge of the screen that leaves a mini-game or returns to the previous page.</summary>
internal sealed class BackButton : IconButton
{
    public BackButton(UITheme theme, Action goBack) : base(theme, "back")
    {
        Name = "back";
        Anchor = Anchor.TopLeft;
        X = 28;
        Y = 28;
        Shortcut = Key.Escape;
        Clicked = goBack;
        // Otherwise an arrow key could move the focus here, and Space, which works the rod or the pan, would leave the game.
        TakesFocus = false;
    }
}
