namespace environment;

/// <summary>An item in a place that the player can use. After a tap, the player character walks there first.</summary>
public interface IInteractable
{
    /// <summary>Whether the item has a use. If not, a tap only makes the player character walk there.</summary>
    bool IsUsable => true;

    void Interact();
}
