namespace item;

/// <summary>A single item that the player can own. A stack is several of them in one slot.</summary>
public interface IItem
{
    /// <summary>
    /// Raised once, when the item returns to the pool, for example because it has been eaten or sold. Holders must drop their
    /// reference, since the object is reused.
    /// </summary>
    event Action<IItem>? Released;

    /// <summary>Id of this single item. The kind of item is <see cref="DataId"/>.</summary>
    int Id { get; }

    /// <summary>The kind of item, as authored.</summary>
    ItemData Data { get; }
    int DataId { get; }
    ItemType ItemType { get; }
    ItemQuality Quality { get; }

    /// <summary>Largest number of these items in one slot.</summary>
    int MaxStack { get; }

    /// <summary>Whether two items can share a stack: same kind, same quality.</summary>
    static bool IsSameItem(IItem? a, IItem? b) => (a?.DataId, a?.Quality) == (b?.DataId, b?.Quality);
}

/// <summary>Food, or another item of the same class. Only those that are <see cref="IsEdible"/> can be eaten.</summary>
public interface IConsumable
{
    /// <summary>Whether the player can eat the item. False for soap, for example.</summary>
    bool IsEdible { get; }

    /// <summary>Eats the item. It stays if it isn't edible, or if the player has full energy.</summary>
    void Consume();
}
