using System.Numerics;
using core;

namespace actor;

/// <summary>Where the face of somebody is who stands in the village: nothing that floats about may lie on it.</summary>
public static class Faces
{
    // How clear a sign becomes when she stands behind it, and how soon.
    private const float SeeThrough = 0.3f;
    private const float ClearSeconds = 0.22f;
    private const float Radius = 40;

    private static readonly Vector2 s_middle = new(0, 2.7f), s_size = new(1.6f, 2);

    /// <summary>In the world, from its lower left corner.</summary>
    public static Rect Over(Vector2 feet) => new(feet + s_middle - s_size / 2, s_size);

    /// <summary>Lets the player be seen behind what hangs over the village. Call it in every frame.</summary>
    public static void ShowHersBehind(Element sign)
    {
        if (GLOBAL.Player.Locomotion is not { } legs) return;

        Stage stage = Stage.Current;
        Vector2 face = sign.FromWindow(stage.World.View.ToPixels(Over(legs.Position).Middle));
        bool isBehind = new Rect(default, sign.Size).Inset(-Radius).Contains(face);
        sign.Opacity = Math.Clamp(sign.Opacity + (isBehind ? -1 : 1) * stage.DeltaSeconds / ClearSeconds, SeeThrough, 1);
    }
}
