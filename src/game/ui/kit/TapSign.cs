using System.Numerics;

namespace userInterface;

/// <summary>An arrow that points down and bobs: a tap leads on from here.</summary>
public sealed class TapSign : Image
{
    private const float Side = 48;
    private const float BobSeconds = 1.2f;
    private const float BobHeight = 5;

    public TapSign(Kit kit) : base(kit.Icon("back"))
    {
        Width = Height = Side;
        Angle = 270;
    }

    /// <summary>A small board on the left of a button that points at it. It waits until somebody wants it seen.</summary>
    public static Image BesideButton(Kit kit) => new(kit.Piece("tag"))
    {
        Anchor = Anchor.Left,
        X = -104,
        Width = 96,
        Align = Anchor.Middle,
        IsTouchable = false,
        IsVisible = false,
        Children = [new TapSign(kit) { Angle = 180 }],
    };

    protected override void Paint(in Brush brush)
    {
        float share = (float)(brush.Now % BobSeconds / BobSeconds);
        base.Paint(brush.Moved(new Vector2(-BobHeight * MathF.Sin(share * MathF.Tau), 0))); // it lies on its side
    }
}
