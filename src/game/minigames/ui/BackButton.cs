using userInterface;

namespace minigame;

/// <summary>Leads her out of a game, or back by a page, from the corner of the screen.</summary>
internal sealed class BackButton : IconButton
{
    public BackButton(Kit kit, Action goBack) : base(kit, "back")
    {
        Name = "back";
        (Anchor, X, Y) = (Anchor.TopLeft, 28, 28);
        Shortcut = Key.Escape;
        Clicked = goBack;
        TakesFocus = false; // or an arrow key would lead there, and the next Space, which was for her rod or her pan, out of the game
    }
}
