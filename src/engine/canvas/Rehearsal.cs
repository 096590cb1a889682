namespace engine;

/// <summary>Keeps unseen what is in it, but has its pictures drawn: they are there as soon as it stands elsewhere.</summary>
public sealed class Rehearsal : Element
{
    public Rehearsal()
    {
        Width = Height = Length.Fill;
        IsTouchable = false;
    }

    protected override void PaintChildren(in Brush brush) => base.PaintChildren(brush.Faded(0));
}
