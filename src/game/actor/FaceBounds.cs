using System.Numerics;

namespace actor;

/// <summary>Locates the faces of standing characters, so that floating texts and pins don't cover them.</summary>
public static class FaceBounds
{
    private static readonly Vector2 s_centerOffset = new(0, 2.7f), s_size = new(1.6f, 2);

    /// <summary>Bounds of a face in world coordinates.</summary>
    public static Rect At(Vector2 feet) => new(feet + s_centerOffset - s_size / 2, s_size);
}
