using System.Numerics;

namespace tovarine.util;

/// <summary>How an element looks, apart from where it stands: taken from one to be given to another.</summary>
public readonly record struct StyleSnapshot(
    Length Width, Length Height, Edges Padding, Edges Margin, bool IsVisible, float Opacity, Color Tint, Vector2 Shift, Vector2 Scale, float Angle);
