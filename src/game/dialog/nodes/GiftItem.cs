/*
 * Creates the gifts one by one for the inventory, then shows a single pop-up that continues the
 * dialogue when closed.
 */
using core;
using item;
using userInterface;

namespace dialog;

/// <summary>Gives the player items, and waits until the player has closed their pop-up.</summary>
public sealed class GiftItem : DialogNode
{
    public required ItemData Target { get; init; }
    public int Count { get; init; } = 1;

    internal override void Run(Action next)
    {
        IItem? lastItem = null;
        for (int i = 0; i < Count; i++)
        {
            lastItem = ItemDatabase.CreateItem(Target, ItemQuality.Biasa);
            if (lastItem is not null) SystemLocator.InventorySystem.AddGift(lastItem);
        }
        // If Count is 0 or the last creation gave null, no pop-up would call next, so it is called
        // here.
        if (lastItem is null) next();
        else UISystem.GetPopUp<PopUpGetItem>().Set(lastItem, Count, close: next);
    }
}
