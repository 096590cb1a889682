using System.Numerics;

namespace userInterface;

/// <summary>A message that passes by.</summary>
public class Banner : Image
{
    private const float SlideSeconds = 0.2f;
    private const float StaySeconds = 2;

    public Banner(Kit kit, string icon, string title, string text) : base(kit.Piece("banner"))
    {
        Padding = kit.Inside("banner");
        Align = Anchor.Left;
        Children =
        [
            kit.IconOn("banner", icon),
            new Column { Children = [new Label(title, kit.Text("button")), new Label(text, kit.Text("small") with { Color = kit.Color("second") })] },
        ];
    }

    /// <summary>Comes in from the right edge of the screen, stays long enough to be read, and leaves for good.</summary>
    public void Pass()
    {
        SlideOut(1);
        this.Tweens.Run(1, 0, SlideSeconds, SlideOut).With(Ease.Out);
        this.Tweens.Run(0, 1, SlideSeconds, SlideOut).After(SlideSeconds + StaySeconds).With(Ease.In).Then(() => Parent?.Remove(this));
    }

    private void SlideOut(float share)
    {
        if (Canvas is { Root: var screen }) Shift = new Vector2(share * (screen.Size.X - Place.X), 0);
    }
}
