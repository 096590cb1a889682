namespace userInterface;

/// <summary>Shows the busy indicator and blocks input while the game saves, loads or waits for the server.</summary>
public sealed class PopUpBuffering : PopUpView
{
    private readonly BusyIndicator _busyIndicator;

    public PopUpBuffering(UITheme theme)
    {
        Order = CanvasOrders.Busy;
        _busyIndicator = new BusyIndicator(theme);
        Children = [_busyIndicator];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _busyIndicator.IsBusy = true;
    }

    protected override void OnDisable()
    {
        _busyIndicator.IsBusy = false;
        base.OnDisable();
    }
}
