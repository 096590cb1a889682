namespace item;

/// <summary>One piece of something that the player can own.</summary>
public interface IItem
{
    ItemQuality Quality { get; }

    /// <summary>What it is a piece of.</summary>
    int DataId { get; }
}
