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
