namespace userInterface;

/// <summary>Lets messages pass by at the edge of the screen, one after the other. She goes on playing meanwhile.</summary>
public sealed class GameNotification : Canvas
{
    private readonly Kit _kit;
    private readonly Queue<Banner> _waiting = new();

    public GameNotification(Kit kit)
    {
        _kit = kit;
        Order = CanvasOrders.Notifications;
        TakesFocus = false;
        Root.IsTouchable = false;
    }

    /// <summary>Shows it now, or when all that came before have left.</summary>
    public void OnNotification(string text, Picture? icon)
    {
        _waiting.Enqueue(new Banner(_kit, icon, text) { Name = "notification", Anchor = Anchor.TopRight, X = -28, Y = 256 });
        if (Children.Count == 0) ShowNext();
    }

    private void ShowNext()
    {
        if (_waiting.TryDequeue(out Banner? next)) Root.Add(next).Pass(afterwards: ShowNext);
    }
}
