using System.Numerics;
using actor;
using core;
using rules;
using userInterface;

namespace environment;

/// <summary>
/// Makes an object in a place usable, such as a bed or a door. The object's touch shape is the area for taps. A small sign above
/// it appears while the player character is near or the pointer is on it, but not while a dialogue or another screen is open.
/// </summary>
/// <param name="theme">Provides the pictures of the sign.</param>
/// <param name="icon">Icon on the sign.</param>
public sealed class WorldButton(UITheme theme, string icon) : Component, ITouchable, IInteractionPrompt
{
    private const float NearDistance = 5;
    private const float FadeSeconds = 0.2f;
    private const float BobSeconds = 1.6f;
    private const float BobHeight = 6;
    private const float SignScale = 0.5f;

    // Opacity of the sign in front of the player character's face.
    private const float OverFaceOpacity = 0.4f;

    private static readonly Vector2 s_center = new(0, 0.5f);
    private static readonly Shape s_signShape = new Shape.Circle(0.6f, s_center);

    private readonly Image _sign = new(theme.Picture("button-round"))
    {
        Opacity = 0,
        Pivot = Anchor.Bottom,
        IsTouchable = false,
        Children = [theme.CreateIconOn("button-round", icon)],
    };

    // Shows the action key beside the sign. Scaled up against the smaller sign, to the size that it has on speech bubbles.
    private readonly KeyCap _key = new(theme, $"{KeyBindings.InteractKey}")
    {
        Anchor = Anchor.BottomRight,
        X = 84,
        Y = -24,
        Scale = new Vector2(1 / SignScale),
        IsVisible = false,
    };

    private readonly Sprite _touchSprite = new() { Layer = Layer.Front, TouchShape = s_signShape };
    private readonly FreeSpaceFinder _freeSpace = new(theme.Stage);
    private readonly Sidestep _faceOffset = new();
    private SceneObject _signObject = null!;
    private Trigger _nearTrigger = null!;
    private bool _isPointedAt;

    /// <summary>Position of the sign relative to the foot of the object, in world units.</summary>
    public Vector2 SignPosition { get; init; }

    /// <summary>Whether the sign is visible from any distance. Used in tutorials.</summary>
    public bool IsSeenFromAfar { get; init; }

    /// <summary>Whether the sign may appear. A door locked by a cutscene has none, but can still be tapped.</summary>
    public bool HasSign { get; set; } = true;

    /// <summary>Rotates the icon clockwise, in degrees. Used for the arrows at gates.</summary>
    public float IconAngle { init => _sign.Children[0].Angle = value; }

    /// <summary>
    /// Whether the object can't be used during a whole cutscene, even while the player can walk around in it. True for beds, but
    /// not for doors, which a cutscene may need.
    /// </summary>
    public bool HideWhenCutscenePlay { get; init; }

    /// <summary>
    /// Returns whether a villager behind the object can be talked to, such as a shopkeeper. The action key is then left to him.
    /// </summary>
    public Func<bool>? VillagerCheck { get; init; }

    /// <summary>Fact that must be set before the object can be used, or null.</summary>
    public FactValue? UnlockedBy { get; init; }

    /// <summary>Text for a tap on the object while <see cref="UnlockedBy"/> isn't set.</summary>
    public string WhileLocked { get; init; } = "";

    private bool IsLocked => UnlockedBy is { } fact && fact.Get() is not { Encounter: > 0 };

    // There is no app if only a picture of the place is drawn.
    private bool IsBlocked => IsLocked || (HideWhenCutscenePlay ? GLOBAL.IsScenePlaying : GLOBAL.App?.BlocksPlayer == true);

    // With the action key, the sign is placed beside the player character, so it can't cover her face.
    private bool IsOverFace =>
        !_key.IsVisible && GLOBAL.Player is { } player && FaceBounds.At(player.Position).Contains(_signObject.Position2D + s_center);

    private bool CanShowSign => HasSign && !Stage.Canvases.HasOpenScreen && !IsBlocked;

    bool IInteractionPrompt.IsOpen => IsRunning && CanShowSign && VillagerCheck?.Invoke() != true && _nearTrigger.Inside.Count > 0;
    Vector2 IInteractionPrompt.Position => Object.Position2D;
    bool IInteractionPrompt.ShowsKey { set => _key.IsVisible = value; }

    /// <summary>Raised by a tap on the object or its sign, and by the action key.</summary>
    public event Action? OnClick;

    public bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Enter or TouchKind.Leave) _isPointedAt = touch.Kind == TouchKind.Enter;
        if (touch.Kind != TouchKind.Click) return false;
        if (IsBlocked) return IsLocked && ShowWhyLocked();

        Click();
        return true;
    }

    void IInteractionPrompt.Accept() => Click();

    protected override void OnCreate()
    {
        _sign.Add(_key);
        _signObject = Object.AddChild("Sign");
        _signObject.LocalPosition = new Vector3(SignPosition, 0);
        _signObject.Add(new WorldCanvas { Children = [_sign] });
        _signObject.AddChild("Touch").Add(_touchSprite);
        var nearArea = new Shape.Circle(NearDistance, Center: -SignPosition); // around the foot of the object
        _nearTrigger = _signObject.Add(new Trigger(nearArea) { DetectedLayers = BodyLayers.Player });
        _nearTrigger.Entered += OnPlayerNear;
        _nearTrigger.Exited += OnPlayerLeft;
    }

    protected override void OnUpdate()
    {
        bool isVisible = (IsSeenFromAfar || _isPointedAt || _nearTrigger.Inside.Count > 0) && CanShowSign;
        if (_sign.Opacity == 0) _faceOffset.Reset();
        float visibleOpacity = IsOverFace ? OverFaceOpacity : 1;
        _sign.FadeTo(isVisible ? visibleOpacity : 0, FadeSeconds);
        _touchSprite.IsEnabled = _sign.Opacity > 0;
        _sign.Scale = new Vector2(SignScale * MathF.Min(1, _sign.Opacity / OverFaceOpacity));
        if (_sign.Opacity == 0) return;

        Vector2 offset = GetSignOffset();
        float bob = BobHeight * MathF.Sin((float)(Stage.Now % BobSeconds / BobSeconds) * MathF.Tau);
        _sign.Shift = new Vector2(0, bob) + offset;
        float scale = Stage.Canvases.PixelsPerUnit / Stage.World.View.PixelsPerUnit;
        _touchSprite.Object.LocalPosition = new Vector3(offset.X, -offset.Y, 0) * scale; // the touch area follows the sign
    }

    protected override void OnDisable()
    {
        _sign.Opacity = 0;
        _isPointedAt = false;
    }

    /// <summary>
    /// Offset that moves the sign away from the HUD. A sign that is moved, or has the action key beside it, also avoids the player
    /// character's face.
    /// </summary>
    private Vector2 GetSignOffset()
    {
        if (SystemLocator.Get<UISystem>() is not { HudElements: [_, ..] }) return Vector2.Zero;

        Vector2 size = _sign.Size * SignScale, foot = Stage.Canvases.WorldToCanvas(_signObject.Position2D);
        var signBounds = new Rect(foot - Anchor.Bottom.Point * size, size);
        _freeSpace.Clear();
        _freeSpace.AvoidHud();
        Vector2 offset = _freeSpace.GetOffset(signBounds);
        bool mayCoverFace = offset != Vector2.Zero || _key.IsVisible;
        Vector2 faceOffset = mayCoverFace ? OffsetFromFace(signBounds) - offset : Vector2.Zero;
        return offset + _faceOffset.Towards(faceOffset, Stage.DeltaSeconds);
    }

    /// <summary>
    /// Offset that moves the sign away from the HUD and from the player character's face. Call after the HUD has been added to
    /// <see cref="_freeSpace"/>.
    /// </summary>
    private Vector2 OffsetFromFace(Rect signBounds)
    {
        _freeSpace.Avoid(FaceBounds.At(GLOBAL.Player.Position));
        return _freeSpace.GetOffset(_key.IsVisible ? signBounds with { Width = signBounds.Width + _key.X * SignScale } : signBounds);
    }

    private bool ShowWhyLocked()
    {
        if (WhileLocked.Length == 0 || GLOBAL.IsPlayerBusy || GLOBAL.IsScenePlaying) return false;

        Run(TalkableObject.ShowLine(WhileLocked));
        return true;
    }

    private void Click() => OnClick.RaiseSafely(Stage.Log);
    private void OnPlayerNear(Body player) => player.Object.Get<NearbyPrompts>()?.Add(this);
    private void OnPlayerLeft(Body player) => player.Object.Get<NearbyPrompts>()?.Remove(this);
}
