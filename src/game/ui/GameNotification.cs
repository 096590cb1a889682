namespace userInterface;

/// <summary>Lets messages pass by at the edge of the screen, one after the other. She goes on playing meanwhile.</summary>
public sealed class GameNotification : Canvas
{
    // Below her purse, or on the lower edge, above what looks over it there.
    private const float HighY = 256, LowY = -112;

    private readonly Kit _kit;
    private readonly Queue<Banner> _waiting = new();

    public GameNotification(Kit kit)
    {
        _kit = kit;
        Order = CanvasOrders.Notifications;
        TakesFocus = false;
        Root.IsTouchable = false;
    }

    /// <summary>
    /// Whether the lower edge is free: higher up it would lie on the signs of the shops, and on what she handles in a panel.
    /// </summary>
    public Func<bool> HasRoomBelow { get; init; } = static () => false;

    /// <summary>Shows it now, or when all that came before have left.</summary>
    public void OnNotification(string text, Picture? icon)
    {
        _waiting.Enqueue(new Banner(_kit, icon, text) { Name = "notification", X = -28 });
        if (Children.Count == 0) ShowNext();
    }

    private void ShowNext()
    {
        if (!_waiting.TryDequeue(out Banner? next)) return;

        (next.Anchor, next.Y) = HasRoomBelow() ? (Anchor.BottomRight, LowY) : (Anchor.TopRight, HighY);
        Root.Add(next).Pass(afterwards: ShowNext);
    }
}
