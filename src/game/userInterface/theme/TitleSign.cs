using System.Numerics;

namespace userInterface;

/// <summary>A board with a title, such as the name of the place, that hangs from the upper edge of the screen.</summary>
public class TitleSign : Image
{
    private readonly Label _name;

    public TitleSign(UITheme theme, string name) : base(theme.Picture("sign"))
    {
        _name = new Label(name, theme.Style("button") with { Color = theme.Color("paper") });
        Anchor = Anchor.Top;
        Padding = theme.GetPadding("sign");
        Align = Anchor.Center;
        Children = [_name];
    }

    public string Text { get => _name.Text; set => _name.Text = value; }

    /// <summary>Moves the sign up out of the screen: at 0 it hangs in place, at 1 it is hidden.</summary>
    public void SlideUp(float progress)
    {
        progress = Math.Clamp(progress, 0, 1);
        Shift = new Vector2(0, -(Y + Size.Y) * Ease.In(progress));
        IsVisible = progress < 1;
    }
}
