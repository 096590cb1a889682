using System.Numerics;

namespace engine;

/// <summary>A relative position in a rectangle, from (0, 0) at the upper left to (1, 1) at the lower right.</summary>
public readonly record struct Anchor(float X, float Y)
{
    public static readonly Anchor TopLeft = new(0, 0);
    public static readonly Anchor Top = new(0.5f, 0);
    public static readonly Anchor TopRight = new(1, 0);
    public static readonly Anchor Left = new(0, 0.5f);
    public static readonly Anchor Center = new(0.5f, 0.5f);
    public static readonly Anchor Right = new(1, 0.5f);
    public static readonly Anchor BottomLeft = new(0, 1);
    public static readonly Anchor Bottom = new(0.5f, 1);
    public static readonly Anchor BottomRight = new(1, 1);

    /// <summary>False only for <c>default</c>, which stands for an anchor that was not set.</summary>
    public bool IsSet { get; } = true;

    public Vector2 Point => new(X, Y);
}
