using System.Numerics;

namespace engine;

/// <summary>An area in one colour, such as a fade or the dark layer below a pop-up. By default, it fills its parent.</summary>
public class Fill : Element
{
    public Fill(Color color)
    {
        Color = color;
        Width = Height = Length.Fill;
    }

    public Color Color { get; set; }
    public Blend Blend { get; set; }

    protected override void Paint(in DrawContext context)
    {
        context.List.Blend = Blend;
        context.Fill(new Rect(default, Size), Color);
        context.List.Blend = Blend.Normal;
    }

    protected override bool HitTest(Vector2 point) => new Rect(default, Size).Contains(point);
}
