using core;

namespace userInterface;

/// <summary>
/// Base class of the panels: whole screens, of which one is visible at a time. <see cref="PanelLoader"/> creates a panel, hides it
/// while another one lies on top, and destroys it.
/// </summary>
public abstract class ContentView : View
{
    protected ContentView() => Order = CanvasOrders.Panels;

    /// <summary>
    /// Raised when the panel becomes visible: when it is opened, and when the panel that covered it is closed. Not used by the game.
    /// </summary>
    public event Action? OnActivateAction;

    /// <summary>Raised when the panel is closed or covered by another one. Not used by the game.</summary>
    public event Action? OnDeactivateAction;

    /// <summary>Whether the panel was opened during a cutscene, which pauses until it is closed.</summary>
    public bool IsOverCutscene => Order == CanvasOrders.OverCutscene;

    /// <summary>Drawing order for a panel that can also be opened during a cutscene.</summary>
    protected static int OrderInCutscene => GLOBAL.IsScenePlaying ? CanvasOrders.OverCutscene : CanvasOrders.Panels;

    public virtual void Show()
    {
        Object.IsActive = true;
        OnActivateAction.RaiseSafely(Stage.Log);
    }

    public virtual void Hide()
    {
        Object.IsActive = false;
        OnDeactivateAction.RaiseSafely(Stage.Log);
    }
}
