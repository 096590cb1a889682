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
    extension(IItem piece)
    {
        /// <summary>Whether shops buy it. Special items can't be sold.</summary>
        public bool IsForSale => piece is ISellable && piece.ItemType != ItemType.Spesial;

        /// <summary>
        /// Whether it is the player's last tool of its type, without which fishing, watering or harvesting is impossible.
        /// </summary>
        public bool IsHerOnlyTool => piece.Data is ToolData tool
            && SystemLocator.InventorySystem.Count(other => other is ToolData { toolType: var use } && use == tool.toolType) == 1;

        public bool IsDear => piece.ItemType == ItemType.Spesial;
    }

    /// <summary>Text of the confirmation before a sale; null if no villager waits for these items.</summary>
    public static string? QuestionFor(InventorySlot slot, int count) =>
        FindWaiting(slot.Items[0].Data, count) is { } villager ? BagTexts.Awaited.GetText(villager.Name) : null;

    /// <summary>Sells items at once or, if a villager waits for them, after a confirmation.</summary>
    /// <param name="slot">The slot that holds them.</param>
    /// <param name="count">Number of items.</param>
    /// <param name="sold">Called with the coins earned.</param>
    public static void SellOrAsk(InventorySlot slot, int count, Action<int> sold)
    {
        if (QuestionFor(slot, count) is not { } question) sold(Sell(slot, count));
        else UISystem.GetPopUp<PopUpQuestion>().Set(question, slot, count, yes: () => sold(Sell(slot, count)), no: null, close: null);
    }

    /// <summary>Sells items without a confirmation. Returns the coins earned.</summary>
    public static int Sell(InventorySlot slot, int count)
    {
        int coins = slot.GetSellPrice(count);
        foreach (IItem piece in slot.Items.TakeLast(count).ToArray()) SystemLocator.EconomySystem.Sell(piece);
        GameEvents.RaiseItemsSold();
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        return coins;
    }

    /// <summary>Discards items. Asks for a confirmation if they are tools or a villager waits for them.</summary>
    public static void ThrowAwayOrAsk(InventorySlot slot, int count)
    {
        ItemData thing = slot.Items[0].Data;
        if (thing.type == ItemType.Tool || FindWaiting(thing, count) is not null) AskToThrowAway(slot, count);
        else ThrowAway(slot, count);
    }

    /// <summary>
    /// Discards items after a confirmation. For buttons, which are hit by accident more easily than a drop target.
    /// </summary>
    public static void AskToThrowAway(InventorySlot slot, int count)
    {
        ItemData thing = slot.Items[0].Data;
        string question = FindWaiting(thing, count) is { } villager ? BagTexts.AwaitedToo.GetText(villager.Name)
            : BagTexts.SureToLose.GetText(thing.Name);
        AskQuestionRequest.Raise(question, isSure => { if (isSure) ThrowAway(slot, count); }, isRisky: true);
    }

    /// <summary>Eats an item. Asks for a confirmation if a villager waits for it.</summary>
    /// <param name="meal">An edible item.</param>
    /// <param name="eaten">Called with the energy gained; 0 if the player had full energy.</param>
    public static void EatOrAsk(IItem meal, Action<int>? eaten = null)
    {
        bool isFull = GLOBAL.Player.Energy >= SystemLocator.StatSystem.GetMaxEnergy();
        if (isFull || FindWaiting(meal.Data, 1) is not { } villager) Eat();
        else AskQuestionRequest.Raise(BagTexts.AwaitedMeal.GetText(villager.Name), isSure => { if (isSure) Eat(); }, isRisky: true);

        void Eat()
        {
            int before = GLOBAL.Player.Energy;
            (meal as IConsumable)?.Consume();
            eaten?.Invoke(GLOBAL.Player.Energy - before);
        }
    }

    /// <summary>The villager whose wish couldn't be met if the player lost this many items; null if there is none.</summary>
    private static IActor? FindWaiting(ItemData thing, int count) =>
        SystemLocator.ActorSystem.FindWaiting(thing, SystemLocator.InventorySystem.Count(own => own == thing) - count);

    private static void ThrowAway(InventorySlot slot, int count)
    {
        foreach (IItem piece in slot.Items.TakeLast(count).ToArray()) ItemDatabase.ReleaseItem(piece);
        GLOBAL.SoundLibrary.garbage.PlaySound();
    }
}
