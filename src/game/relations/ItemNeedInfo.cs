using item;

namespace relation;

/// <summary>Something that a villager would like to have.</summary>
/// <param name="itemData">Null when there was nothing to wish for.</param>
/// <param name="isReceive">She has given it to him.</param>
public readonly record struct ItemNeedInfo(ItemData? itemData, bool isReceive);
