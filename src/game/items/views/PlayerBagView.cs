using actor;
using audio;
using core;
using economy;
using player;
using userInterface;

namespace item;

/// <summary>
/// The strip on the lower edge of the screen: the first things of her bag, at hand while she walks about. As soon as she
/// drags one, a place to sell it comes up over the left end and one to throw it away over the right: beside it may be a door.
/// </summary>
public sealed class PlayerBagView : Element
{
    /// <summary>Its size, with the bag that leans on the tray.</summary>
    public const float Wide = 982, High = 168;

    /// <summary>The name by which others find it on the screen.</summary>
    public const string Strip = "strip";

    // As many as fit the tray.
    private const int Places = 5;

    private const float SignWidth = 308, SignHeight = 128, SignY = -SignHeight - 16;

    private readonly ItemSlotView[] _views;
    private readonly DropSign _sellDropArea;
    private readonly DropSign _deleteDropArea;

    public PlayerBagView(Kit kit)
    {
        _views = [.. Enumerable.Range(0, Places).Select(i => NewView(kit, $"bag{i + 1}"))];
        _sellDropArea = new DropSign(kit, "coin", Sell) { Name = "sell", Y = SignY, Width = SignWidth, Height = SignHeight };
        _deleteDropArea = new DropSign(kit, "trash", ThrowAwayOrAsk)
        {
            Name = "throwAway",
            X = Wide - SignWidth,
            Y = SignY,
            Width = SignWidth,
            Height = SignHeight,
        };
        Name = Strip;
        Anchor = Anchor.Bottom;
        Width = Wide;
        Height = High;
        Children =
        [
            new Tray(kit, _views) { X = 70, Width = 912 },
            new SoonButton(kit, "bag", "button-round") { Y = 4 },
            _sellDropArea,
            _deleteDropArea,
        ];
    }

    public IReadOnlyList<ItemSlotView> Slots => _views;

    /// <summary>She drags one of her things.</summary>
    public bool IsInUse => _sellDropArea.IsVisible;

    /// <summary>Shows these slots and follows them, until <see cref="Unset"/>.</summary>
    public void Set(IReadOnlyList<InventorySlot> slots)
    {
        Unset();
        for (int i = 0; i < Places && i < slots.Count; i++) _views[i].Set(slots[i]);
    }

    public void Unset() => Array.ForEach(_views, static view => view.Unset());

    private ItemSlotView NewView(Kit kit, string name)
    {
        var view = new ItemSlotView(kit) { Name = name };
        view.Clicked = () => Say(BagTexts.HowToUse.GetText(ItemDatabase.GetItemData(view.Item!.DataId)!.Name));
        view.OnBeginDragEvent += OfferDropAreas;
        view.OnEndDragEvent += _ => _sellDropArea.IsVisible = _deleteDropArea.IsVisible = false;
        return view;
    }

    private void OfferDropAreas(ItemSlotView view)
    {
        InventorySlot slot = view.Slot!;
        bool isSpecial = view.Item!.ItemType == ItemType.Spesial, isForSale = view.Item is ISellable && !isSpecial;
        string offer = isForSale ? BagTexts.Sell.GetText(Kit.Number(slot.GetSellPrice(slot.Count))) : BagTexts.TooDearToSell;
        _sellDropArea.Offer(offer, isForSale);
        _deleteDropArea.Offer(isSpecial ? BagTexts.TooDearToLose : BagTexts.ThrowAway, !isSpecial);
        if (view.Item is IConsumable { IsEdible: true }) Say(BagTexts.ForMe);
    }

    private static void Say(string words) => GLOBAL.Player.ShowFloatingText(words, sound: null);

    private static void Sell(InventorySlot slot)
    {
        string coins = Kit.Number(slot.GetSellPrice(slot.Count));
        foreach (IItem piece in slot.Items.ToArray()) SystemLocator.EconomySystem.Sell(piece);
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        Say(Currency.Money.CurrencySpriteTag() + BagTexts.Earned.GetText(coins));
    }

    /// <summary>A tool is dear, and has gone with one careless drag: she is asked first.</summary>
    private static void ThrowAwayOrAsk(InventorySlot slot)
    {
        if (ItemDatabase.GetItemData(slot.DataId) is not { type: ItemType.Tool } tool) ThrowAway(slot);
        else AskQuestionRequest.Raise(BagTexts.SureToLose.GetText(tool.Name), isSure => { if (isSure) ThrowAway(slot); });
    }

    private static void ThrowAway(InventorySlot slot)
    {
        foreach (IItem piece in slot.Items.ToArray()) ItemDatabase.ReleaseItem(piece);
        GLOBAL.SoundLibrary.garbage.PlaySound();
    }
}
