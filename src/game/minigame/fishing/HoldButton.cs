using userInterface;

namespace minigame;

/// <summary>Button that lifts the net while it or the space bar is held. The reel on it turns meanwhile.</summary>
internal sealed class HoldButton : RoundButton
{
    private const float TurnsPerSecond = 2;

    private bool _isPressed;

    public HoldButton(UITheme theme, string label, string key)
        : base(theme, theme.Stage.Pictures.Get("minigames/fishing/reel"), label, key, 0.92f)
    {
        (Sound, Shortcut) = (ButtonSound.None, Key.Space); // else Space would confirm the hint
        TakesFocus = false; // Enter is for the hints
    }

    public bool IsHeld => IsEnabledOnCanvas && (_isPressed || Canvas!.Stage.Input.IsHeld(Key.Space));

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Press or TouchKind.Release or TouchKind.Cancel) _isPressed = touch.Kind == TouchKind.Press;
        return base.OnTouch(touch);
    }

    /// <summary>Turns the reel while the button is held. Called every frame.</summary>
    public void TurnReel(float seconds)
    {
        if (IsHeld) Picture.Angle = (Picture.Angle + 360 * TurnsPerSecond * seconds) % 360;
    }
}
