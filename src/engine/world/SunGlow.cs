using System.Numerics;

namespace engine;

/// <summary>Low sun of morning and evening. Shines from an upper corner of the window, wherever the camera is.</summary>
public sealed class SunGlow : Light
{
    // Reach into the window, as a fraction of its size.
    private static readonly Vector2 s_reach = new(1.25f, 1.9f);

    public bool IsOnTheRight { get; init; }

    internal override void Draw(DrawList list, in View view)
    {
        var corner = new Vector2(IsOnTheRight ? view.WindowSize.X : 0, 0);
        Vector2 reach = view.WindowSize * s_reach;
        list.Blend = Blend.Shine;
        list.AddQuad(Stage.World.Lights.RoundGradient, Matrix3x2.Identity, new Rect(corner - reach, reach * 2), Color.Fade(Intensity));
    }
}
