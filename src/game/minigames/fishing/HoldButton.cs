using userInterface;

namespace minigame;

/// <summary>The large button with a reel on it. She works it by holding it, or the key that stands on it.</summary>
internal sealed class HoldButton : Button
{
    private const float TurnsInSecond = 2;

    private readonly Prop _reel;
    private bool _isPressed;

    public HoldButton(Kit kit, string word, string key)
    {
        Picture Find(string name) => kit.Stage.Pictures.Get("minigames/" + name);
        Look = new ButtonLook(Find("ui/round"))
        {
            Hover = Find("ui/round-hover"),
            Pressed = Find("ui/round-pressed"),
            Disabled = Find("ui/round-disabled"),
            Sink = 10,
        };
        Align = Anchor.Top;
        Anchor = Anchor.TopLeft;
        _reel = new Prop(Find("fishing/reel"), 124, 86, 0.92f);
        Children =
        [
            _reel,
            new Label(word, kit.Text("button") with { Size = 40 }) { Y = 132 },
            new KeyCap(kit, key) { Y = 186 },
        ];
    }

    public bool IsHeld => IsEnabledOnCanvas && (_isPressed || Canvas!.Stage.Input.IsDown(Key.Space));

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind is TouchKind.Press or TouchKind.Release or TouchKind.Cancel) _isPressed = touch.Kind == TouchKind.Press;
        return base.OnTouch(touch);
    }

    /// <summary>Comes every frame.</summary>
    public void Turn(float seconds)
    {
        if (IsHeld) _reel.Angle = (_reel.Angle + 360 * TurnsInSecond * seconds) % 360;
    }
}
