using gameEvent;

namespace item;

/// <summary>Request to add items to the player's bag. What doesn't fit goes to the overflow.</summary>
public readonly record struct ItemsObtainedEvent(IItem[] items) : IEvent
{
    public static void Raise(params IItem[] items) => EVENT.Invoke(new ItemsObtainedEvent(items));

    public static void Raise(params ReadOnlySpan<(ItemData data, ItemQuality quality, int count)> entries)
    {
        List<IItem> items = [];
        foreach ((ItemData data, ItemQuality quality, int count) in entries)
        {
            for (int i = 0; i < count; i++)
            {
                if (ItemDatabase.CreateItem(data, quality) is { } item) items.Add(item);
            }
        }
        Raise([.. items]);
    }
}
