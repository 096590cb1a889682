namespace item;

/// <summary>What she can use up on herself.</summary>
public interface IConsumable
{
    /// <summary>An apple is, soap is not.</summary>
    bool IsEdible { get; }

    /// <summary>Uses the piece up, if it is good for that and she has room for it.</summary>
    void Consume();
}
