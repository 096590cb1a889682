namespace pawn;

/// <summary>Tells what happens to a body: it is tapped, something is dropped on it, the player comes near and leaves.</summary>
public sealed class EventHandler : Component, ITouchable
{
    public event Action? OnClick;

    /// <summary>Brings what was dropped.</summary>
    public event Action<ITouchable>? OnDrop;
    public event Action? OnCollisionEnterEvent;
    public event Action? OnCollisionExitEvent;

    /// <summary>The player is near. Whoever borrows the body after that finds her there, and is told nothing.</summary>
    public bool IsPlayerNear { get; private set; }

    public void OnCollisionEnterNotify()
    {
        IsPlayerNear = true;
        OnCollisionEnterEvent.Tell(Stage.Log);
    }

    public void OnCollisionExitNotify()
    {
        IsPlayerNear = false;
        OnCollisionExitEvent.Tell(Stage.Log);
    }

    /// <summary>He is tapped.</summary>
    public void Click() => OnClick.Tell(Stage.Log);

    /// <summary>Nobody listens any more.</summary>
    public void Clear()
    {
        OnClick = null;
        OnDrop = null;
        OnCollisionEnterEvent = null;
        OnCollisionExitEvent = null;
    }

    /// <summary>What nobody listens to is for whatever lies behind: a tap on herself is one on the ground.</summary>
    public bool OnTouch(in Touch touch)
    {
        bool isTaken = touch.Kind switch
        {
            TouchKind.Drop => OnDrop is not null,
            TouchKind.Press or TouchKind.Click => OnClick is not null,
            _ => false,
        };
        if (touch.Kind == TouchKind.Click) Click();
        if (touch is { Kind: TouchKind.Drop, Carried: { } dropped }) OnDrop.Tell(dropped, Stage.Log);
        return isTaken;
    }
}
