namespace userInterface;

/// <summary>Shows the busy indicator and blocks input while the game saves, loads or waits for the server.</summary>
public sealed class PopUpBuffering : PopUpView
{
    private readonly BusySign _sign;

    public PopUpBuffering(UITheme theme)
    {
        Order = CanvasOrders.Busy;
        _sign = new BusySign(theme);
        Children = [_sign];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _sign.IsBusy = true;
    }

    protected override void OnDisable()
    {
        _sign.IsBusy = false;
        base.OnDisable();
    }
}
