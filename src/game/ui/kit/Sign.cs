using System.Numerics;

namespace userInterface;

/// <summary>The name of the place, on a board that hangs from the upper edge of the screen.</summary>
public class Sign : Image
{
    private const float SwingSeconds = 0.4f;
    private const float SwingAngle = 4;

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

    /// <summary>She has read it: somebody pulls it up over the edge of the screen.</summary>
    public void SwingUp() => this.Tweens.Run(0, 1, SwingSeconds, Lift).With(Ease.In).Then(() => IsVisible = false);

    private void Lift(float share)
    {
        Shift = new Vector2(0, -Size.Y * share);
        Angle = SwingAngle * MathF.Sin(share * MathF.Tau);
    }
}
