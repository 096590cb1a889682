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

    protected override void Paint(in Brush brush)
    {
        float share = (float)(brush.Now % BobSeconds / BobSeconds);
        base.Paint(brush.Moved(new Vector2(-BobHeight * MathF.Sin(share * MathF.Tau), 0))); // it lies on its side
    }
}
