using System.Numerics;
using actor;
using core;
using userInterface;

namespace pawn;

/// <summary>
/// Speech bubble above a character or an object that is ready to talk. A tap on the bubble counts as a tap on its owner. It moves
/// aside if it would cover the player character's face.
/// </summary>
/// <param name="headHeight">Returns the distance from the feet to the top of the head, in world units.</param>
public sealed class EmoticonHandler(Func<float> headHeight) : Component, IInteractionPrompt
{
    private const float Size = 1.4f;

    // Offset of the bubble when it moves from above the head to the side.
    private const float Aside = 1.5f, Down = 1;

    // Position of the key hint, at the lower right corner of the bubble.
    private static readonly Vector2 s_keyPlace = new(0.9f, -0.1f);

    private static readonly Shape s_outline = new Shape.Box(Size, Size, Middle: new Vector2(0, Size / 2));

    private readonly Sprite _bubble = new() { IsLit = false, IsEnabled = false, TouchShape = s_outline };
    private readonly Sidestep _aside = new();

    private SceneObject _place = null!;
    private SceneObject? _key;
    private bool _isWanted;

    /// <summary>Whether the owner is an object, not a character.</summary>
    public bool IsOverThing { get; init; }

    /// <summary>Bounds of the bubble in world coordinates.</summary>
    public Rect Area => new(_place.Position.X - Size / 2, _place.Position.Y + _bubble.Lift, Size, Size);

    bool IInteractionPrompt.IsOpen => _bubble.IsRunning;
    Vector2 IInteractionPrompt.Foot => Object.Foot;
    bool IInteractionPrompt.ShowsKey { set => (_key ??= AddKey()).IsActive = value; }

    void IInteractionPrompt.Accept() => Object.Get<EventHandler>()?.Click();

    public void Show()
    {
        _isWanted = true;
        Place();
    }

    public void Clear() => _isWanted = _bubble.IsEnabled = false;

    protected override void OnCreate()
    {
        _bubble.Picture = Stage.Pictures.Get("people/emote-talk");
        _place = Object.AddChild("Bubble");
        _place.Add(_bubble);
    }

    // Hidden while a screen or a dialogue has the input.
    protected override void OnUpdate()
    {
        _bubble.IsEnabled = _isWanted && !Stage.Canvases.TakeFocus;
        if (_bubble.IsEnabled) Place();
    }

    private void Place()
    {
        Vector2 feet = Object.Foot;
        Vector2 hers = GLOBAL.Player?.Position ?? feet;
        float height = headHeight();
        var overHead = new Rect(feet.X - Size / 2, feet.Y + height, Size, Size);
        bool isInTheWay = overHead.Overlaps(FaceBounds.Over(hers));
        Vector2 goal = !isInTheWay ? Vector2.Zero : new Vector2(feet.X < hers.X ? -Aside : Aside, -Down);
        if (!_bubble.IsRunning) _aside.Reset();
        Vector2 aside = _aside.Towards(goal, Stage.DeltaSeconds);
        _place.LocalPosition = new Vector3(aside.X, 0, 0);
        _bubble.Lift = height + aside.Y;
        _key?.LocalPosition = new Vector3(s_keyPlace + new Vector2(0, _bubble.Lift), 0);
    }

    private SceneObject AddKey()
    {
        SceneObject key = _place.AddChild("Key");
        key.Add(new WorldCanvas { Children = [new KeyCap(Stage.Theme, $"{KeyBindings.Act}")] });
        return key;
    }
}
