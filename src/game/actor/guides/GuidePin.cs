using System.Numerics;
using userInterface;

namespace actor;

/// <summary>
/// Flower-shaped pin that points in a direction and nods, with an optional label. Its position is that of its center.
/// </summary>
internal class GuidePin : Element
{
    /// <summary>Distance from the center of the pin to the target: up to the tip, plus a gap.</summary>
    public const float TargetDistance = 76;

    private const float NodSeconds = 1.2f;

    // Distance by which the pin nods to and fro.
    private const float NodDistance = 10;

    // Distance from the center of the pin to its label.
    private const float LabelDistance = 48;

    // Extent of the pin to each side, including the nodding.
    private const float Radius = 56;

    private static readonly Color s_shadowColor = Color.Hex("#6E3A24");

    private readonly Image _shadow;
    private readonly Image _flower;
    private readonly Tag _label;

    public GuidePin(UITheme theme)
    {
        _shadow = new Image(theme.Picture("guide")) { Anchor = Anchor.Center, Y = 8, Tint = s_shadowColor, Opacity = 0.26f };
        _flower = new Image(theme.Picture("guide")) { Anchor = Anchor.Center };
        _label = new Tag(theme, "") { Name = "guideLabel", Anchor = Anchor.Center, IsVisible = false };
        Width = Height = 0;
        IsTouchable = false;
        Children = [_shadow, _flower, _label];
    }

    /// <summary>Says what the player can do at the target. Mostly empty.</summary>
    public string Label
    {
        set
        {
            _label.Text = value;
            _label.IsVisible = value.Length > 0;
        }
    }

    /// <summary>Bounds of the pin and its label.</summary>
    protected Rect Area
    {
        get
        {
            Rect flower = new Rect(Shift, default).Inset(-Radius);
            float labelWidth = _label.IsVisible ? LabelDistance + _label.Size.X - Radius : 0;
            return flower with { X = flower.X + MathF.Min(0, LabelSide * labelWidth), Width = flower.Width + labelWidth };
        }
    }

    // Side of the label, towards the center of the screen: -1 for left, 1 for right. Above the pin, the label could cover a
    // character at the marked door.
    private float LabelSide => Shift.X > Canvas!.Root.Size.X / 2 ? -1 : 1;

    /// <summary>Turns the tip and animates the nodding.</summary>
    /// <param name="direction">Direction of the tip, y up.</param>
    /// <param name="now">Time in seconds.</param>
    public void Point(Vector2 direction, double now)
    {
        float angle = MathF.Atan2(direction.X, direction.Y);
        float nod = NodDistance * MathF.Sin((float)(now % NodSeconds / NodSeconds) * MathF.Tau);
        _shadow.Angle = _flower.Angle = angle * (180 / MathF.PI);
        (float sin, float cos) = MathF.SinCos(angle);
        _shadow.Shift = _flower.Shift = new Vector2(sin, -cos) * nod;
        if (_label.IsVisible) _label.Shift = new Vector2(LabelSide * (LabelDistance + _label.Size.X / 2), 0);
    }

    protected void AvoidLabel(FreeSpaceFinder freeSpace)
    {
        if (_label.IsVisible) freeSpace.Avoid(_label);
    }
}
