using item;

namespace pawn;

/// <summary>
/// Events of a body in the world: it is tapped, an item is dropped on it, or the player character comes near or leaves.
/// </summary>
public sealed class EventHandler : Component, ITouchable
{
    public event Action? OnClick;

    /// <summary>Raised with the dropped object.</summary>
    public event Action<ITouchable>? OnDrop;

    /// <summary>Raised when the player character comes near.</summary>
    public event Action? OnCollisionEnterEvent;

    /// <summary>Raised when the player character is no longer near.</summary>
    public event Action? OnCollisionExitEvent;

    /// <summary>Whether the player character is near. A new borrower must check this: the event may have been raised before.</summary>
    public bool IsPlayerNear { get; private set; }

    /// <summary>Called when the player character comes near.</summary>
    public void OnCollisionEnterNotify()
    {
        IsPlayerNear = true;
        OnCollisionEnterEvent.RaiseSafely(Stage.Log);
    }

    /// <summary>Called when the player character is no longer near.</summary>
    public void OnCollisionExitNotify()
    {
        IsPlayerNear = false;
        OnCollisionExitEvent.RaiseSafely(Stage.Log);
    }

    /// <summary>Acts like a tap on the body.</summary>
    public void Click() => OnClick.RaiseSafely(Stage.Log);

    /// <summary>Removes all listeners when the body returns to its pool.</summary>
    public void Clear()
    {
        OnClick = null;
        OnDrop = null;
        OnCollisionEnterEvent = null;
        OnCollisionExitEvent = null;
    }

    /// <summary>
    /// Without listeners, a touch goes to what is behind the body. A tap on the player character is thus a tap on the ground.
    /// </summary>
    public bool OnTouch(in Touch touch)
    {
        bool isTaken = touch.Kind switch
        {
            TouchKind.Drop => OnDrop is not null && !IsToolInUse(touch),
            TouchKind.Press or TouchKind.Click => OnClick is not null,
            _ => false,
        };
        if (touch.Kind == TouchKind.Click) Click();
        if (isTaken && touch is { Kind: TouchKind.Drop, Dragged: { } dropped }) OnDrop.RaiseSafely(dropped, Stage.Log);
        return isTaken;
    }

    /// <summary>
    /// Whether a tap would hand over a tool. Tools stay selected for the next plant, and no villager wants one: such a tap is a click.
    /// </summary>
    private static bool IsToolInUse(in Touch touch) => touch is { IsByTap: true, Dragged: ISlotHolder { Item: ToolItem } };
}
