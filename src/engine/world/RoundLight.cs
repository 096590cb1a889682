namespace engine;

/// <summary>A lamp: brightest in its middle, nothing at its radius. Its object's scale can make a flat pool of it.</summary>
public sealed class RoundLight : Light
{
    public float Radius { get; set; } = 3;

    internal override void Draw(DrawList list, in View view)
    {
        list.Blend = Blend.Add;
        list.Quad(Stage.World.Lights.Spot, ToPixels(view), new Rect(-Radius, -Radius, 2 * Radius, 2 * Radius), Glow);
    }
}
