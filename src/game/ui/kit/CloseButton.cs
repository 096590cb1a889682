namespace userInterface;

/// <summary>Closes the panel whose upper right corner it hangs on. Escape does the same.</summary>
public sealed class CloseButton : UIButton
{
    private const float Overhang = 20;

    public CloseButton(Kit kit, Action close)
    {
        Look = kit.Look("button-close");
        Clicked = close;
        Sound = ButtonSound.Close;
        Shortcut = Key.Escape;
        Anchor = Anchor.TopRight;
    }

    /// <summary>Its panel keeps this much free around all others; it stands outside of that.</summary>
    internal void HangOnCorner(Edges padding)
    {
        X = padding.Right + Overhang;
        Y = -padding.Top - Overhang;
    }
}
