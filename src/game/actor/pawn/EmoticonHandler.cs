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
    // Width and height of the bubble. This and all other lengths are in world units.
    private const float Size = 1.4f;

    // Offset of the bubble when it moves from above the head to the side.
    private const float SideOffset = 1.5f, DownOffset = 1;

    // Position of the key hint, at the lower right corner of the bubble.
    private static readonly Vector2 s_keyHintPosition = new(0.9f, -0.1f);

    private static readonly Shape s_outline = new Shape.Box(Size, Size, Center: new Vector2(0, Size / 2));

    private readonly Sprite _bubble = new() { IsLit = false, IsEnabled = false, TouchShape = s_outline };
    private readonly Sidestep _sidestep = new();

    private SceneObject _bubbleObject = null!;
    private SceneObject? _keyHint;
    private bool _isRequested;

    /// <summary>Whether the owner is an object, not a character.</summary>
    public bool IsOverObject { get; init; }

    /// <summary>Bounds of the bubble in world coordinates.</summary>
    public Rect Area => new(_bubbleObject.Position.X - Size / 2, _bubbleObject.Position.Y + _bubble.Lift, Size, Size);

    bool IInteractionPrompt.IsOpen => _bubble.IsRunning;
    Vector2 IInteractionPrompt.Position => Object.Position2D;
    bool IInteractionPrompt.ShowsKey { set => (_keyHint ??= AddKeyHint()).IsActive = value; }

    void IInteractionPrompt.Accept() => Object.Get<EventHandler>()?.Click();

    public void Show()
    {
        _isRequested = true;
        UpdatePosition();
    }

    public void Clear() => _isRequested = _bubble.IsEnabled = false;

    protected override void OnCreate()
    {
        _bubble.Picture = Stage.Pictures.Get("people/emote-talk");
        _bubbleObject = Object.AddChild("Bubble");
        _bubbleObject.Add(_bubble);
    }

    // Hidden while a screen or a dialogue has the input.
    protected override void OnUpdate()
    {
        _bubble.IsEnabled = _isRequested && !Stage.Canvases.HasOpenScreen;
        if (_bubble.IsEnabled) UpdatePosition();
    }

    private void UpdatePosition()
    {
        Vector2 feet = Object.Position2D;
        Vector2 playerPosition = GLOBAL.Player?.Position ?? feet;
        float height = headHeight();
        var overHead = new Rect(feet.X - Size / 2, feet.Y + height, Size, Size);
        bool coversPlayerFace = overHead.Overlaps(FaceBounds.At(playerPosition));
        float awayFromPlayer = feet.X < playerPosition.X ? -SideOffset : SideOffset;
        Vector2 targetOffset = coversPlayerFace ? new Vector2(awayFromPlayer, -DownOffset) : Vector2.Zero;
        if (!_bubble.IsRunning) _sidestep.Reset();
        Vector2 offset = _sidestep.Towards(targetOffset, Stage.DeltaSeconds);
        _bubbleObject.LocalPosition = new Vector3(offset.X, 0, 0);
        _bubble.Lift = height + offset.Y;
        _keyHint?.LocalPosition = new Vector3(s_keyHintPosition + new Vector2(0, _bubble.Lift), 0);
    }

    private SceneObject AddKeyHint()
    {
        SceneObject keyHint = _bubbleObject.AddChild("Key");
        keyHint.Add(new WorldCanvas { Children = [new KeyCap(Stage.Theme, $"{KeyBindings.InteractKey}")] });
        return keyHint;
    }
}
