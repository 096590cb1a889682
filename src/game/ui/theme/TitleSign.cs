using System.Numerics;

namespace userInterface;

/// <summary>A board with the name of the place that hangs from the upper edge of the screen.</summary>
public class Sign : Image
{
    private readonly Label _name;

    public Sign(Kit kit, string name) : base(kit.Piece("sign"))
    {
        _name = new Label(name, kit.Text("button") with { Color = kit.Color("paper") });
        Anchor = Anchor.Top;
        Padding = kit.Inside("sign");
        Align = Anchor.Middle;
        Children = [_name];
    }

    public string Text { get => _name.Text; set => _name.Text = value; }

    /// <summary>Moves the sign up out of the screen: at 0 it hangs in place, at 1 it is hidden.</summary>
    public void PullUp(float share)
    {
        share = Math.Clamp(share, 0, 1);
        Shift = new Vector2(0, -(Y + Size.Y) * Ease.In(share));
        IsVisible = share < 1;
    }
}
