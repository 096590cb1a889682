using userInterface;

namespace minigame;

/// <summary>Button that lifts the net while it or the space bar is held. The reel on it turns meanwhile.</summary>
internal sealed class HoldButton : RoundButton
{
    private const float TurnsPerSecond = 2;

    private bool _isPressed;

    public HoldButton(UITheme theme, string label, string key)
        : base(theme, theme.Stage.Pictures.Get("minigames/fishing/reel"), label, key, scale: 0.92f)
    {
        Sound = ButtonSound.None;
        Shortcut = Key.Space; // or Space would press the "next" button of a hint
        TakesFocus = false; // or Enter would press this button, and not the one of the hint
    }

    public bool IsHeld => IsEnabledOnCanvas && (_isPressed || Canvas!.Stage.Input.IsHeld(Key.Space));

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) _isPressed = true;
        if (touch.Kind is TouchKind.Release or TouchKind.Cancel) _isPressed = false;
        return base.OnTouch(touch);
    }

    /// <summary>Turns the reel while the button is held. Called every frame.</summary>
    public void TurnReel(float seconds)
    {
        if (IsHeld) Picture.Angle = (Picture.Angle + 360 * TurnsPerSecond * seconds) % 360;
    }
}
