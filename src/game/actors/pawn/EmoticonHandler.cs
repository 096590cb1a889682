using System.Numerics;
using actor;

namespace pawn;

/// <summary>The small bubble over a head: this one has something to say. Who taps it taps the head.</summary>
public sealed class EmoticonHandler(IFigure figure) : Component
{
    private static readonly Shape s_outline = new Shape.Box(1.4f, 1.4f, Middle: new Vector2(0, 0.7f));

    private readonly Sprite _bubble = new() { IsLit = false, IsEnabled = false, TouchShape = s_outline };

    private bool _isWanted;

    public void Show()
    {
        _bubble.Lift = figure.Height;
        _isWanted = true;
    }

    public void Clear() => _isWanted = _bubble.IsEnabled = false;

    protected override void OnCreate()
    {
        _bubble.Picture = Stage.Pictures.Get("people/emote-talk");
        Object.Add(_bubble);
    }

    // While she reads or answers, nobody else calls her.
    protected override void OnUpdate() => _bubble.IsEnabled = _isWanted && !Stage.Canvases.TakeFocus;
}
