using System.Numerics;

namespace engine;

/// <summary>Light on the world: a <see cref="GlobalLight"/> everywhere, a <see cref="RoundLight"/> somewhere.</summary>
public abstract class Light : Component
{
    public Color Color { get; set; } = Color.White;

    /// <summary>1 gives the colour as it is, 0 none of it. More than 1 makes a sky that dazzles.</summary>
    public float Intensity { get; set; } = 1;

    protected override void OnEnable() => Stage.World.Lights.Add(this);
    protected override void OnDisable() => Stage.World.Lights.Remove(this);

    internal abstract void Draw(DrawList list, in View view);

    private protected Matrix3x2 ToPixels(in View view) => Object.ToWorld * view.Matrix;
}

/// <summary>
/// The light of the sky: morning, dusk, rain clouds, lightning. Several add up; without any it is plain day. With an intensity
/// below 0 it takes light away: something large stands before the window.
/// </summary>
public sealed class GlobalLight : Light
{
    internal override void Draw(DrawList list, in View view) { }
}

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
