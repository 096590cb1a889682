namespace engine;

/// <summary>Lies between a screen and the world: it tints the world, and puts it out of focus while it is seen.</summary>
public sealed class Backdrop : Fill
{
    // Multiplied, since a see-through cover would turn the colours grey.
    public Backdrop(Color tint) : base(tint) => Blend = Blend.Multiply;

    protected override void Paint(in Brush brush)
    {
        Canvas!.Stage.Frame.IsWorldBlurred = true;
        if (Color != Color.White) base.Paint(brush);
    }
}
