using System.Numerics;
using userInterface;

namespace actor;

/// <summary>A flower with a tip that nods towards where she should go. Its middle is where it stands.</summary>
internal sealed class GuidePin : Element
{
    private const float NodSeconds = 1.2f;
    private const float NodWidth = 10;

    private static readonly Color s_shade = Color.Hex("#6E3A24");

    private readonly Image _shadow;
    private readonly Image _flower;

    public GuidePin(Kit kit)
    {
        _shadow = new Image(kit.Piece("guide")) { Anchor = Anchor.Middle, Y = 8, Tint = s_shade, Opacity = 0.26f };
        _flower = new Image(kit.Piece("guide")) { Anchor = Anchor.Middle };
        Width = Height = 0;
        IsTouchable = false;
        Children = [_shadow, _flower];
    }

    /// <param name="way">Where its tip looks, y up.</param>
    /// <param name="now">Seconds, by which it nods.</param>
    public void Point(Vector2 way, double now)
    {
        float angle = MathF.Atan2(way.X, way.Y);
        float nod = NodWidth * MathF.Sin((float)(now % NodSeconds / NodSeconds) * MathF.Tau);
        _shadow.Angle = _flower.Angle = angle * (180 / MathF.PI);
        _shadow.Shift = _flower.Shift = new Vector2(MathF.Sin(angle), -MathF.Cos(angle)) * nod;
    }
}
