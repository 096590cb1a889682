namespace minigame;

/// <summary>A picture on the screen of a mini-game. It is positioned, rotated and scaled by its origin.</summary>
public class Prop : Element
{
    /// <param name="picture">The picture, or null if it is set later.</param>
    /// <param name="x">Horizontal position of the origin.</param>
    /// <param name="y">Vertical position of the origin.</param>
    /// <param name="scale">Basic scale, for which the picture is rendered.</param>
    public Prop(UIPicture? picture, float x = 0, float y = 0, float scale = 1)
    {
        BasicScale = scale;
        Source = picture;
        X = x;
        Y = y;
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
    }

    public UIPicture? Source { get; set; }

    /// <summary>Scale for which the pictures are rendered. Animations change <see cref="Element.Scale"/> instead.</summary>
    protected float BasicScale { get; }

    /// <summary>Renders pictures in advance, so that the element doesn't flicker when it changes between them.</summary>
    public void Prepare(IEnumerable<UIPicture> pictures)
    {
        Stage stage = Stage.Current;
        stage.Pictures.Prepare(pictures.Select(static picture => picture.Picture), stage.Canvases.PixelsPerUnit * BasicScale)
            .LogFailure(stage.Log);
    }

    protected override void Paint(in DrawContext context) => Draw(context, Source);

    protected void Draw(in DrawContext context, UIPicture? picture)
    {
        if (picture is null) return;

        Rect bounds = picture.Picture.Bounds;
        context.Draw(picture, new Rect(bounds.Corner * BasicScale, bounds.Size * BasicScale));
    }
}
