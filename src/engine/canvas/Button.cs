using System.Numerics;

namespace engine;

/// <summary>A button that can be clicked. Its text and icon are its children.</summary>
public class Button : Widget
{
    private const float FadeSeconds = 0.08f;

    private AnimatedValue _sink;
    private AnimatedValue _scale = new(1);
    private AnimatedValue _stateFade = new(1);
    private ButtonState _previousState;
    private bool _isHovered;
    private bool _isPressed;

    public Button() => Align = Anchor.Middle;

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
        Refresh();
        return true;
    }

    private protected virtual ButtonLook LookNow => Look;

    protected virtual void OnClick() => Clicked?.Invoke();

    protected internal override bool OnKey(Key key)
    {
        if (!KeyBindings.Continue.Contains(key)) return false;
        OnShortcut();
        return true;
    }

    protected internal override void OnShortcut()
    {
        // Pressed and released at once, so that the player sees which button was used.
        _isPressed = true;
        Refresh();
        _isPressed = false;
        Refresh();
        OnClick();
    }

    protected internal override void OnFocusChanged() => Refresh();
    protected override void OnEnabledChanged() => Refresh();

    protected override Vector2 MeasureContent(Vector2 room) =>
        Vector2.Max(base.MeasureContent(room), LookNow.Normal is { } picture ? picture.Size - Padding.Size : Vector2.Zero);

    protected override void Paint(in DrawContext context)
    {
        DrawContext own = Grown(context);
        var place = new Rect(default, Size);
        float fade = _stateFade.At(context.Now);
        UIPicture? picture = LookNow.For(State);
        if (fade < 1 && LookNow.For(_previousState) is { } old) own.Draw(old, place);
        if (picture is not null) own.Faded(fade).Draw(picture, place);

        // Only for keyboard use. With the pointer, it is clear which button is meant.
        if (IsFocused && Stage!.Input.IsKeyboardActive
            && Stage.Canvases.FocusRing is { } ring) own.Draw(ring, place.Inset(-LookNow.RingGap));
    }

    protected override void PaintChildren(in DrawContext context)
    {
        DrawContext sunk = Grown(context).Moved(new Vector2(0, _sink.At(context.Now)));
        PaintFace(sunk);
        base.PaintChildren(sunk);
    }

    /// <summary>Draws between the button's picture and its children. Like them, it moves down when the button is pressed.</summary>
    protected virtual void PaintFace(in DrawContext context) { }

    private DrawContext Grown(in DrawContext context) => context.Scaled(_scale.At(context.Now), Size / 2);

    private void Refresh()
    {
        ButtonState state = !IsEnabledOnCanvas ? ButtonState.Disabled
            : _isPressed && (_isHovered || IsFocused) ? ButtonState.Pressed
            : _isHovered || IsFocused ? ButtonState.Hover
            : ButtonState.Normal;
        if (state == State) return;

        // A press is shown at once, its end is animated.
        float seconds = state == ButtonState.Pressed ? 0 : FadeSeconds;
        _previousState = State;
        State = state;
        _stateFade = new AnimatedValue(0);
        _stateFade.Run(1, seconds, Now);
        _sink.Run(state == ButtonState.Pressed ? LookNow.Sink : 0, seconds, Now);
        _scale.Run(LookNow.ScaleFor(state), seconds, Now);
        StateChanged?.Invoke(state);
    }
}
