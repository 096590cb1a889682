using System.Collections;

namespace userInterface;

/// <summary>Button that repeats its action while it is held, faster and faster. Used to change a quantity.</summary>
public class HoldingButton : IconButton
{
    private const float LongestPauseSeconds = 0.25f;
    private const float ShortestPauseSeconds = 0.05f;
    private const float PauseDecreaseSeconds = 0.01f;

    private Coroutine? _repeating;

    public HoldingButton(UITheme theme, string icon) : base(theme, icon) => Sound = ButtonSound.None;

    /// <summary>Raised when the button is pressed, and again and again while it is held.</summary>
    public event Action? OnHolding;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) _repeating = Canvas!.Run(RepeatAction());
        if (touch.Kind is TouchKind.Release or TouchKind.Cancel) _repeating?.Stop();
        return base.OnTouch(touch);
    }

    // A key press changes the quantity by one.
    protected override void OnShortcut()
    {
        base.OnShortcut();
        OnHolding.RaiseSafely(Stage.Current.Log);
    }

    private IEnumerator RepeatAction()
    {
        float pauseSeconds = LongestPauseSeconds;
        while (true)
        {
            OnHolding.RaiseSafely(Stage.Current.Log);
            yield return Wait.Seconds(pauseSeconds);
            pauseSeconds = MathF.Max(pauseSeconds - PauseDecreaseSeconds, ShortestPauseSeconds);
        }
    }
}
