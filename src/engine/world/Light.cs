using System.Numerics;

namespace engine;

/// <summary>Base class of lights in the world: sky, lamps and low sun.</summary>
public abstract class Light : Component
{
    public Color Color { get; set; } = Color.White;

    /// <summary>Factor for the colour: 1 leaves it as it is, 0 turns the light off.</summary>
    public float Intensity { get; set; } = 1;

    protected override void OnEnable() => Stage.World.Lights.Add(this);
    protected override void OnDisable() => Stage.World.Lights.Remove(this);

    internal abstract void Draw(DrawList list, in View view);

    private protected Matrix3x2 ToPixels(in View view) => Object.ToWorld * view.Matrix;
}

/// <summary>
/// Light of the sky, such as dusk, rain clouds or lightning. Several are added up, to at most full daylight; without any, it is
/// full daylight. A negative intensity removes light, as when something large blocks the window.
/// </summary>
public sealed class GlobalLight : Light
{
    /// <summary>Draws nothing: <see cref="LightLayer"/> adds up all global lights for the background of the light map.</summary>
    internal override void Draw(DrawList list, in View view) { }
}

/// <summary>
/// A lamp: brightest at its centre, fading out towards its radius. Its object's scale can make it oval. It replaces the colour of
/// the sky instead of adding to it, so that it stays warm in a blue night.
/// </summary>
public sealed class RoundLight : Light
{
    public float Radius { get; set; } = 3;

    internal override void Draw(DrawList list, in View view)
    {
        var area = new Rect(-Radius, -Radius, 2 * Radius, 2 * Radius);
        list.Blend = Blend.Normal;
        list.AddQuad(Stage.World.Lights.RoundGradient, ToPixels(view), area, Color.Fade(Intensity));
    }
}
