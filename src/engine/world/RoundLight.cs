namespace engine;

/// <summary>
/// A lamp: brightest in its middle, nothing at its radius. Its object's scale can make a flat pool of it. Its colour takes
/// the place of the sky's: only added to a blue night, it would never be warm.
/// </summary>
public sealed class RoundLight : Light
{
    public float Radius { get; set; } = 3;

    internal override void Draw(DrawList list, in View view)
    {
        list.Blend = Blend.Normal;
        list.Quad(Stage.World.Lights.Spot, ToPixels(view), new Rect(-Radius, -Radius, 2 * Radius, 2 * Radius), Color.Fade(Intensity));
    }
}
