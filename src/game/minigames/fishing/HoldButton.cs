using userInterface;

namespace minigame;

/// <summary>The button with the reel on it. She works it by holding it, or the space bar.</summary>
internal sealed class HoldButton : RoundButton
{
    private const float TurnsInSecond = 2;

    private bool _isPressed;

    public HoldButton(Kit kit, string word, string key) : base(kit, kit.Stage.Pictures.Get("minigames/fishing/reel"), word, key, 0.92f)
    {
        (Sound, Shortcut) = (ButtonSound.None, Key.Space); // which would go on to the next hint otherwise
        TakesFocus = false; // she has it by its key, and Enter is for the hints
    }

    public bool IsHeld => IsEnabledOnCanvas && (_isPressed || Canvas!.Stage.Input.IsHeld(Key.Space));

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Press or TouchKind.Release or TouchKind.Cancel) _isPressed = touch.Kind == TouchKind.Press;
        return base.OnTouch(touch);
    }

    /// <summary>Comes every frame.</summary>
    public void Turn(float seconds)
    {
        if (IsHeld) Picture.Angle = (Picture.Angle + 360 * TurnsInSecond * seconds) % 360;
    }
}
