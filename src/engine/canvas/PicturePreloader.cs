namespace engine;

/// <summary>
/// Preloads its children: they are drawn transparently, so that their pictures are ready when they are shown elsewhere.
/// </summary>
public sealed class Rehearsal : Element
{
    public Rehearsal()
    {
        Width = Height = Length.Fill;
        IsTouchable = false;
    }

    protected override void PaintChildren(in Brush brush) => base.PaintChildren(brush.Faded(0));
}
