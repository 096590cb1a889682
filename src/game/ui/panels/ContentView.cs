using core;

namespace userInterface;

/// <summary>A full-screen panel. <see cref="PanelLoader"/> makes it, shows it while nothing lies on it, and ends it.</summary>
public abstract class ContentView : View
{
    protected ContentView() => Order = CanvasOrders.Panels;

    public event Action? OnActivateAction;
    public event Action? OnDeactivateAction;

    /// <summary>She has opened it in the middle of a scene, which waits until it is closed.</summary>
    public bool IsOverStory => Order == CanvasOrders.OverStory;

    /// <summary>For a panel that she can open in the middle of a scene, too: there it lies over all that is shown.</summary>
    protected static int OrderInScene => GLOBAL.IsScenePlaying ? CanvasOrders.OverStory : CanvasOrders.Panels;

    public virtual void Show()
    {
        Object.IsActive = true;
        OnActivateAction.Tell(Stage.Log);
    }

    public virtual void Hide()
    {
        Object.IsActive = false;
        OnDeactivateAction.Tell(Stage.Log);
    }
}
