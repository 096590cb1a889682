using System.Collections;

namespace userInterface;

/// <summary>Button that repeats its action while it is held, faster and faster. Used to change a quantity.</summary>
public class HoldingButton : IconButton
{
    private const float MaxIntervalSeconds = 0.25f;
    private const float MinIntervalSeconds = 0.05f;
    private const float IntervalDecreaseSeconds = 0.01f;

    private double _lastActionTime = double.NegativeInfinity;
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
        float intervalSeconds = MaxIntervalSeconds;
        while (true)
        {
            if (Now > _lastActionTime + intervalSeconds)
            {
                _lastActionTime = Now;
                intervalSeconds = MathF.Max(intervalSeconds - IntervalDecreaseSeconds, MinIntervalSeconds);
                OnHolding.RaiseSafely(Stage.Current.Log);
            }
            yield return null;
        }
    }
}
