using System.Numerics;
using actor;
using userInterface;

namespace pawn;

/// <summary>The small bubble over a head: this one has something to say. Who taps it taps the head.</summary>
public sealed class EmoticonHandler(IFigure figure) : Component, IInvitation
{
    // On the lower right corner of the bubble, from the head.
    private static readonly Vector2 s_keyPlace = new(0.9f, -0.1f);

    private static readonly Shape s_outline = new Shape.Box(1.4f, 1.4f, Middle: new Vector2(0, 0.7f));

    private readonly Sprite _bubble = new() { IsLit = false, IsEnabled = false, TouchShape = s_outline };

    private SceneObject? _key;
    private bool _isWanted;

    bool IInvitation.IsOpen => _bubble.IsRunning;
    Vector2 IInvitation.Foot => new(Object.Position.X, Object.Position.Y);
    bool IInvitation.ShowsKey { set => (_key ??= AddKey()).IsActive = value; }

    void IInvitation.Accept() => Object.Get<EventHandler>()?.Click();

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

    private SceneObject AddKey()
    {
        SceneObject key = Object.AddChild("Key");
        key.LocalPosition = new Vector3(s_keyPlace + new Vector2(0, figure.Height), 0);
        key.Add(new WorldCanvas { Children = [new KeyCap(Stage.Kit, ActionKey.Letter)] });
        return key;
    }
}
