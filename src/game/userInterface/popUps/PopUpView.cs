namespace userInterface;

/// <summary>
/// Base class of the pop-ups. <see cref="PopUpRegistry"/> has one instance of each, which serves its callers in turn: a request
/// made while the pop-up is open waits in a queue. Exactly one of the caller's callbacks runs, however the player closes the pop-up.
/// </summary>
public abstract class PopUpView : View
{
    private readonly Queue<Action> _queue = new();
    private Action? _onClose;

    protected PopUpView() => Order = CanvasOrders.PopUps;

    public bool IsOpen => Object.IsActive;

    /// <summary>Whether the pop-up is open and the player has to answer or close it. Always false for the busy indicator.</summary>
    internal bool WaitsForAnswer => IsOpen && Window is not null;

    /// <summary>The window, animated when the pop-up opens. Null for a pop-up without one.</summary>
    protected Element? Window { get; init; }

    public void Show()
    {
        Object.IsActive = true;
        Window?.PopUp();
    }

    /// <summary>Closes the pop-up without an answer, like the close button.</summary>
    public void Hide() => CloseAndInvoke(_onClose);

    /// <summary>Opens the pop-up for a caller, after those that came before.</summary>
    /// <param name="setContents">Sets the contents.</param>
    /// <param name="close">Runs when the pop-up has been closed without an answer.</param>
    protected void OpenOrEnqueue(Action setContents, Action? close)
    {
        if (IsOpen) _queue.Enqueue(() => Open(setContents, close));
        else Open(setContents, close);
    }

    /// <summary>Closes the pop-up, opens it for the next caller in the queue, then runs this caller's callback.</summary>
    protected void CloseAndInvoke(Action? callback)
    {
        if (!IsOpen) return;

        Object.IsActive = false;
        // Otherwise Enter would press the same button in the next caller's pop-up.
        if (Stage.Input.Focused?.Canvas == this) Stage.Input.Focused = null;
        if (_queue.TryDequeue(out Action? next)) next.RaiseSafely(Stage.Log);
        callback?.Invoke();
    }

    // Shows the pop-up before it is filled: if that fails, the player can still close it.
    private void Open(Action setContents, Action? close)
    {
        _onClose = close;
        Show();
        setContents();
    }
}
