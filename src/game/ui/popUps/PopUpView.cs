namespace userInterface;

/// <summary>
/// A window over whatever is shown. <see cref="PopUpRegistry"/> holds one of each kind, and it serves its callers in turn:
/// who asks while it is open waits until it has closed. However she leaves it, exactly one of the caller's actions runs.
/// </summary>
public abstract class PopUpView : View
{
    private readonly Queue<Action> _waiting = new();
    private Action? _close;

    protected PopUpView() => Order = CanvasOrders.PopUps;

    public bool IsOpen => Object.IsActive;

    /// <summary>Something lies over the screen that she reads before all else.</summary>
    internal bool HasOpenWindow => IsOpen && Window is not null;

    /// <summary>Grows when the pop-up opens. Without one it is there at once.</summary>
    protected Element? Window { get; init; }

    public void Show()
    {
        Object.IsActive = true;
        Window?.PopUp();
    }

    /// <summary>Closes it without an answer, as the close button does.</summary>
    public void Hide() => Leave(_close);

    /// <summary>Opens it for a caller: now, or when all who came before have been served.</summary>
    /// <param name="fill">Puts in what he wants to say.</param>
    /// <param name="close">Tells him that she has closed it without an answer.</param>
    protected void Serve(Action fill, Action? close)
    {
        if (IsOpen) _waiting.Enqueue(() => Open(fill, close));
        else Open(fill, close);
    }

    /// <summary>Closes it, lets the next caller in, and tells this one what she has answered.</summary>
    protected void Leave(Action? answer)
    {
        if (!IsOpen) return;

        Object.IsActive = false;
        if (Stage.Input.Focused?.Canvas == this) Stage.Input.Focused = null; // or Enter would give the next caller the same answer
        if (_waiting.TryDequeue(out Action? next)) next.Tell(Stage.Log);
        answer?.Invoke();
    }

    // Shown before it is filled: if that fails, she can still close it.
    private void Open(Action fill, Action? close)
    {
        _close = close;
        Show();
        fill();
    }
}
