using System.Numerics;

namespace actor;

/// <summary>Where the face of somebody is who stands in the village: nothing that floats about may lie on it.</summary>
public static class Faces
{
    private static readonly Vector2 s_middle = new(0, 2.7f), s_size = new(1.6f, 2);

    /// <summary>In the world, from its lower left corner.</summary>
    public static Rect Over(Vector2 feet) => new(feet + s_middle - s_size / 2, s_size);
}
