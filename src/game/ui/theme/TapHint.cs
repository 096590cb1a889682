using System.Numerics;

namespace userInterface;

/// <summary>An animated arrow that shows where to tap.</summary>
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

    /// <summary>Creates an arrow that points at a button from its left. Hidden at first.</summary>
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
        base.Paint(brush.Moved(new Vector2(-BobHeight * MathF.Sin(share * MathF.Tau), 0))); // rotated, so X is vertical
    }
}
