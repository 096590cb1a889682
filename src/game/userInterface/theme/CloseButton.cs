namespace userInterface;

/// <summary>Close button on the upper right corner of a window, with Escape as its shortcut.</summary>
public sealed class CloseButton : UIButton
{
    private const float Overhang = 20;

    public CloseButton(UITheme theme, Action close)
    {
        Look = theme.Look("button-close");
        Clicked = close;
        Sound = ButtonSound.Close;
        Shortcut = Key.Escape;
        Anchor = Anchor.TopRight;
    }

    /// <summary>Moves the button out of the window's padding, onto its corner.</summary>
    internal void PlaceOnCorner(Edges padding)
    {
        X = padding.Right + Overhang;
        Y = -padding.Top - Overhang;
    }
}
