using System.Numerics;

namespace actor;

/// <summary>Locates the faces of standing characters, so that floating texts and pins don't cover them.</summary>
public static class FaceBounds
{
    private static readonly Vector2 s_middle = new(0, 2.7f), s_size = new(1.6f, 2);

    /// <summary>Bounds of a face in world coordinates.</summary>
    public static Rect Over(Vector2 feet) => new(feet + s_middle - s_size / 2, s_size);
}
