using System.Collections;

namespace userInterface;

/// <summary>Button that repeats its action while it is held, faster and faster. Used to change a quantity.</summary>
public class HoldingButton : IconButton
{
    private const float LongestGap = 0.25f;
    private const float ShortestGap = 0.05f;
    private const float Hurry = 0.01f;

    private double _lastTime = double.NegativeInfinity;
    private Coroutine? _counting;

    public HoldingButton(UITheme theme, string icon) : base(theme, icon) => Sound = ButtonSound.None;

    public event Action? OnHolding;

    public override bool OnTouch(in Touch touch)
    {
        if (touch.Kind == TouchKind.Press) _counting = Canvas!.Run(Count());
        if (touch.Kind is TouchKind.Release or TouchKind.Cancel) _counting?.Stop();
        return base.OnTouch(touch);
    }

    // A key press changes the quantity by one.
    protected override void OnShortcut()
    {
        base.OnShortcut();
        OnHolding.RaiseSafely(Stage.Current.Log);
    }

    private IEnumerator Count()
    {
        float gap = LongestGap;
        while (true)
        {
            if (Now > _lastTime + gap)
            {
                _lastTime = Now;
                gap = MathF.Max(gap - Hurry, ShortestGap);
                OnHolding.RaiseSafely(Stage.Current.Log);
            }
            yield return null;
        }
    }
}
