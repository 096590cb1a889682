namespace engine;

/// <summary>Layer between a screen and the game world. It tints the world, and blurs it while the layer is visible.</summary>
public sealed class Backdrop : Fill
{
    // Multiplies the colours, as a translucent layer would turn them grey.
    public Backdrop(Color tint) : base(tint) => Blend = Blend.Multiply;

    protected override void Paint(in DrawContext context)
    {
        Canvas!.Stage.Frame.IsWorldBlurred = true;
        if (Color != Color.White) base.Paint(context);
    }
}
