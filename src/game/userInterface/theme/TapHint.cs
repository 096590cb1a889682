using System.Numerics;

namespace userInterface;

/// <summary>An animated arrow that shows where to tap.</summary>
public sealed class TapHint : Image
{
    private const float ArrowSize = 48;
    private const float BobSeconds = 1.2f;
    private const float BobHeight = 5;

    public TapHint(UITheme theme) : base(theme.Icon("back"))
    {
        Width = Height = ArrowSize;
        Angle = 270;
    }

    /// <summary>Creates an arrow that points at a button from its left. Hidden at first.</summary>
    public static Image BesideButton(UITheme theme) => new(theme.Picture("tag"))
    {
        Anchor = Anchor.Left,
        X = -104,
        Width = 96,
        Align = Anchor.Center,
        IsTouchable = false,
        IsVisible = false,
        Children = [new TapHint(theme) { Angle = 180 }],
    };

    protected override void Paint(in DrawContext context)
    {
        float progress = (float)(context.Now % BobSeconds / BobSeconds);
        base.Paint(context.Moved(new Vector2(-BobHeight * MathF.Sin(progress * MathF.Tau), 0))); // along the arrow, at any angle
    }
}
