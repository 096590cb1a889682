namespace environment;

/// <summary>Something in a place that she can use: she taps it, walks there and does so.</summary>
public interface IInteractable
{
    void Interact();
}
