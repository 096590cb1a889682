using System.Numerics;

namespace engine;

/// <summary>A button that can be clicked. Its text and icon are its children.</summary>
public class Button : Widget
{
    private const float FadeSeconds = 0.08f;

    private AnimatedValue _contentOffset;
    private AnimatedValue _scale = new(1);
    private AnimatedValue _stateFade = new(1);
    private ButtonState _previousState;
    private bool _isHovered;
    private bool _isPressed;

    public Button() => Align = Anchor.Center;

    public Action? Clicked { get; set; }
    public ButtonLook Look { get; set => SetField(ref field, value); } = new();

    /// <summary>
    /// Raised when the state changes, so that the content can follow: with paler text on a disabled button, for example.
    /// </summary>
    public Action<ButtonState>? StateChanged { get; set; }
    public ButtonState State { get; private set; }

    public override bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.Enter or TouchKind.Leave:
                _isHovered = touch.Kind == TouchKind.Enter;
                break;
            case TouchKind.Press or TouchKind.Release or TouchKind.Cancel:
                _isPressed = touch.Kind == TouchKind.Press;
                break;
            case TouchKind.Click:
                OnClick();
                return true;
            default:
                return false;
        }
        UpdateState();
        return true;
    }

    private protected virtual ButtonLook CurrentLook => Look;

    protected virtual void OnClick() => Clicked?.Invoke();

    protected internal override bool OnKey(Key key)
    {
        if (!KeyBindings.ConfirmKeys.Contains(key)) return false;
        OnShortcut();
        return true;
    }

    protected internal override void OnShortcut()
    {
        // Pressed and released at once, so that the player sees which button was used.
        _isPressed = true;
        UpdateState();
        _isPressed = false;
        UpdateState();
        OnClick();
    }

    protected internal override void OnFocusChanged() => UpdateState();
    protected override void OnEnabledChanged() => UpdateState();

    protected override Vector2 MeasureContent(Vector2 availableSize)
    {
        Vector2 childrenSize = base.MeasureContent(availableSize);
        return CurrentLook.Normal is { } picture ? Vector2.Max(childrenSize, picture.Size - Padding.Size) : childrenSize;
    }

    protected override void Paint(in DrawContext context)
    {
        DrawContext scaledContext = ScaledByState(context);
        var bounds = new Rect(default, Size);
        float fade = _stateFade.At(context.Now);
        UIPicture? picture = CurrentLook.PictureFor(State);
        if (fade < 1 && CurrentLook.PictureFor(_previousState) is { } previousPicture) scaledContext.Draw(previousPicture, bounds);
        if (picture is not null) scaledContext.Faded(fade).Draw(picture, bounds);

        // Only for keyboard use. With the pointer, it is clear which button is meant.
        bool showsFocus = IsFocused && Stage!.Input.IsKeyboardActive;
        if (showsFocus && Stage!.Canvases.FocusRing is { } ring) scaledContext.Draw(ring, bounds.Inset(-CurrentLook.FocusRingGap));
    }

    protected override void PaintChildren(in DrawContext context)
    {
        DrawContext contentContext = ScaledByState(context).Moved(new Vector2(0, _contentOffset.At(context.Now)));
        PaintBehindChildren(contentContext);
        base.PaintChildren(contentContext);
    }

    /// <summary>Draws between the button's picture and its children. Like them, it moves down when the button is pressed.</summary>
    protected virtual void PaintBehindChildren(in DrawContext context) { }

    private ButtonState DetermineState()
    {
        if (!IsEnabledOnCanvas) return ButtonState.Disabled;
        if (!_isHovered && !IsFocused) return ButtonState.Normal;
        return _isPressed ? ButtonState.Pressed : ButtonState.Hover;
    }

    private DrawContext ScaledByState(in DrawContext context) => context.Scaled(_scale.At(context.Now), Size / 2);

    private void UpdateState()
    {
        ButtonState state = DetermineState();
        if (state == State) return;

        // A press is shown at once, its end is animated.
        float seconds = state == ButtonState.Pressed ? 0 : FadeSeconds;
        _previousState = State;
        State = state;
        _stateFade = new AnimatedValue(0);
        _stateFade.AnimateTo(1, seconds, Now);
        _contentOffset.AnimateTo(state == ButtonState.Pressed ? CurrentLook.PressedOffset : 0, seconds, Now);
        _scale.AnimateTo(CurrentLook.ScaleFor(state), seconds, Now);
        StateChanged?.Invoke(state);
    }
}
