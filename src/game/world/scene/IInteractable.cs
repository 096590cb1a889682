namespace environment;

/// <summary>Something in a place that she can use: she taps it, walks there and does so.</summary>
public interface IInteractable
{
    /// <summary>Whether there is anything to do with it. If not, a tap on it means the ground there.</summary>
    bool IsUsable => true;

    void Interact();
}
