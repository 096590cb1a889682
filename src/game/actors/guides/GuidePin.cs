using System.Numerics;
using userInterface;

namespace actor;

/// <summary>A flower with a tip that nods towards where she should go. Its middle is where it stands.</summary>
internal class GuidePin : Element
{
    /// <summary>From its middle to its tip, and some air.</summary>
    public const float High = 76;

    private const float NodSeconds = 1.2f;
    private const float NodWidth = 10;
    private const float LabelGap = 48;

    // As far as it reaches to any side while it nods.
    private const float Radius = 56;

    private static readonly Color s_shade = Color.Hex("#6E3A24");

    private readonly Image _shadow;
    private readonly Image _flower;
    private readonly Tag _label;

    public GuidePin(Kit kit)
    {
        _shadow = new Image(kit.Piece("guide")) { Anchor = Anchor.Middle, Y = 8, Tint = s_shade, Opacity = 0.26f };
        _flower = new Image(kit.Piece("guide")) { Anchor = Anchor.Middle };
        _label = new Tag(kit, "") { Name = "guideLabel", Anchor = Anchor.Middle, IsVisible = false };
        Width = Height = 0;
        IsTouchable = false;
        Children = [_shadow, _flower, _label];
    }

    /// <summary>What she can do there; mostly the way says enough.</summary>
    public string Label { set => (_label.Text, _label.IsVisible) = (value, value.Length > 0); }

    /// <summary>What it lies on, with its label.</summary>
    protected Rect Area
    {
        get
        {
            Rect flower = new Rect(Shift, default).Inset(-Radius);
            float words = _label.IsVisible ? LabelGap + _label.Size.X - Radius : 0;
            return flower with { X = flower.X + MathF.Min(0, Side * words), Width = flower.Width + words };
        }
    }

    // Over it stands whoever has come to the door at which it points. To that side there is room for it.
    private float Side => Shift.X > Canvas!.Root.Size.X / 2 ? -1 : 1;

    protected void KeepLabelClear(Clearing clearing)
    {
        if (_label.IsVisible) clearing.KeepClearOf(_label);
    }

    /// <param name="way">Where its tip looks, y up.</param>
    /// <param name="now">Seconds, by which it nods.</param>
    public void Point(Vector2 way, double now)
    {
        float angle = MathF.Atan2(way.X, way.Y);
        float nod = NodWidth * MathF.Sin((float)(now % NodSeconds / NodSeconds) * MathF.Tau);
        _shadow.Angle = _flower.Angle = angle * (180 / MathF.PI);
        (float sin, float cos) = MathF.SinCos(angle);
        _shadow.Shift = _flower.Shift = new Vector2(sin, -cos) * nod;
        if (_label.IsVisible) _label.Shift = new Vector2(Side * (LabelGap + _label.Size.X / 2), 0);
    }
}
