using actor;
using audio;
using core;
using economy;
using player;
using userInterface;

namespace item;

/// <summary>How she parts with her things: for coins, or for good.</summary>
internal static class Parting
{
    extension(IItem piece)
    {
        /// <summary>Somebody may buy it. What is dear to her is not for sale.</summary>
        public bool IsForSale => piece is ISellable && piece.ItemType != ItemType.Spesial;

        /// <summary>Without it she could not fish, water or harvest any more, and has mostly not thought of that.</summary>
        public bool IsHerOnlyTool => piece.Data is ToolData tool
            && SystemLocator.InventorySystem.Count(other => other is ToolData { toolType: var use } && use == tool.toolType) == 1;

        public bool IsDear => piece.ItemType == ItemType.Spesial;
    }

    /// <summary>What she is asked before she sells so many pieces. Null when nobody waits for them.</summary>
    public static string? QuestionFor(InventorySlot slot, int count) =>
        FindWaiting(slot.Items[0].Data, count) is { } villager ? BagTexts.Awaited.GetText(villager.Name) : null;

    /// <summary>Sells them there and then, unless somebody waits for them: then she is asked first.</summary>
    /// <param name="slot">Where they lie.</param>
    /// <param name="count">How many.</param>
    /// <param name="sold">Is told what she got.</param>
    public static void SellOrAsk(InventorySlot slot, int count, Action<int> sold)
    {
        if (QuestionFor(slot, count) is not { } question) sold(Sell(slot, count));
        else UISystem.GetPopUp<PopUpQuestion>().Set(question, slot, count, yes: () => sold(Sell(slot, count)), no: null, close: null);
    }

    /// <summary>Sells so many pieces, and tells her what she got.</summary>
    public static int Sell(InventorySlot slot, int count)
    {
        int coins = slot.GetSellPrice(count);
        foreach (IItem piece in slot.Items.TakeLast(count).ToArray()) SystemLocator.EconomySystem.Sell(piece);
        GameEvents.RaiseItemsSold();
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        return coins;
    }

    /// <summary>A tool, or what somebody waits for, has gone with one careless drag: she is asked first.</summary>
    public static void ThrowAwayOrAsk(InventorySlot slot, int count)
    {
        ItemData thing = slot.Items[0].Data;
        if (thing.type == ItemType.Tool || FindWaiting(thing, count) is not null) AskToThrowAway(slot, count);
        else ThrowAway(slot, count);
    }

    /// <summary>A finger slips on a button beside it more easily than in a drag: there she is always asked.</summary>
    public static void AskToThrowAway(InventorySlot slot, int count)
    {
        ItemData thing = slot.Items[0].Data;
        string question = FindWaiting(thing, count) is { } villager ? BagTexts.AwaitedToo.GetText(villager.Name)
            : BagTexts.SureToLose.GetText(thing.Name);
        AskQuestionRequest.Raise(question, isSure => { if (isSure) ThrowAway(slot, count); }, isRisky: true);
    }

    /// <summary>Eats it, unless somebody waits for it: then she is asked first.</summary>
    /// <param name="meal">A piece of something to eat.</param>
    /// <param name="eaten">Is told how much stronger she is: not at all, when she had all her strength.</param>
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

    /// <summary>Who would wait in vain if she parted with so many pieces.</summary>
    private static IActor? FindWaiting(ItemData thing, int count) =>
        SystemLocator.ActorSystem.FindWaiting(thing, SystemLocator.InventorySystem.Count(own => own == thing) - count);

    private static void ThrowAway(InventorySlot slot, int count)
    {
        foreach (IItem piece in slot.Items.TakeLast(count).ToArray()) ItemDatabase.ReleaseItem(piece);
        GLOBAL.SoundLibrary.garbage.PlaySound();
    }
}
