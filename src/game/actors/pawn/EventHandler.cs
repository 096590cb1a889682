namespace pawn;

/// <summary>
/// Tells what happens to a body: it is tapped, something is dropped on it, the player comes near and leaves. Nobody who
/// listens is needed: then the tap is for the ground behind it.
/// </summary>
public sealed class EventHandler : Component, ITouchable
{
    public event Action? OnClick;

    /// <summary>Brings what was dropped.</summary>
    public event Action<ITouchable>? OnDrop;
    public event Action? OnCollisionEnterEvent;
    public event Action? OnICollisionExitEvent;

    public void OnCollisionEnterNotify() => OnCollisionEnterEvent.Tell(Stage.Log);
    public void OnICollisionExitNotify() => OnICollisionExitEvent.Tell(Stage.Log);

    /// <summary>Nobody listens any more.</summary>
    public void Clear()
    {
        OnClick = null;
        OnDrop = null;
        OnCollisionEnterEvent = null;
        OnICollisionExitEvent = null;
    }

    public bool OnTouch(in Touch touch)
    {
        switch (touch)
        {
            case { Kind: TouchKind.Click }:
                OnClick.Tell(Stage.Log);
                return OnClick is not null;
            case { Kind: TouchKind.Drop, Carried: { } dropped }:
                OnDrop.Tell(dropped, Stage.Log);
                return OnDrop is not null;
            default:
                return touch.Kind == TouchKind.Press && OnClick is not null;
        }
    }
}
