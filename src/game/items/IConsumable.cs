namespace item;

/// <summary>What she can use up on herself.</summary>
public interface IConsumable
{
    /// <summary>Uses the piece up, if it is good for that.</summary>
    void Consume();
}
