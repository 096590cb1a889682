using System.Numerics;

namespace engine;

/// <summary>A width for each side of a rectangle: a padding, the margins of a picture that stretches.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Vector2 Corner => new(Left, Top);
    public Vector2 Size => new(Left + Right, Top + Bottom);

    public static implicit operator Edges(float all) => new(all, all, all, all);
    public static Edges Of(float sides, float ends) => new(sides, ends, sides, ends);
}
