using actor;

namespace pawn;

/// <summary>The small bubble over a head: this one has something to say.</summary>
public sealed class EmoticonHandler(IFigure figure) : Component
{
    private readonly Sprite _bubble = new() { IsLit = false, IsEnabled = false };

    public void Show()
    {
        _bubble.Lift = figure.Height;
        _bubble.IsEnabled = true;
    }

    public void Clear() => _bubble.IsEnabled = false;

    protected override void OnCreate()
    {
        _bubble.Picture = Stage.Pictures.Get("people/emote-talk");
        Object.Add(_bubble);
    }
}
