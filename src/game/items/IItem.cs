namespace item;

/// <summary>One piece of something that the player can own. A stack is several of them in one slot.</summary>
public interface IItem
{
    /// <summary>Tells once that this piece is gone: eaten, sold, thrown away. Whoever holds it lets go of it then.</summary>
    event Action<IItem>? Released;

    /// <summary>Its own, whatever it is a piece of.</summary>
    int Id { get; }

    /// <summary>What it is a piece of.</summary>
    ItemData Data { get; }
    int DataId { get; }
    ItemType ItemType { get; }
    ItemQuality Quality { get; }

    /// <summary>How many of it one slot holds.</summary>
    int MaxStack { get; }

    /// <summary>Whether two pieces can lie in one stack.</summary>
    static bool IsSameItem(IItem? a, IItem? b) => (a?.DataId, a?.Quality) == (b?.DataId, b?.Quality);
}

/// <summary>What she can use up on herself.</summary>
public interface IConsumable
{
    /// <summary>An apple is, soap is not.</summary>
    bool IsEdible { get; }

    /// <summary>Uses the piece up, if it is good for that and she has room for it.</summary>
    void Consume();
}
