using actor;
using audio;
using core;
using economy;
using player;
using userInterface;

namespace item;

/// <summary>Selling, discarding and eating items, with a confirmation where the player might regret it.</summary>
internal static class ItemDisposal
{
    extension(IItem item)
    {
        /// <summary>Whether shops buy the item. Special items can't be sold.</summary>
        public bool IsForSale => item is ISellable && item.ItemType != ItemType.Spesial;

        /// <summary>
        /// Whether the item is the player's last tool of its type, without which fishing, watering or harvesting is impossible.
        /// </summary>
        public bool IsOnlyToolOfType =>
            item.Data is ToolData tool
            && SystemLocator.InventorySystem.Count(other => other is ToolData owned && owned.toolType == tool.toolType) == 1;

        public bool IsSpecial => item.ItemType == ItemType.Spesial;
    }

    /// <summary>Text of the confirmation before a sale; null if no villager waits for these items.</summary>
    public static string? GetSaleWarning(InventorySlot slot, int count) =>
        FindWaitingVillager(slot.Items[0].Data, count) is { } villager ? BagTexts.ConfirmSellAwaited.GetText(villager.Name) : null;

    /// <summary>Sells items at once or, if a villager waits for them, after a confirmation.</summary>
    /// <param name="slot">The slot that holds them.</param>
    /// <param name="count">Number of items.</param>
    /// <param name="onSold">Called with the coins earned.</param>
    public static void SellOrAsk(InventorySlot slot, int count, Action<int> onSold)
    {
        if (GetSaleWarning(slot, count) is not { } question) onSold(Sell(slot, count));
        else UISystem.GetPopUp<PopUpQuestion>().Set(question, slot, count, yes: () => onSold(Sell(slot, count)), no: null, close: null);
    }

    /// <summary>Sells items without a confirmation. Returns the coins earned.</summary>
    public static int Sell(InventorySlot slot, int count)
    {
        int coins = slot.GetSellPrice(count);
        foreach (IItem item in slot.Items.TakeLast(count).ToArray()) SystemLocator.EconomySystem.Sell(item);
        GameEvents.RaiseItemsSold();
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        return coins;
    }

    /// <summary>Discards items. Asks for a confirmation if they are tools or a villager waits for them.</summary>
    public static void ThrowAwayOrAsk(InventorySlot slot, int count)
    {
        ItemData itemData = slot.Items[0].Data;
        if (itemData.type == ItemType.Tool || FindWaitingVillager(itemData, count) is not null) AskToThrowAway(slot, count);
        else ThrowAway(slot, count);
    }

    /// <summary>
    /// Discards items after a confirmation. For buttons, which are hit by accident more easily than a drop target.
    /// </summary>
    public static void AskToThrowAway(InventorySlot slot, int count)
    {
        ItemData itemData = slot.Items[0].Data;
        string question = FindWaitingVillager(itemData, count) is { } villager
            ? BagTexts.ConfirmThrowAwayAwaited.GetText(villager.Name)
            : BagTexts.ConfirmThrowAway.GetText(itemData.Name);
        AskQuestionRequest.Raise(question, isSure => { if (isSure) ThrowAway(slot, count); }, isRisky: true);
    }

    /// <summary>Eats an item. Asks for a confirmation if a villager waits for it.</summary>
    /// <param name="item">An edible item.</param>
    /// <param name="onEaten">Called with the energy gained; 0 if the player had full energy.</param>
    public static void EatOrAsk(IItem item, Action<int>? onEaten = null)
    {
        bool isFull = GLOBAL.Player.Energy >= SystemLocator.StatSystem.GetMaxEnergy();
        if (isFull || FindWaitingVillager(item.Data, 1) is not { } villager) Eat();
        else AskQuestionRequest.Raise(BagTexts.ConfirmEatAwaited.GetText(villager.Name), isSure => { if (isSure) Eat(); }, isRisky: true);

        void Eat()
        {
            int energyBefore = GLOBAL.Player.Energy;
            (item as IConsumable)?.Consume();
            onEaten?.Invoke(GLOBAL.Player.Energy - energyBefore);
        }
    }

    /// <summary>The villager whose wish couldn't be met if the player lost this many items; null if there is none.</summary>
    private static IActor? FindWaitingVillager(ItemData itemData, int count) =>
        SystemLocator.ActorSystem.FindRecipient(itemData, SystemLocator.InventorySystem.Count(owned => owned == itemData) - count);

    private static void ThrowAway(InventorySlot slot, int count)
    {
        foreach (IItem item in slot.Items.TakeLast(count).ToArray()) ItemDatabase.ReleaseItem(item);
        GLOBAL.SoundLibrary.garbage.PlaySound();
    }
}
