using System.Numerics;

namespace engine;

/// <summary>Shows a picture. With children, the picture is their background, as in a panel.</summary>
public class Image : Element
{
    public Image() { }
    public Image(UIPicture? picture) => Source = picture;

    public UIPicture? Source { get; set => SetField(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 availableSize)
    {
        Vector2 childrenSize = base.MeasureContent(availableSize);
        return Source is null ? childrenSize : Vector2.Max(childrenSize, Source.Size - Padding.Size);
    }

    protected override void Paint(in DrawContext context)
    {
        if (Source is not null) context.Draw(Source, new Rect(default, Size));
    }

    /// <summary>
    /// Hides the children until the background is loaded, as texts without it would look wrong. They are still drawn, but
    /// transparent, so that their own pictures are loaded meanwhile.
    /// </summary>
    protected override void PaintChildren(in DrawContext context) =>
        base.PaintChildren(Source is { Picture.HasPixels: false } ? context.Faded(0) : context);

    protected override bool HitTest(Vector2 point) => new Rect(default, Size).Contains(point);
}
