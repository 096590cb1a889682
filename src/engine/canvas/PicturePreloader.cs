namespace engine;

/// <summary>
/// Preloads its children: they are drawn transparently, so that their pictures are ready when they are shown elsewhere.
/// </summary>
public sealed class PicturePreloader : Element
{
    public PicturePreloader()
    {
        Width = Height = Length.Fill;
        IsTouchable = false;
    }

    protected override void PaintChildren(in DrawContext context) => base.PaintChildren(context.Faded(0));
}
